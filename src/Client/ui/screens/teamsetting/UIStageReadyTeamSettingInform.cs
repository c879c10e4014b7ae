/*
 * Adds stage marks to the base team summary. Each fill runs the base class first, then sets the
 * friend marks from Player's state and the break marks by checking the heroes' skills against the
 * boss's passive. Init hides both kinds of mark, so it belongs before the first fill.
 */
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>A team before a stage: marks the borrowed hero, and the skills whose control the stage's boss doesn't resist.</summary>
public sealed class UIStageReadyTeamSettingInform : UITeamSettingInform
{
    /// <summary>By <see cref="ETeamSlotType"/>.</summary>
    public SceneObject?[] friendUnitMark;
    public SceneObject object_MainBreakMark_Leader,
        object_SubBreakMark_Leader,
        object_MainBreakMark_Sub1,
        object_SubBreakMark_Sub1,
        object_MainBreakMark_Sub2,
        object_SubBreakMark_Sub2,
        object_MainBreakMark_TagLeader;

    /// <summary>Each mark with its hero's slot and the index of its skill. The tag hero uses only its main skill.</summary>
    (SceneObject Mark, ETeamSlotType Slot, int Skill)[] BreakMarks =>
        [
            (object_MainBreakMark_Leader, ETeamSlotType.TeamSlot_Leader, 0),
            (object_SubBreakMark_Leader, ETeamSlotType.TeamSlot_Leader, 1),
            (object_MainBreakMark_Sub1, ETeamSlotType.TeamSlot_Secondary_1, 0),
            (object_SubBreakMark_Sub1, ETeamSlotType.TeamSlot_Secondary_1, 1),
            (object_MainBreakMark_Sub2, ETeamSlotType.TeamSlot_Secondary_2, 0),
            (object_SubBreakMark_Sub2, ETeamSlotType.TeamSlot_Secondary_2, 1),
            (object_MainBreakMark_TagLeader, ETeamSlotType.TeamSlot_TagForLeader, 0),
        ];

    public override void Init()
    {
        // The base hides object_FriendMark, so it has to run before the line below that shows it.
        base.Init();
        foreach (var mark in friendUnitMark)
            mark?.SetActive(false);
        object_FriendMark?.SetActive(true);
        DisableBreakMark();
    }

    public override void SettingTeamSettingInform(IReadOnlyList<UNetworkUnitData?> units, int stageTableID = 0)
    {
        base.SettingTeamSettingInform(units, stageTableID);
        SetFriendUnitMark();
        SetUnitBreakMark(units, stageTableID);
    }

    public void SetFriendUnitMark()
    {
        // The friend marks follow the player's current stage team and not the units passed to the
        // fill, so currStageTeamType must already name the shown team.
        var team = Player.netPlayerData.currStageTeamType;
        foreach (var (slot, mark) in friendUnitMark.Index())
            mark?.SetActive(Player.joinFriendUnitData.IsFollowFriendSlot(team, (ETeamSlotType)slot));
    }

    public void SetUnitBreakMark(IReadOnlyList<UNetworkUnitData?> units, int stageTableID)
    {
        // Without a stage row the lookup uses 0. If no passive is found, nothing counts as
        // resisted and each skill with a control gets its mark.
        var passive = Tables.GetPassiveSkillAbilityTable(Tables.GetStageEnterTable(stageTableID)?.boss_passive ?? 0);
        foreach (var (mark, slot, skill) in BreakMarks)
        {
            // An empty slot, or a list too short to reach it, gives null and hides the mark, as
            // does a negative control. Control 0 is a real one and is checked like the rest.
            mark.SetActive(
                units.ElementAtOrDefault((int)slot)?.skillUncontrolType[skill] is { } control
                    && control >= 0
                    && (passive == null || !UGameStatices.IsUncontrolResist(passive, control))
            );
            // One mark alone stands in the card's corner.
            mark.Above<Grid>()?.RepositionPending = true;
        }
    }

    public void DisableBreakMark()
    {
        foreach (var (mark, _, _) in BreakMarks)
            mark.SetActive(false);
    }
}
