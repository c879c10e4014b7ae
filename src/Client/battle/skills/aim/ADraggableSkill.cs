using Kestrin.Engine;

namespace Kestrin.Client.Battle;

// UNBUILT(hud)
public class ADraggableSkill : Component
{
    public int ownerSkillTableID { get; private set; }
    public virtual int InBoundMonster => 0;

    public virtual void MakeDecal(int inSkillTableID, int inSkillLevelTableID) => ownerSkillTableID = inSkillTableID;

    public virtual void OnActiveDraggableDecal(ARemotePawn inOwner) { }

    public virtual void OnFinishDraggableDecal(bool isForceCancel) { }
}

public class ADraggableSkill_Buf : ADraggableSkill;

public class ADraggableSkill_SingleTarget : ADraggableSkill;

public class ADraggableSkill_Projectile : ADraggableSkill;

public class ADraggableSkill_ProjectileBox : ADraggableSkill;

public class ADraggableSkill_Area : ADraggableSkill;

public class ADraggableSkill_Angle : ADraggableSkill;

public sealed class ADraggableDecal_TagSkill : Component;
