namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class USkillSystemMonster : USkillSystemBase
{
    public void GetProperties_Draggable(int inSkillTableID, out List<int> decalIDs) => decalIDs = [0, 0, 0];
}
