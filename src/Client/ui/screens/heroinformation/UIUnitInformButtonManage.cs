/*
 * Decides which buttons a hero's page shows and tests each press before passing it on. Init takes
 * the page and binds three buttons; SetUnitButtons then stores the hero and its table row and
 * derives the display from whose hero it is, whether its kind is exclusive, and its level, grade
 * and awakening. The press handlers read the same state again and hand the work to the page or
 * open another screen. OnDisabled drops page and hero, so both calls are needed again afterwards.
 */
using System.Collections;
using Kestrin.Client.TeamSetting;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.HeroInformation;

/// <summary>The buttons of a hero's page: which of them the hero gets, and what stands against a press.</summary>
public sealed class UIUnitInformButtonManage : UIBaseCtrl
{
    const int GradeToAskTwice = 3,
        HighestAwakening = 6;

    /// <summary>Bound in code, because a content lock replaces what they do.</summary>
    public Button orbButton,
        emblemButton,
        ultimateUpButton;
    public SceneObject orbLockMark,
        emblemLockMark,
        awakeLockMark;
    public SceneObject reinforceButton,
        classUpButton,
        skillUpButton,
        titleButton,
        costumeButton,
        evaluteButton,
        illustButton,
        unitSellButton,
        unitLockButton,
        buddySkillPreview;

    /// <summary>Overlays on buttons that this hero can't use.</summary>
    public SceneObject orbButtonLock,
        emblemButtonLock,
        reinforceButtonLock,
        classUpButtonLock,
        skillUpButtonLock,
        titleButtonLock,
        ultimateUpButtonLock;

    /// <summary>Move a member, bring the hero into the team, take it out.</summary>
    public SceneObject teamChangeButton,
        teamApplyButton,
        teamLiftButton;
    public Label unitLockLabel;

    /// <summary>Unlocked, locked.</summary>
    public SceneObject[] unitLockSprite;

    /// <summary>What only heroes that can fight have.</summary>
    public SceneObject hideRoot;

    /// <summary>The plate at the bottom, and the row of ways on it, which spreads over its width.</summary>
    public Widget dock;
    public Grid dockGrid;

    UnitInformationCtrl? eventSender;
    UNetworkUnitData? targetUnitData;
    UTable_Unit? unitTable;
    /// <summary>
    /// Set by the first press, so that a second one doesn't send the same team change again.
    /// </summary>
    bool isOnClickTeamApply,
        isOnClickTeamLift;

    /// <summary>
    /// Comes from the global player state and not from the hero, so that state must be right before
    /// SetUnitButtons runs.
    /// </summary>
    static bool IsOwn => Player.currentNetworkType == EUnitNetworkType.Player;
    /// <summary>
    /// A missing row also counts as exclusive, because null differs from None. Page is therefore
    /// null until a known hero is set.
    /// </summary>
    bool IsExclusive => unitTable?.ExclusiveType != EXCLUSIVE_TYPE.None;

    /// <summary>The page, while it shows a hero of the player's own that can fight.</summary>
    UnitInformationCtrl? Page => IsOwn && !IsExclusive ? eventSender : null;
    bool IsMaxLevel => targetUnitData is { } hero && hero.unitLevel >= LevelRules.MaxHeroLevel(Tables, hero.unitGrade);
    /// <summary>
    /// Awakening 5 may still rise, 6 may not, and a kind whose ultimate is 0 can't awaken at all.
    /// Without a hero the comparison with null is false.
    /// </summary>
    bool IsAbleUltimate => targetUnitData?.ultimateGrade < HighestAwakening && unitTable?.ultimate != 0;
    bool IsAbleClassUp => targetUnitData?.unitGrade < Const_MaxGrade;

    public void Init(UnitInformationCtrl inEventSender)
    {
        eventSender = inEventSender;
        // Stays hidden until SetUnitButtons knows whether the hero can fight.
        hideRoot.SetActive(false);
        orbButton.Clicked.Set(OnOrbBtn);
        emblemButton.Clicked.Set(OnEmblemBtn);
        ultimateUpButton.Clicked.Set(OnUltimateUpBtn);
        // The locks come after the handlers: a lock replaces what a button does, and binding later
        // would overwrite it.
        CheckOpenContents(CONTENTS_LOCK.Orb, orbButton, orbLockMark);
        CheckOpenContents(CONTENTS_LOCK.Emblem, emblemButton, emblemLockMark);
        CheckOpenContents(CONTENTS_LOCK.Awake, ultimateUpButton, awakeLockMark);
    }

    public override void OnDisabled()
    {
        eventSender = null;
        targetUnitData = null;
        unitTable = null;
        // Cleared here so that the team buttons respond again the next time the page is shown.
        isOnClickTeamApply = false;
        isOnClickTeamLift = false;
    }

