namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public class UVuzuAI_Remote : UVuzuAI_Pawn
{
    public APawn? GetSkillTargetPawn(APawn? inEnemy) => null;
}
