/*
 * Marks the ground for a monster's active skill by copying the decal templates its skill system
 * lists. SpawnDecal takes an entry from the manager, which fills it with copies placed and turned
 * towards the skill's target. An entry stays in activePlanes until DestroyDecal is called for its
 * caster; it then moves to unUsePlanes, emptied and switched off. Entries are reused by skill, but
 * the decal copies inside them are made afresh for each cast.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Shows on the ground where the skills of monsters are going to strike. Its entries are its children, and end with it.</summary>
public sealed class ASpraySkillDecalManager : Component
{
    readonly List<ASpraySkillDecalEntry> activePlanes = [],
        unUsePlanes = [];

    public static ASpraySkillDecalManager CreateSpraySkillDecalMng() =>
        new SceneObject("_InstanceSprayDecal").Add<ASpraySkillDecalManager>();

    /// <summary>False when the monster is casting nothing.</summary>
    public bool SpawnDecal(APawn inInstigator, Vector3 offset)
    {
        if (inInstigator is not { IsActiveSkill: true, MySkillSystem: USkillSystemMonster skills })
            return false;
        skills.GetProperties_Draggable(inInstigator.ActiveSkillTableID, out var decalIDs);
        CreateNewDecalObject(inInstigator.ActiveSkillTableID).SetUpDecal(inInstigator, decalIDs, offset);
        return true;
    }

    public bool IsUsedDecal(APawn inInstigator) => activePlanes.Exists(entry => entry.Instigator == inInstigator);

    /// <summary>
    /// A hidden entry stays in activePlanes, so IsUsedDecal still answers true for it.
    /// </summary>
    public void ShowDecal(APawn inInstigator, bool isShown)
    {
        foreach (var entry in activePlanes)
            if (entry.Instigator == inInstigator)
                entry.Object.SetActive(isShown);
    }

    public void DestroyDecal(APawn? inInstigator)
    {
        // Backwards, because RemoveAt shifts later entries down: with three entries, removing
        // index 1 moves index 2 there, which has been visited already.
        for (var i = activePlanes.Count - 1; i >= 0; i--)
        {
            var entry = activePlanes[i];
            if (entry.Instigator != inInstigator)
                continue;
            activePlanes.RemoveAt(i);
            unUsePlanes.Add(entry);
            entry.Clear();
        }
    }

    ASpraySkillDecalEntry CreateNewDecalObject(int _skillID)
    {
        var entry =
            unUsePlanes.Find(parked => parked.SkillID == _skillID)
            ?? new SceneObject($"_skill_decal_{_skillID}", Object).Add<ASpraySkillDecalEntry>();
        // For a newly made entry this finds nothing to remove.
        unUsePlanes.Remove(entry);
        activePlanes.Add(entry);
        entry.InitInfo();
        return entry;
    }

    public override void OnDestroyed()
    {
        activePlanes.Clear();
        unUsePlanes.Clear();
    }
}

/// <summary>The marks of one cast.</summary>
public sealed class ASpraySkillDecalEntry : Component
{
    readonly List<SceneObject> decalLsit = [];

    public APawn? Instigator { get; private set; }
    public int SkillID { get; private set; }

    public void InitInfo()
    {
        Object.SetActive(true);
        Transform.Rotation = Quaternion.Identity;
    }

    public void SetUpDecal(APawn caster, IEnumerable<int> decalIDs, Vector3 offset)
    {
        Instigator = caster;
        // CreateNewDecalObject searches parked entries by this number, so it has to be set before
        // the entry is parked.
        SkillID = caster.ActiveSkillTableID;
        foreach (var id in decalIDs)
        {
            // An id without a row or a template is passed over, and the remaining marks still
            // appear.
            if (Tables.GetDragDecalTable(id) is not { } row || Templates.Find(row.drag_effect_prefab) is not { } template)
                continue;
            var decal = World.Copy(template, Object);
            decal.Name = $"decal_{id}";
            // With the scenery: the film of a chain skill leaves that out.
            decal.SetLayerBelow(Layers.Named("BG Object Meshs"));
            decalLsit.Add(decal);
            DrawDecal(decal, row, offset);
        }
    }

    public void DrawDecal(SceneObject decal, UTable_DragDecal row, Vector3 inOffset)
    {
        if (Instigator is not { MySkillSystem.SkillTargetPosition: var target } caster)
            return;
        var anchor = row.drag_type == EDragableType.Touch ? target : caster.ActorPosition;
        var direction = UGameStatices.GetDirection(caster.ActorPosition, target);
        // Height is left out of the caster's scale: a caster scaled 2 on all axes gives (2, 1, 2),
        // so an effect_scale of 3 ends as (6, 3, 6). The row's offset is stretched likewise,
        // inOffset is not.
        var size = row.scale ? caster.ActorScale with { Y = 1 } : Vector3.One;
        decal.Transform.LocalScale = row.effect_scale * size;
        decal.Transform.Position = anchor + Vector3.Transform(inOffset + row.effect_offset * size, caster.ActorRotation);
        // A zero direction gives nothing to look along, so the mark then stays unturned.
        decal.Transform.Rotation = Vectors.IsZero(direction)
            ? Quaternion.Identity
            : Angles.Look(Vector3.Transform(direction, Angles.Turn(0, row.drag_effect_rotation, 0)));
    }

    /// <summary>It keeps its skill, for whose next cast it is used again.</summary>
    public void Clear()
    {
        Instigator = null;
        decalLsit.ForEach(World.Destroy);
        decalLsit.Clear();
        Object.SetActive(false);
    }
}
