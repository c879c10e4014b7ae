/*
 * Builds and looks up the aiming objects for both sides of a battle. Each create method walks the
 * skill positions; CreateAim finds the hero and skill for a position, and AimClassOf picks the
 * component from the skill level's table data. A position without hero, skill or fitting class
 * stays null, so lookups may return null. The objects hang below this component's own object and
 * start inactive. ForgetAims drops the references when the component is destroyed.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The objects with which skills are aimed, one for each skill of a party, by <see cref="ESkillArrayType"/>.</summary>
public sealed partial class UInGamePlayerData
{
    const int FullCircle = 360;

    readonly ADraggableSkill?[] draggableSkills = new ADraggableSkill?[(int)ESkillArrayType.Max],
        matchDraggableSkills = new ADraggableSkill?[(int)ESkillArrayType.Max];
    /// <summary>
    /// Holds the scene objects of the player's own aims, so that the next zone's call can destroy
    /// them before it builds new ones.
    /// </summary>
    readonly List<SceneObject> draggableTypeList = [];

    public ADraggableDecal_TagSkill? DraggableTagDecal { get; private set; }
    public ADraggableDecal_TagSkill? MatchDraggableTagDecal { get; private set; }

    /// <summary>
    /// An index outside the array, such as Max, gives null instead of an exception.
    /// </summary>
    public ADraggableSkill? GetDraggableSkill(ESkillArrayType inType) => draggableSkills.ElementAtOrDefault((int)inType);

    /// <summary>The first that serves this skill.</summary>
    public ADraggableSkill? GetDraggableSkill(int id) => Array.Find(draggableSkills, aim => aim?.SkillTableID == id);

    public ADraggableSkill? GetMatchDraggableSkill(ESkillArrayType inType) =>
        matchDraggableSkills.ElementAtOrDefault((int)inType);

    public ADraggableSkill? GetMatchDraggableSkill(int id) => Array.Find(matchDraggableSkills, aim => aim?.SkillTableID == id);

    SceneObject AimingRoot => Child(Object, UGameStatices.CONST_DraggableSystemName);

    /// <summary>For the player's heroes, anew in each zone.</summary>
    public void CreateDraggableSkillSystem()
    {
        draggableTypeList.ForEach(World.Destroy);
        draggableTypeList.Clear();
        var heroes = UGameplayInfo.instance?.GetLocalRemotes() ?? [];
        for (var i = 0; i < draggableSkills.Length; i++)
        {
            // Overwrites the slot even with null, so no aim of the previous zone's heroes stays
            // behind.
            draggableSkills[i] = CreateAim(heroes, (ESkillArrayType)i);
            if (draggableSkills[i] is { } aim)
                draggableTypeList.Add(aim.Object);
        }
        // Depends on no hero, so the first one is kept across zones.
        DraggableTagDecal ??= CreateTagDecal();
    }

    /// <summary>For the other side of a battle between players, which developers may steer.</summary>
    public void CreateMatchDraggableSkillSystem()
    {
        var heroes = UGameplayInfo.instance?.GetMatchRemotes() ?? [];
        // Fills empty positions only; an aim that already exists is kept, unlike on the player's
        // side.
        for (var i = 0; i < matchDraggableSkills.Length; i++)
            matchDraggableSkills[i] ??= CreateAim(heroes, (ESkillArrayType)i);
        MatchDraggableTagDecal = CreateTagDecal();
    }

    ADraggableSkill? CreateAim(ARemotePawn?[] heroes, ESkillArrayType position)
    {
        var hero = heroes.ElementAtOrDefault((int)UGameStatices.ConvertTeamSlotType(position));
        var skill = hero?.MySkillSystemForRemote?.GetRemoteSkill(UGameStatices.ConvertSkillEnumType(position));
        // Both table rows must be present, because MakeDecal needs their ids.
        if (skill is not { table: { } row, levelTable: { } level } || AimClassOf(level) is not { } aimClass)
            return null;
        var aim = (ADraggableSkill)new SceneObject(position.ToString(), AimingRoot).Add(aimClass);
        aim.MakeDecal(row.id, level.id);
        aim.Object.SetActive(false);
        return aim;
    }

    static Type? AimClassOf(UTable_RemoteSkillLevel level)
    {
        var decal = Tables.GetDragDecalTable(level.drag_decal_id1);
        // The order of the arms matters: the drag type is tried before the hit area, so a Buff
        // skill with a Linear area still gets the Buf class. A missing decal row counts as None
        // and gives the plain class. For Area, an angle of 360 or more is a full circle, while 90
        // gives the Angle class.
        return (level.drag_type, decal?.hit_check ?? EHitAreaType.None) switch
        {
            (EDraggableSkillType.Buff, _) => typeof(ADraggableSkill_Buf),
            (EDraggableSkillType.SingleTarget, _) => typeof(ADraggableSkill_SingleTarget),
            (_, EHitAreaType.None) => typeof(ADraggableSkill),
            (_, EHitAreaType.Linear) => typeof(ADraggableSkill_Projectile),
            (_, EHitAreaType.LinearBox) => typeof(ADraggableSkill_ProjectileBox),
            (_, EHitAreaType.Area) => decal?.area_angle >= FullCircle
                ? typeof(ADraggableSkill_Area)
                : typeof(ADraggableSkill_Angle),
            _ => null,
        };
    }

    ADraggableDecal_TagSkill CreateTagDecal()
    {
        var decal = new SceneObject(nameof(ADraggableDecal_TagSkill), AimingRoot).Add<ADraggableDecal_TagSkill>();
        decal.Object.SetActive(false);
        return decal;
    }

    void ForgetAims()
    {
        Array.Clear(draggableSkills);
        Array.Clear(matchDraggableSkills);
        draggableTypeList.Clear();
        DraggableTagDecal = MatchDraggableTagDecal = null;
    }
}