    public void SetUnitButtons(UNetworkUnitData inUnitData)
    {
        targetUnitData = inUnitData;
        unitTable = Tables.GetUnitTable(inUnitData.unitTableID);
        // For an unknown kind the buttons stay as they were, but presses that go through Page are
        // ignored, since the missing row counts as exclusive.
        if (unitTable == null)
            return;
        var isFighter = IsOwn && !IsExclusive;
        hideRoot.SetActive(!IsExclusive);
        SetGrowthButtons();
        SetTeamButtons(isFighter, EditedTeam.Current.Team.GetUnitSlot(inUnitData.unitNo));
        costumeButton.SetActive(isFighter);
        evaluteButton.SetActive(isFighter);
        // Unlike costume and rating, the picture is also offered for the player's own exclusive
        // units, provided they have one.
        illustButton.SetActive(IsOwn && unitTable.illust_id != 0);
        buddySkillPreview.SetActive(!IsOwn && !IsExclusive);
        unitSellButton.SetActive(IsOwn);
        unitLockButton.SetActive(IsOwn);
        unitLockLabel.Text = Tables.GetGameStringTableText(inUnitData.isLockUnit ? EStrID.UnitLockClear : EStrID.UnitLock);
        unitLockSprite[0].SetActive(!inUnitData.isLockUnit);
        unitLockSprite[1].SetActive(inUnitData.isLockUnit);
        // Comes last, because the width is divided by the children that the grid lists once the
        // buttons are switched.
        SpreadDock();
    }

    /// <summary>Units that are only material show all ways to grow as closed.</summary>
    void SetGrowthButtons()
    {
        // Three cases: the player's own fighter gets the buttons, an exclusive unit gets them
        // under overlays, and another player's fighter gets none.
        var isShown = IsOwn || IsExclusive;
        foreach (
            var button in (SceneObject[])
                [orbButton.Object, emblemButton.Object, ultimateUpButton.Object, skillUpButton, titleButton]
        )
            button.SetActive(isShown);
        foreach (var overlay in (SceneObject[])[orbButtonLock, emblemButtonLock, skillUpButtonLock, titleButtonLock])
            overlay.SetActive(IsExclusive);
        ultimateUpButtonLock.SetActive(IsExclusive || !IsAbleUltimate);
        // Class-up takes the place of reinforce at maximum level.
        var showsClassUp = !IsExclusive && IsMaxLevel;
        // At most one of the two is shown. An exclusive unit keeps reinforce under its overlay
        // even at maximum level.
        reinforceButton.SetActive(isShown && !showsClassUp);
        reinforceButtonLock.SetActive(IsExclusive || IsMaxLevel);
        classUpButton.SetActive(isShown && showsClassUp);
        // At the highest grade the class-up button stays visible under its overlay, and a press
        // explains why it is closed.
        classUpButtonLock.SetActive(!IsAbleClassUp);
    }

    void SetTeamButtons(bool isFighter, ETeamSlotType slot)
    {
        // A hero outside the team gets only apply, the leader only change, and other members
        // change and lift. The leader can't be taken out. The last test relies on the enum's
        // order: INVALID must not sort above the leader.
        teamApplyButton.SetActive(isFighter && slot == ETeamSlotType.TeamSlot_INVALID);
        teamChangeButton.SetActive(isFighter && slot != ETeamSlotType.TeamSlot_INVALID);
        teamLiftButton.SetActive(isFighter && slot > ETeamSlotType.TeamSlot_Leader);
    }

    void SpreadDock()
    {
        const int margin = 8;
        var ways = dockGrid.GetChildList().Count;
        dock.Object.SetActive(ways > 0);
        // The margin is taken off both sides: a dock 616 wide with 5 ways gives cells of 120. The
        // lower limit of 1 prevents a division by zero when there are none.
        dockGrid.CellWidth = (dock.Width - 2 * margin) / Math.Max(1, ways);
        dockGrid.Reposition();
    }

    /// <summary>
    /// Paging uses eventSender and not Page, so it also works for exclusive units and other
    /// players' heroes.
    /// </summary>
    public void OnLeftUnitBtn() => eventSender?.OnLeftUnitBtn();

    public void OnRightUnitBtn() => eventSender?.OnRightUnitBtn();

    public void OnOrbBtn() => Page?.OnOrbBtn();

    public void OnEmblemBtn() => Page?.OnEmblemBtn();

    public void OnSkillUpBtn() => Page?.OnSkillUpBtn();

    public void OnTitleBtn() => Page?.OnTitleBtn();

    public void OnEvaluteBtn() => Page?.OnUnitVoteBtn();

    public void OnReinforceBtn() => Grow(!IsMaxLevel, EStrID.CantReinforceLevelMax, page => page.OnReinforceBtn());

