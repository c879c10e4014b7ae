using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.TeamSetting;

/// <summary>A team at a glance: its heroes, what leader and tag hero do for it, and what the stage does to it.</summary>
public class UITeamSettingInform : UIBaseCtrl
{
    /// <summary>By <see cref="ETeamSlotType"/>. Most teams have no third and fourth partner.</summary>
    public UIUnitSlotButton?[] teamUnitButtons;
    public UILeaderSkillView leaderSkill,
        tagLeaderSkill;

    /// <summary>Says that the tag slot may hold a friend's hero.</summary>
    public SceneObject? object_FriendMark;
    public SceneObject? object_StageAbility;
    public Label? label_StageAbilityDesc;

    /// <summary>The places that this team has.</summary>
    public IEnumerable<UIUnitSlotButton> Slots => teamUnitButtons.Where(slot => slot.Lives())!;

    public virtual void Init()
    {
        DisableSelectMark();
        object_FriendMark?.SetActive(false);
        object_StageAbility?.SetActive(false);
    }

    /// <param name="units">By place; nothing for an empty one.</param>
    /// <param name="stageTableID">0 for no stage.</param>
    public virtual void SettingTeamSettingInform(IReadOnlyList<UNetworkUnitData?> units, int stageTableID = 0)
    {
        foreach (var slot in Slots)
            slot.SetUnit(units.ElementAtOrDefault((int)slot.slotType));
        var leader = units.ElementAtOrDefault((int)ETeamSlotType.TeamSlot_Leader);
        leaderSkill.Show(leader);
        tagLeaderSkill.Show(units.ElementAtOrDefault((int)ETeamSlotType.TeamSlot_TagForLeader), leader);

        var tables = Tables;
        var ability = tables.GetStageAbilityList(stageTableID).FirstOrDefault() is { } row
            ? tables.GetPassiveSkillTable(row.passive_id)
            : null;
        object_StageAbility.Alive()?.SetActive(ability != null);
        if (ability != null && label_StageAbilityDesc.Lives())
            label_StageAbilityDesc.Text = ability.GetLeaderSkillDec();
    }

    /// <summary>A hero has landed in this slot: it flashes, and so does the skill of a new leader or tag hero.</summary>
    public void PlayLanding(ETeamSlotType slot)
    {
        teamUnitButtons.ElementAtOrDefault((int)slot)?.PlayLanding();
        if (slot == ETeamSlotType.TeamSlot_Leader)
            leaderSkill.dragEndEffect.Replay();
        else if (slot == ETeamSlotType.TeamSlot_TagForLeader)
            tagLeaderSkill.dragEndEffect.Replay();
    }

    /// <summary>Marks where a hero can go: everywhere but its own place.</summary>
    public void SetSelectMark(ETeamSlotType own)
    {
        foreach (var slot in Slots)
            slot.SetSelectMark(slot.slotType != own);
    }

    public void DisableSelectMark()
    {
        foreach (var slot in Slots)
            slot.SetSelectMark(false);
    }
}
