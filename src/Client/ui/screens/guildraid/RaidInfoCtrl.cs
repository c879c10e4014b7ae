/*
 * Lets the player pick paid bonuses for one guild raid fight and shows the boss that was chosen.
 * UpdateBonusItem loads a stage's rows and has to run before presses mean anything, since buttons,
 * labels, icons and the isSelect flags are matched to those rows by index alone. A press flips a
 * flag, IsEnableBonus then weighs the flagged prices against the wallet, and the press is undone
 * if the money falls short. Nothing is charged here; the ids of the flagged rows are merely handed
 * out. The boss panel reads its boss from RaidCtrl at each call.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.GuildRaid;

/// <summary>The bonuses that a member can buy for one fight. It stays on until the battle begins, whose request asks it.</summary>
public sealed class RaidInfoCtrl : UIBaseCtrl
{
    public enum BonusType
    {
        Attack,
        Defence,
        Health,
    }

    const int GoldItem = 30;

    // All by BonusType.
    public Button[] bonusBtn;
    public Label[] descLabel,
        countLabel;
    public SceneObject[] selectMark;
    public Sprite[] itemIconSprite;

    /// <summary>
    /// One flag for each BonusType. Its length, 3, also caps how many rows UpdateBonusItem takes.
    /// </summary>
    readonly bool[] isSelect = new bool[Enum.GetValues<BonusType>().Length];
    List<UTable_StageAdvantage> bonuses = [];

    /// <summary>
    /// Evaluated anew at each use, so it follows the flags as they stand at that moment.
    /// </summary>
    IEnumerable<UTable_StageAdvantage> Chosen => bonuses.Where((_, i) => isSelect[i]);

    public override void OnDisabled() => Array.Clear(isSelect);

    /// <summary>Each choice of a boss begins without a bonus.</summary>
    public void UpdateBonusItem(UTable_StageEnter stage)
    {
        // The order by id decides which button a row gets: ids 12, 10 and 11 become Attack 10,
        // Defence 11 and Health 12. The list must be filled before Init, which hides the buttons
        // at or past its count.
        bonuses =
        [
            .. Tables
                .GetStageAdvantageTableList()
                .Where(row => row.ability_group_id == stage.stage_advantageGroup)
                .OrderBy(row => row.id)
                .Take(isSelect.Length),
        ];
        Init();
        SetDesc();
        SetNeedItem();
    }

    public void Init()
    {
        Action[] handlers = [Attack, Defence, Health];
        foreach (var type in Enum.GetValues<BonusType>())
        {
            bonusBtn[(int)type].Object.SetActive((int)type < bonuses.Count);
            bonusBtn[(int)type].Clicked.Set(handlers[(int)type]);
            Select(type, false);
        }
    }

    public void SetDesc()
    {
        // Zip stops at the shorter side, so with two rows the third label is left as it is.
        foreach (var (label, row) in descLabel.Zip(bonuses))
            label.Text = Text(row.ability_string, row.ability_value);
    }

    public void SetNeedItem()
    {
        foreach (var (i, row) in bonuses.Index())
        {
            Tables.GetItemTable(row.item_id)?.SetItemIcon(itemIconSprite[i]);
            countLabel[i].Text = $"x{row.ability_price:N0}";
        }
    }

    public void Attack() => Press(BonusType.Attack);

    public void Defence() => Press(BonusType.Defence);

    public void Health() => Press(BonusType.Health);

    void Press(BonusType type)
    {
        // The flag is set before the check because IsEnableBonus sums what is flagged. With 100
        // gold and a bonus of 60 already on, a second of 60 makes 120 and is taken back. Switching
        // one off skips the check and so opens no popup.
        Select(type, !isSelect[(int)type]);
        if (isSelect[(int)type] && !IsEnableBonus())
            Select(type, false);
    }

    void Select(BonusType type, bool isChosen)
    {
        isSelect[(int)type] = isChosen;
        selectMark[(int)type].SetActive(isChosen);
    }

    /// <summary>Whether the player can pay for all that is chosen. Shows how to get what is lacking.</summary>
    public bool IsEnableBonus()
    {
        // Rubies go first: if both purses fall short, only the guide to rubies opens.
        var lacksRubies = Lacks(EWalletType.Cash, (int)EItemID.Ruby);
        if (!lacksRubies && !Lacks(EWalletType.Gold, GoldItem))
            return true;
        CommonTopMenuPopupManager.getOperatorPopup?.OpenWindow(
            lacksRubies ? GetOperatorContentType.GuideRubyCharge : GetOperatorContentType.GuideGoldCharge
        );
        return false;
    }

    /// <summary>
    /// A purse that equals the sum is enough.
    /// </summary>
    bool Lacks(EWalletType purse, int item) =>
        Player.playerWallet.GetUserReource(purse) < Chosen.Where(row => row.item_id == item).Sum(row => row.ability_price);

    /// <summary>
    /// The ids come in the order of the rows, not in the order of the presses.
    /// </summary>
    public List<int> GetSelectedBonusEffectTableIdList() => [.. Chosen.Select(row => row.id)];
}

/// <summary>The chosen boss: what it withstands, its health and its time.</summary>
public sealed class RaidBossInfoCtrl : InfinityTower.BossInfoCtrl
{
    /// <summary>The guild raid's page of the statistics.</summary>
    const int RaidStatistics = 5;

    public RaidCtrl raidCtrl;
    public Button? btnGotoStatistics;
    public UICountdown leftTime;
    public Label hpLabel;
    public ProgressBar hpFullBar,
        hpShortBar;

    public override void SetBossInfo()
    {
        if (raidCtrl.SelectBossInfoSlot is not { } boss)
        {
            leftTime.Stop();
            return;
        }
        // CompareLeader reads this and does nothing while it is null, so it has to be set first.
        StageEnterTable = boss.StageEnterTable;
        CompareLeader();
        btnGotoStatistics?.Clicked.Set(OnBtnGotoStatisics);
        bossPanel.Show(boss.StageEnterTable, (int)STAGE_THEME_GROUP_ID.Guild_Raid);
        UpdateHp();
        leftTime.Begin(boss.ServerData.EndDateTime);
    }

    public void CompareLeader()
    {
        if (StageEnterTable is { } stage)
            MakeContents(Player.GetCurrentNetWorkTypeInUnitData(Player.GetCurrentNetWorkTypeInTeamData()[0]), stage);
    }

    public void UpdateHp() => raidCtrl.SelectBossInfoSlot?.UpdateBossHP(hpLabel, hpFullBar, hpShortBar);

    public void OnBtnGotoStatisics()
    {
        // Without a chosen boss the jump still happens, only with nothing remembered.
        if (raidCtrl.SelectBossInfoSlot is { } boss)
            GetLobbyMenuData().RememberRaidBoss(StageReadyType.StageInfo, raidCtrl.difficulty, boss.ServerData.StageNo);
        Player.goToStatisticsType = RaidStatistics;
        Player.goToStatisticsSubTypeMiddle = 0;
        Player.goToStatisticsSubTypeBottom = 0;
        Menus.GoTo(SceneName.Statistics);
    }
}
