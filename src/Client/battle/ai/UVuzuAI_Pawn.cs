namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class UVuzuAI_Pawn : UVuzuAI
{
    public bool isPlayCinematicMode { get; set; }
    public float findEnemyRadius { get; set; }

    public virtual void OnNextAction(string inCurrentName) { }
}
