namespace Kestrin.Client.Battle;

/// <summary>Where a monster comes into the battle, and which.</summary>
public class ASpawnMonsterPoint : ASpawnPointBase
{
    /// <summary>Row of the monsters' levels.</summary>
    public int levelMonsterTableID;
}