    public void OnClassUpBtn() => Grow(IsAbleClassUp, EStrID.CantClassUpGradeMax, page => page.OnClassUpBtn());

    public void OnUltimateUpBtn() => Grow(IsAbleUltimate, EStrID.CantMoreUltimateUp, page => page.OnUltimateUpBtn());

    /// <summary>
    /// Without a Page the press is ignored silently. With one, a hero at its limit gets the reason
    /// as a message, and only an able hero reaches the page.
    /// </summary>
    void Grow(bool isAble, EStrID whyNot, Action<UnitInformationCtrl> go)
    {
        if (Page is not { } page)
            return;
        if (isAble)
            go(page);
        else
            UISystemDialog.ShowSlideMessage(whyNot);
    }

    public void OnIllustBtn()
    {
        if (IsOwn && unitTable != null)
            eventSender?.popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.HeroIllust, unitTable.illust_id);
    }

    public void OnTeamApplyBtn()
    {
        if (Page is not { } page || isOnClickTeamApply)
            return;
        // Nothing here takes this back before OnDisabled, whereas OnTeamLiftBtn clears its flag
        // when the page reports a refusal.
        isOnClickTeamApply = true;
        page.OnTeamSettingBtn();
    }

    public void OnTeamLiftBtn()
    {
        if (Page is not { } page || isOnClickTeamLift)
            return;
        isOnClickTeamLift = true;
        page.OnTeamLiftBtn(refused: () => isOnClickTeamLift = false);
    }

    public void OnUnitLockBtn()
    {
        // Hands over the state wanted, the opposite of the present one.
        if (targetUnitData != null)
            eventSender?.OnUnitLockBtn(!targetUnitData.isLockUnit);
    }

    public void OnUnitSellBtn()
    {
        if (!IsOwn || targetUnitData is not { } hero)
            return;
        var account = Player.netPlayerData;
        // The order decides which reason is shown: a locked hero that is also in a team gets the
        // lock message. From grade 3 on, the popup asks first and then calls the page's UnitSell
        // itself.
        if (hero.isLockUnit)
            UISystemDialog.ShowSlideMessage(EStrID.CantSellLockUnit);
        else if (account.IsRegisteredExploreUnit(hero.unitNo))
            UISystemDialog.ShowSlideMessage(EStrID.Cant_Sell_Unit_In_Expedition);
        else if (account.IsRegisteredTeam(hero.unitNo))
            UISystemDialog.ShowSlideMessage(EStrID.CantSellTeamUnit);
        else if (hero.unitGrade >= GradeToAskTwice)
            eventSender?.popupCtrl.OpenWindow(Popup.MainCtrl.POPUP_TYPE.SellHighGradeConfirm);
        else
            SellUnit();
    }

    /// <summary>Asks for the sale a frame later, when the press that led here is over.</summary>
    public void SellUnit() => RestartTask(nameof(Cor_SellUnit));

    IEnumerator Cor_SellUnit()
    {
        yield return null;
        // The page may have been disabled during the frame's wait; eventSender is then null and no
        // sale is asked for.
        eventSender?.UnitSell();
    }

    /// <summary>The shop opens on the hero's costumes, unless the server keeps the hero back.</summary>
    public void OnCostumeBtn()
    {
        if (!IsOwn || unitTable is not { } row)
            return;
        // Written on each press, with 0 for a hero kept back or without a link, so an earlier
        // choice can't linger. The link is found by category, so all forms of a hero share it.
        GetLobbyMenuData().SelectCostumeLinkTableID = Player.IsLockUnitTableData(row.id)
            ? 0
            : Tables.GetCostumeLinkTableList().Find(link => link.unit_category_id == row.unit_category_ID)?.id ?? 0;
        eventSender?.OnCostumeBtn();
    }

    public void OnBtnBuddySkillPreview() => StartSkillPreview();

    /// <summary>Tries a visited player's hero in a battle without stakes. The page opens on the same hero afterwards.</summary>
    public void StartSkillPreview()
    {
        // Reads the first two skill levels by index, so the hero's list must hold at least two.
        if (targetUnitData is { } hero)
            Battle.UGameplayInfo_SkillPreview.Enter(
                hero.unitTableID,
                hero.unitGrade,
                hero.ultimateGrade,
                hero.unitLevel,
                hero.skillLevels[0],
                hero.skillLevels[1],
                hero.unitNo
            );
    }

    public void OnBtnHeroBookInformation()
    {
        if (targetUnitData is not { } hero)
            return;
        var data = GetLobbyMenuData();
        // Both ids are stored before the change of scene: the first names this very hero, which
        // the relationship window looks up, the second its kind.
        data.CurrentTargetUnitUID = hero.unitNo;
        data.SelectUnitTableID = hero.unitTableID;
        Menus.GoTo(SceneName.HeroBookInfomation);
    }
}
