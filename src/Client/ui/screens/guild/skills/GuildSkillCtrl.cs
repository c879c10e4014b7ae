/*
 * Shows the guild's skills as one slot per kind, with a detail pane in which levels can be leafed
 * through and the next one bought. Opening the tab asks the server for the known bonuses, builds
 * the slots from them and the table, and then selects the first visible slot. The selection sets
 * the list of levels and two positions in it, the guild's own and the one looked at, from which
 * the next purchase is worked out. A purchase is confirmed in a dialog, and its answer updates the
 * shared bonus list, the guild and the slot before the pane is drawn again.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Guild;

/// <summary>The tab of the guild's skills: each kind once, and the chosen one's levels beside them.</summary>
public sealed class GuildSkillCtrl : GuildTabCtrl
{
    /// <summary>All but the first are the values of the column skill_group.</summary>
    public enum TOGGLE_TYPE
    {
        All,
        /// <summary>
        /// Stage is 1, System 2 and Guild 3. The same numbers index subToggleArr, so a change here
        /// has to fit both the table and the order of the toggles.
        /// </summary>
        Stage,
        System,
        Guild,
    }

    public SceneObject preGuildSkillSlot,
        detailRoot,
        minusBtnDisableObj,
        plusBtnDisableObj,
        buyBtnDisableObj;
    public Sprite iconSprite;
    public Label guildPointLabel,
        guildLevelLabel,
        knownLabel,
        levelLabel,
        nameLabel,
        upgradeMaxCountLabel,
        descLabel,
        limitLevelLabel,
        costLabel;
    public Grid grid;

    /// <summary>By <see cref="TOGGLE_TYPE"/>.</summary>
    public Toggle[] subToggleArr;

    readonly List<GuildSkillSlot> slotList = [];
    List<UTable_GuildBonus> selectTableList = [];
    /// <summary>
    /// Null until a slot is chosen and again after OnDisabled; ShowLevel and OnBtnBuy do nothing
    /// while it is null.
    /// </summary>
    GuildSkillSlot? selectSlot;
    /// <summary>
    /// The filter in force, kept so that OnToggle can tell a real change from a repeated event.
    /// </summary>
    TOGGLE_TYPE selectToggleType;

    /// <summary>The level that is looked at, and the one that the chosen slot has, both from 0.</summary>
    int tempIndex,
        selectIndex;

    /// <summary>What the next purchase would teach, seen from the level that is looked at.</summary>
    UTable_GuildBonus? Next => selectTableList.ElementAtOrDefault(tempIndex + (selectSlot is { isActive: true } ? 1 : 0));

    /// <summary>
    /// Also the failure callback of a purchase, so that a refused request reloads the guild's real
    /// state.
    /// </summary>
    protected override void Open()
    {
        guildMainCtrl.SwapGuildMemberChildRootView(GuildMainCtrl.GUILD_MEMBER_TOGGLE_TYPE.GuildSkill);
        detailRoot.SetActive(false);
        ReDrawRunningPlayerResource();
        RestartTask(nameof(Req_GuildBonus));
    }

    IEnumerator Req_GuildBonus()
    {
        yield return Server.Req_GuildBonus(
            answer => MakeSlots(((GuildBonusRes)answer).Bonus),
            AskAgainAtNextTouch,
            OwnGuild.GuildNo
        );
        // Runs after the yielded request, when MakeSlots has filled the list. If the list is
        // empty, nothing is selected and the details stay hidden.
        SetSubRoot(TOGGLE_TYPE.All);
    }

    public override void ReDrawRunningPlayerResource()
    {
        guildPointLabel.Text = $"{OwnGuild.Point:N0}";
        guildLevelLabel.Text = $"{guildMainCtrl.GetGuildLevel()}";
        knownLabel.Text = $"{slotList.Count(slot => slot.isActive)}/{slotList.Count} {Text(TextKey.Known)}";
        // When there is no next level the comparison with null is false, so the cost keeps its
        // normal colour.
        costLabel.Color = Next?.upgrade_cost > OwnGuild.Point ? Palette.LossLight : Palette.Parchment;
    }

    /// <summary>The account's prices follow the guild's skills.</summary>
    static void Keep(List<_GUILD_BONUS> bonuses)
    {
        // The list is refilled in place, so code that holds a reference to it sees the new
        // bonuses.
        Player.guildBonusList.Clear();
        Player.guildBonusList.AddRange(bonuses);
    }

    void MakeSlots(List<_GUILD_BONUS> bonuses)
    {
        Keep(bonuses);
        slotList.DestroyCells();
        // Sorting by id first makes DistinctBy keep the row with the lowest id of each kind, which
        // stands for the skill while the guild doesn't know it.
        foreach (var first in Tables.GetGuildBonusTableList().OrderBy(row => row.id).DistinctBy(row => row.skill_type))
        {
            // The highest id counts as the level reached: with bonuses 101 and 102 of one kind,
            // 102 is shown. This needs ids that rise with the level. A kind without a bonus gives
            // null.
            var known = bonuses.Where(bonus => (int)bonus.BonusType == first.skill_type).MaxBy(bonus => bonus.BonusId);
            var slot = slotList.AddCell(grid.Object, preGuildSkillSlot);
            slot.MakeSlot(known != null, known?.BonusId ?? first.id);
            slot.selectBtn.Clicked.Set(() => OnSelect(slot));
        }
        // Has to follow the loop, because the label of known skills counts the slots.
        ReDrawRunningPlayerResource();
    }

    public void OnToggleAll() => OnToggle(TOGGLE_TYPE.All);

    public void OnToggleStage() => OnToggle(TOGGLE_TYPE.Stage);

    public void OnToggleSystem() => OnToggle(TOGGLE_TYPE.System);

    public void OnToggleGuild() => OnToggle(TOGGLE_TYPE.Guild);

    void OnToggle(TOGGLE_TYPE type)
    {
        // Ignores the toggle that is being turned off and the filter already in force. SetSubRoot
        // stores the type before it sets the toggle, so an event raised by that assignment ends
        // here.
        if (subToggleArr[(int)type].Value && type != selectToggleType)
            SetSubRoot(type);
    }

    void SetSubRoot(TOGGLE_TYPE type)
    {
        selectToggleType = type;
        ShowSome(slotList, grid, slot => type == TOGGLE_TYPE.All || slot.GuildBonusTable.skill_group == (int)type);
        // Relies on ShowSome having switched off the slots that don't match. If none is left, the
        // earlier selection stays.
        if (slotList.Find(slot => slot.Object.ActiveSelf) is { } first)
            OnSelect(first);
        subToggleArr[(int)type].Value = true;
    }

    void OnSelect(GuildSkillSlot slot)
    {
        selectSlot = slot;
        selectTableList = slot.Levels;
        // Levels count from 1 and positions from 0, which needs a list without gaps. A known skill
        // at level 3 gives 2, and Next then reads position 3, level 4. An unknown skill holds its
        // first row, gives 0, and Next reads position 0, level 1.
        selectIndex = slot.GuildBonusTable.skill_lv - 1;
        detailRoot.SetActive(true);
        ShowLevel(selectIndex);
        foreach (var other in slotList)
            other.SetActiveSelectMark(other == slot);
    }

    /// <summary>
    /// No bounds are checked here: ShowLevel finds no row for -1 or for a position past the end and
    /// returns.
    /// </summary>
    public void OnBtnMinus() => ShowLevel(tempIndex - 1);

    public void OnBtnPlus() => ShowLevel(tempIndex + 1);

    void ShowLevel(int index)
    {
        if (selectSlot == null || selectTableList.ElementAtOrDefault(index) is not { } row)
            return;
        // Must be set before the labels are written, because Next is worked out from it.
        tempIndex = index;
        UGameStatices.SetImage(selectSlot.isActive ? row.icon_id : row.icon_id_dis, iconSprite);
        levelLabel.Text = $"Lv.{row.skill_lv:N0}";
        nameLabel.Text = Text(row.ui_string);
        upgradeMaxCountLabel.Text = $"{selectTableList.Count:N0}";
        descLabel.Text = Text(row.ui_string_note, $"{row.skill_value:N0}");
        limitLevelLabel.Text = $"{Next?.upgrade_need:N0}";
        costLabel.Text = Next == null ? "-" : $"{Next.upgrade_cost:N0}";
        ReDrawRunningPlayerResource();
        minusBtnDisableObj.SetActive(index == 0);
        plusBtnDisableObj.SetActive(index == selectTableList.Count - 1);
        // Buying goes one step at a time from the guild's own level, so the button is greyed while
        // another level is looked at, at the last level, and for members who aren't officers.
        buyBtnDisableObj.SetActive(!guildMainCtrl.IsOfficer || Next == null || index != selectIndex);
    }

    public void OnBtnBuy()
    {
        // The slot, and the target below, are held in locals, so a different selection made while
        // the dialog or the request is open doesn't change what is bought.
        if (selectSlot is not { } slot || tempIndex != selectIndex)
            return;
        if (!guildMainCtrl.CheckOfficer(TextKey.Only_Master_Acquire_Guild_Skill))
            return;
        if (Next is not { } target)
            Toast(TextKey.No_More_Purchase);
        else if (guildMainCtrl.GetGuildLevel() < target.upgrade_need)
            guildMainCtrl.RefuseForNow(TextKey.Not_Match_Condition_For_Guild_Skill);
        else if (guildMainCtrl.HasGuildPoints(target.upgrade_cost))
            UISystemDialog.ShowPopupDialog_Two(
                TextKey.Str_Notification,
                TextKey.Acquire_Guild_Skill,
                TextKey.Confirm,
                TextKey.Cancel,
                () =>
                    Server.Req_GuildBonusOpen(
                        answer => Learnt((GuildBonusOpenRes)answer, slot, target),
                        Open, // another officer may have learnt it first
                        OwnGuild.GuildNo,
                        target.id
                    )
            );
    }

    void Learnt(GuildBonusOpenRes answer, GuildSkillSlot slot, UTable_GuildBonus row)
    {
        // Reported before PlayerGuildInfo is replaced, since OwnGuild supplies the points from
        // before the purchase.
        KestrinLogAPI.GuildBonusLevelUp([
            .. Logged(answer.Guild),
            $"{row.skill_type}",
            $"{row.skill_lv}",
            $"{row.skill_lv - 1}",
            OwnGuild.Point - answer.Guild.Point,
            OwnGuild.Point,
            answer.Guild.Point,
        ]);
        Keep(answer.Bonus);
        guildMainCtrl.PlayerGuildInfo = answer.Guild;
        slot.MakeSlot(true, row.id);
        // Selecting again moves both positions to the new level and restores the mark that
        // MakeSlot has just switched off.
        OnSelect(slot);
        RunningSceneInPlayerResourceUpdate();
    }

    public override void OnDisabled()
    {
        selectSlot = null;
        slotList.DestroyCells();
    }
}

/// <summary>A kind of skill, with the level that the guild has in it.</summary>
public sealed class GuildSkillSlot : UIBaseCtrl
{
    public SceneObject activeRoot,
        inActiveRoot,
        selectMark;
    public Sprite activeIconSprite,
        inActiveIconSprite;
    public Label nameLabel,
        levelLabel;
    public Button selectBtn;

    /// <summary>The guild knows it.</summary>
    public bool isActive { get; private set; }

    /// <summary>The level that the guild has, or else the first.</summary>
    public UTable_GuildBonus GuildBonusTable { get; private set; } = new();

    /// <summary>
    /// Filtered and sorted anew at each read, which is why OnSelect keeps the result.
    /// </summary>
    public List<UTable_GuildBonus> Levels =>
        [
            .. Tables
                .GetGuildBonusTableList()
                .Where(row => row.skill_type == GuildBonusTable.skill_type)
                .OrderBy(row => row.skill_lv),
        ];

    public void MakeSlot(bool active, int id)
    {
        isActive = active;
        if (Tables.GetGuildBonusTable(id) is not { } row)
            return;
        // Stored before the level label is written, because Levels picks its rows by this row's
        // skill_type.
        GuildBonusTable = row;
        selectMark.SetActive(false);
        activeRoot.SetActive(active);
        inActiveRoot.SetActive(!active);
        UGameStatices.SetImage(row.icon_id, activeIconSprite);
        UGameStatices.SetImage(row.icon_id_dis, inActiveIconSprite);
        nameLabel.Text = Text(row.ui_string);
        // A guild at level 3 of 10 sees 3/10. An unknown skill shows 0/10, although the row it
        // holds is that of the first level.
        levelLabel.Text = $"{(active ? row.skill_lv : 0)}/{Levels.Count}";
        levelLabel.Color = active ? Palette.BrassLight : Palette.Quiet;
    }

    public void SetActiveSelectMark(bool isShown) => selectMark.SetActive(isShown);
}
