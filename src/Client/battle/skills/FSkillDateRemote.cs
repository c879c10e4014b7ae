using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

// UNBUILT(heroes)
public sealed class FSkillDateRemote
{
    public ESkillArrayType teamSlotSkillType;
    public ESkillEnumType enumType;
    public UTable_RemoteSkill? table;
    public UTable_RemoteSkillLevel? levelTable;
    public float remainingCoolTime = -1;
    public int currentCooltimeStack;

    public ARemotePawn? OwnerPawn { get; private set; }
    public UIRemoteSkillHUD? HUD { get; private set; }
    public bool IsValid => table != null && levelTable != null;
    public bool IsBuffSkill => false;
    public bool isHealSKill => false;
    public bool IsRemainingCooltime => false;
    public bool IsCurrentLockSkillIcon => false;

    public void UpdateCooltime() { }

    public void SubtractCooltime(float inSeconds, bool isHide) { }

    public void AddCooltime(float inSeconds, bool isHide) { }

    public void LockSkillIcon(EPriorityLockSkillIconType inLockType) { }

    public void UnlockSkillIcon(EPriorityLockSkillIconType inLockType) { }
}
