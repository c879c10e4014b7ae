/*
 * Shows the title of a victory, judges the stage's conditions and reports the clear to the server.
 * OnActive starts a coroutine that waits for the title clip and then calls Report, which has the
 * result panel note the player's state, judges the conditions and sends the request. For a region
 * raid the raid's end is sent first, and its callback sends the clear. StageClear takes the
 * answer, logs it, hands it to Clear_ResultCtrl and moves the screen on. The public condition
 * values describe this battle once JudgeConditions has run.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Plays the victory's title, decides which of the stage's three conditions were met, and reports the clear.</summary>
public sealed class Clear_TitleCtrl : Component
{
    const string TitleClip = "UI_Animation_Adventrue(Clear)";

    /// <summary>The kind of tutorial that belongs to a stage.</summary>
    const int StageTutorial = 1;

    public SceneObject blackBG,
        clearTitle,
        bottomBlackBG;
    public ClipPlayer titleAnim;

    /// <summary>A bit for each condition that was met, now or earlier.</summary>
    public int clearTypeData { get; private set; }

    /// <summary>The stars that are shown.</summary>
    public int stageRank { get; private set; } = 1;
    public int starCount => stageRank;
    public bool isAlreadyClear { get; private set; }

    /// <summary>For the game's events: the type of each condition that is held, 0 for the others.</summary>
    public string clearInfo { get; private set; } = "";

    /// <summary>The bits that are reported.</summary>
    int newStars;

    public void OnActive()
    {
        ShowTitle();
        bottomBlackBG.SetActive(true);
        StartTask(nameof(PlayAnimation));
    }

    /// <summary>The title alone; nothing is reported.</summary>
    [Obsolete(Uncalled.SoFar)]
    public void OnActive4Tuto()
    {
        ShowTitle();
        StartTask(nameof(PlayAnimation4Ttto));
    }

    void ShowTitle()
    {
        // Takes back the mark that Fail_YouDiedCtrl sets on a defeat.
        Player.playerSceneData.isFailMission = false;
        blackBG.SetActive(true);
        clearTitle.SetActive(true);
    }

    public void OnInactive()
    {
        blackBG.SetActive(false);
        clearTitle.SetActive(false);
        bottomBlackBG.SetActive(false);
    }

    IEnumerator PlayAnimation()
    {
        yield return PlayAnimation4Ttto();
        Report();
    }

    IEnumerator PlayAnimation4Ttto()
    {
        titleAnim.Play(TitleClip);
        while (titleAnim.IsPlaying())
            yield return null;
    }

    void Report()
    {
        // This comes before any request, because the result counts up from the values the player
        // had before the answer.
        Get<Clear_ResultCtrl>()?.SetBeforePlayerData();
        // Kept in a field because the raid path sends it later, from a callback.
        newStars = JudgeConditions();
        Player.playerSceneData.CheckMapShow(StageResult.StageID);
        if (StageResult.IsRegionRaid)
            UGameProtocol.instance.Req_StageDragonRaidEndReq(StageClearRegionRaid, ProtocolError);
        else
            SendClear();
    }

    /// <summary>One request after the other: sent together, the first answer would take the callback of the second.</summary>
    public void StageClearRegionRaid(object? inClearData) => SendClear();

    /// <summary>
    /// Reads newStars, so Report must have judged the conditions before this is called.
    /// </summary>
    void SendClear() => UGameProtocol.instance.Req_StageClearReq(StageClear, ProtocolError, newStars, inIsClear: true);

    /// <summary>The refusal's own dialog leads out of the battle.</summary>
    public static void ProtocolError() { }

    /// <summary>Gives back the bits of the conditions that are met for the first time.</summary>
    public int JudgeConditions()
    {
        (int Type, int Value)[] conditions = StageResult.Row is { } row
            ? [(row.clear1_type, row.clear1_value), (row.clear2_type, row.clear2_value), (row.clear3_type, row.clear3_value)]
            : [];
        var met = 0;
        // Position i becomes bit i: conditions 0 and 2 met give 1 | 4 = 5. Without a stage row the
        // list is empty and the result is 0.
        foreach (var (i, (type, value)) in conditions.Index())
            if (IsAchieveStageClearType((STAGE_CLEAR_TYPE)type, value))
                met |= 1 << i;
        // The bits from earlier clears. With met = 5 and held = 1, clearTypeData becomes 5, and a
        // stage that was cleared before reports 5 & ~1 = 4.
        var held = (int)Player.playerSceneData.selectStageClearTypeData;
        isAlreadyClear = Player.playerSceneData.IsClearStage(StageResult.StageID);
        clearTypeData = met | held;
        // Counted from the merged bits, so a star from an earlier clear is shown even if its
        // condition was missed this time.
        stageRank = UGameStatices.GetStageClearRankCount(clearTypeData);
        // Positions are numbered before the empty types are dropped, so IsHeld still asks for the
        // right bit. Types 3, 0 and 7 with bit 0 held give "3,0".
        clearInfo = string.Join(
            ',',
            conditions.Index().Where(each => each.Item.Type != 0).Select(each => IsHeld(each.Index) ? each.Item.Type : 0)
        );
        // On a first clear the met bits go back whole, with nothing taken away for held ones.
        return isAlreadyClear ? met & ~held : met;
    }

    /// <param name="condition">0, 1 or 2.</param>
    public bool IsHeld(int condition) => (clearTypeData & 1 << condition) != 0;

    /// <summary>
    /// Judges one condition from the state of the battle as it stands now. Most cases treat inValue
    /// as a minimum, but HeroCount wants the exact number and LimitTime a time strictly below it,
    /// in milliseconds. Types without a case count as not met.
    /// </summary>
    public static bool IsAchieveStageClearType(STAGE_CLEAR_TYPE inClearType, int inValue)
    {
        // Without a running battle no condition is met, not even a plain clear.
        if (UInGamePlayerData.instance is not { } stage || UGameplayInfo.instance is not { } battle)
            return false;
        var party = battle.GetLocalRemotes().OfType<ARemotePawn>();
        // Heroes tagged as remote are left out of HeroCount and HeroGrade, but still count for the
        // country and battle type through party.
        var fighters = party.Where(hero => !hero.IsTagRemote);
        // A hero without a table row is dropped here and adds to neither group.
        var rows = party.Select(hero => Tables.GetUnitTable(hero.UnitTableID)).OfType<UTable_Unit>();
        // The leader's health ratio, or 0 without a leader. It is rounded to a whole percentage
        // below, so 0.496 becomes 50 and meets a value of 50.
        var health = battle.GetLocalLeaderRemote()?.MyActorStat?.Union_HealthRatio ?? 0;
        return inClearType switch
        {
            STAGE_CLEAR_TYPE.Clear => true,
            STAGE_CLEAR_TYPE.LimitTime => (long)stage.saveFlowInGameplayTime.TimeOfDay.TotalMilliseconds < inValue,
            STAGE_CLEAR_TYPE.CountryCount => rows.CountBy(row => row.unit_group).Any(realm => realm.Value >= inValue),
            STAGE_CLEAR_TYPE.BattleTypeCount => rows.CountBy(row => row.battle_type).Any(style => style.Value >= inValue),
            STAGE_CLEAR_TYPE.NoChain => stage.useChainCount == 0,
            STAGE_CLEAR_TYPE.HeroCount => fighters.Count() == inValue,
            STAGE_CLEAR_TYPE.BreakTimeRank => (int)stage.breakRank >= inValue,
            STAGE_CLEAR_TYPE.DragSkillCount => stage.Achieve_DraggableSkillCount >= inValue,
            STAGE_CLEAR_TYPE.BreakCount => stage.breakCount >= inValue,
            STAGE_CLEAR_TYPE.ChainCount => stage.useChainCount >= inValue,
            STAGE_CLEAR_TYPE.NoRevive => stage.reviveCount == 0,
            STAGE_CLEAR_TYPE.UseFriend => Player.joinFriendUnitData.IsValid(),
            STAGE_CLEAR_TYPE.TeamHpPercent => MathF.Round(health * 100) >= inValue,
            STAGE_CLEAR_TYPE.HeroGrade => fighters.All(hero => hero.NetUnitData?.unitGrade >= inValue),
            _ => false,
        };
    }

    public void StageClear(object? inClearData)
    {
        // An answer of another type, or one that arrives when this component no longer lives, is
        // dropped without a change of state.
        if (inClearData is not StageClearRes answer || !this.Lives())
            return;
        // isAlreadyClear was read before the request went out, so this clear itself cannot turn a
        // first "Y" into an "E".
        StageResult.LogEnd(answer, END_TYPE.Stage_Clear, isAlreadyClear ? "E" : "Y", starCount, clearInfo);
        // Set before the state changes, because the result panel reads it to choose between the
        // buttons and the box.
        Get<Clear_ResultCtrl>()?.protocolRes = answer;
        Get<UIStageClearCtrl>()?.OnChangeState(UIStageClearCtrl.EStageClearState.EState_StageExp);

        // Outside a tutorial battle, a current tutorial of the stage kind is reported as done when
        // its condition value is this very stage.
        if (
            UGameplayInfo.instance is not UGameplayInfo_Tutorial
            && Tables.GetTutorialConditionTable(Player.currentTutorialID) is { tutorial_condition_type: StageTutorial } tutorial
            && tutorial.tutorial_condition_value == StageResult.StageID
        )
            UGameProtocol.instance.RequestTutorialUpdate(
                ResponseTutorialUpdateSuccess,
                ResponseTutorialUpdateFail,
                tutorial.id,
                Player.GetCurrentTutorialFlowStepID(),
                true
            );
    }

    /// <summary>
    /// The cast is not tested, so this fits just those requests that answer with a
    /// TutorialUpdateRes.
    /// </summary>
    public static void ResponseTutorialUpdateSuccess(object inResultData) =>
        Player.WebClientMode_PlayerInfoSetting(((TutorialUpdateRes)inResultData).userInfo);

    /// <summary>The tutorial stays current, and is reported again after the next clear.</summary>
    public static void ResponseTutorialUpdateFail() { }
}
