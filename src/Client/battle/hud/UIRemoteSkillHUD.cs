using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public sealed class UIRemoteSkillHUD : Component
{
    public void ReflashCoolTime(ESkillEnumType inSlot, int inSeconds, float inRatio, bool isBonus) { }

    public void ReflashBonusCoolTime(ESkillEnumType inSlot, int inSeconds) { }

    public void SetActiveCoolTime(ESkillEnumType inSlot, bool isActive, int inStack) { }

    public void SetActiveStackIcon(ESkillEnumType inSlot, ECooltimeType inCoolType, int inStack) { }

    public void Show_CoolTimeCompleteFX(ESkillEnumType inSlot) { }

    public void ShowStatus_StartCooltimeSubt(ESkillEnumType inSlot) { }

    public void ShowStatus_StartCooltimeAdd(ESkillEnumType inSlot, float inValue) { }

    public void PlayBonusCoolTimeUpAnim(ESkillEnumType inSlot) { }

    public void PlayBonusCoolTimeDownAnim(ESkillEnumType inSlot) { }

    public void SetActiveSkillIcon(ESkillEnumType inSlot, bool isActive) { }

    public void SetReserveSkillMark(ESkillEnumType inSlot, bool isActive) { }

    public void ShowStatus_CooltimeAcce(ESkillEnumType inSlot, bool isShow) { }

    public void ShowStatus_CooltimeDece(ESkillEnumType inSlot, bool isShow) { }

    public void ShowStatus_Silence(ESkillEnumType inSlot, bool isShow) { }

    public void ShowStatus_TimeStop(ESkillEnumType inSlot, bool isShow) { }

    public void ActiveChainSkillEffect(bool isActive, bool isFullEffect) { }

    public void CheckWeakBreakTypeSkill(AMonsterPawn inMobPawn) { }

    public void EndWeakBreakSkillActiveDirection(ESkillEnumType inSkillEnumType) { }
}
