namespace Kestrin.Client.Battle;

// UNBUILT(monsters)
public class UVuzuAI_Monster : UVuzuAI_Pawn
{
    public AIController? aiCtrl { get; private set; }

    public void OnPlaySkillForKismet(int inSkillSlot, bool isImmediate) { }
}

public sealed class UVuzuAI_GigantesMonster : UVuzuAI_Monster;
