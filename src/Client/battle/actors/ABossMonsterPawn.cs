namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public class ABossMonsterPawn : AMonsterPawn
{
    public UIBossTopHUD? bossHud { get; set; }
}

public sealed class AGigantesMonsterPawn : ABossMonsterPawn;

public sealed class AGimmickMonsterPawn : AMonsterPawn;
