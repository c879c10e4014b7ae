using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public class UISlot_Skill : Component
{
    public EventList event_PressDown = new(),
        event_PressUP = new(),
        event_Click = new(),
        event_DragOut = new();

    public void OnPostAwake(ETeamSlotType inTeamSlot, ESkillEnumType inSkill, ESpawnActorType inSide) { }
}
