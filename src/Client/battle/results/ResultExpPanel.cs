using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Counts up what a battle has earned, won or lost: gold, the account's experience, and that of each hero.</summary>
public abstract class ResultExpPanel : UIBaseCtrl
{
    /// <summary>A counter arrives in so many steps at most, with so many seconds between them.</summary>
    const int CounterSteps = 100;
    const float CounterPause = 0.01f;

    /// <summary>Holds the plates and the heroes' lines, and has the clips that bring them in.</summary>
    public ClipPlayer rootTeam;
    public Widget teamResultClear,
        teamResultFail;
    public SceneObject rootRank;

    public ProgressBar accExpProgressBar;
    public Label accLevelLabel,
        accGoldLabel,
        accStageTime;
    public Item_StageResultUnit leaderUnit,
        _1secondUnit,
        _2secondUnit,
        tagUnit;
    public ResultButtons endButtons;

    /// <summary>Skips for as long as it has something to call.</summary>
    public Button skipButton;

    public StageClearRes? protocolRes { get; set; }
    public Fail_ResultCtrl.FBeforePlayerData beforePlayerData { get; private set; } = new(0, []);

    protected static UGameplayUIDatas? Timing => UGameplayInfo.instance?.gameplayUIRes;

    (Item_StageResultUnit Line, ETeamSlotType Slot)[] Lines =>
        [
            (leaderUnit, ETeamSlotType.TeamSlot_Leader),
            (_1secondUnit, ETeamSlotType.TeamSlot_Secondary_1),
            (_2secondUnit, ETeamSlotType.TeamSlot_Secondary_2),
            (tagUnit, ETeamSlotType.TeamSlot_TagForLeader),
        ];

    /// <summary>Before the battle is reported: the answer overwrites the account.</summary>
    public void SetBeforePlayerData()
    {
        var account = Player.netPlayerData;
        var heroes = account.CurrStageTeamData.AllUnitNos.Select(number =>
            account.FindUnitData(number) is { } hero
                ? new Fail_ResultCtrl.FBeforeUnit(number, hero.unitLevel, hero.unitExp)
                : null
        );
        beforePlayerData = new(account.userExp, [.. heroes]);
    }

    public virtual void OnInactive()
    {
        rootRank.SetActive(false);
        rootTeam.Object.SetActive(false);
        skipButton.Object.SetActive(false);
        endButtons.Hide();
    }

    /// <summary>Everything as it stood before the battle.</summary>
    protected void ShowStart(ETeamSlotType bestHero)
    {
        SendLocalAchieve();
        accStageTime.Text = $"{StageResult.Elapsed.Minute:00}:{StageResult.Elapsed.Second:00}";
        ShowAccount(beforePlayerData.accountExp);
        accGoldLabel.Text = "x0";
        rootTeam.Object.SetActive(true);
        foreach (var (line, slot) in Lines)
            line.OnActive(slot, beforePlayerData.unitDatas.ElementAtOrDefault((int)slot), bestHero);
        leaderUnit.Above<Grid>()?.Reposition();
        teamResultClear.Object.SetActive(false);
        teamResultFail.Object.SetActive(false);
    }

    void ShowAccount(int exp)
    {
        var (level, _, share) = UGameStatices.CalculUserLevel(exp);
        accLevelLabel.Text = $"Lv.{level}";
        accExpProgressBar.Value = share;
    }

    /// <summary>Reports the achievements that only the client can count.</summary>
    public static void SendLocalAchieve()
    {
        if (UInGamePlayerData.instance is not { } stage)
            return;
        var goals = Player.achieveManager;
        List<_ACHIEVE_INFO> changed = [];
        goals.ClientAchieve_GuardBreakCount(stage.Achieve_GuardBreakCount, changed);
        goals.ClientAchieve_SkillDragCount(stage.Achieve_DraggableSkillCount, changed);
        foreach (var (category, count) in stage.achieve_SkillAbilityCount.Index())
            goals.ClientAchieve_SkillAbilityCount(category, count, changed);
        if (Tables.GetStageAttributeTable(stage.FirstStageSceneTableID) is { } row)
        {
            goals.ClientAchieve_NormalKillCount(row.stage_type, stage.Achieve_KillMonsterCount, changed);
            goals.ClientAchieve_ElitKillCount(row.stage_type, stage.Achieve_KillElitMonsterCount, changed);
            goals.ClientAchieve_BossKillCount(row.stage_type, stage.Achieve_KillBossMonsterCount, changed);
        }
        if (changed.Count > 0)
            UGameProtocol.instance.Req_AchieveClientList(null, null, changed);
    }

    /// <summary>Brings the plates in and starts one counter after the other.</summary>
    protected IEnumerator CountAll(Widget banner, string clip, float endDelay)
    {
        if (Timing is not { } timing)
            yield break;
        banner.Alpha = 1;
        banner.Object.SetActive(true);
        rootTeam.Play(clip);
        skipButton.Object.SetActive(true);
        skipButton.Clicked.Set(OnSkip);
        yield return Wait.Seconds(timing.waitTimeForGoldUp);
        StartTask(GoldUp());
        yield return Wait.Seconds(timing.waitTimeForAccountLevelUp);
        StartTask(AccountExpUp());
        OnAccountCounts();
        yield return Wait.Seconds(timing.waitTimeForUnitLevelUp);
        foreach (var (line, _) in Lines)
            line.PlayAnimation();
        yield return Wait.Seconds(timing.expBarLimitTime);
        StartTask(nameof(DelayTime), endDelay);
    }

    protected virtual void OnAccountCounts() { }

    IEnumerator GoldUp() => Count(0, protocolRes?.Gold ?? 0, gold => accGoldLabel.Text = $"x{gold}");

    IEnumerator AccountExpUp()
    {
        var now = Player.netPlayerData.userExp;
        // A step too far could show a level that isn't reached.
        return Count(beforePlayerData.accountExp, now, exp => ShowAccount(Math.Min(exp, now)));
    }

    /// <summary>The last step may go beyond the amount, which is shown in the end.</summary>
    static IEnumerator Count(int from, int to, Action<int> show)
    {
        var step = Math.Max(1, (to - from + CounterSteps - 1) / CounterSteps);
        for (var value = from; value < to; )
        {
            value += step;
            show(value);
            yield return Wait.Seconds(CounterPause);
        }
        show(to);
    }

    protected IEnumerator DelayTime(float seconds)
    {
        yield return Wait.Seconds(seconds);
        OnSkip();
    }

    /// <summary>Ends the step, once: by a tap, or when all has been counted.</summary>
    public void OnSkip()
    {
        if (skipButton.Clicked.Count == 0)
            return;
        skipButton.Clicked.Clear();
        StopTask(nameof(DelayTime));
        GoOn();
    }

    protected abstract void GoOn();
}
