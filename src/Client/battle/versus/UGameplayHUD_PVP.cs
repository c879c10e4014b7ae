/*
 * Runs the HUD of a versus battle, from the score bar to the result panel and the play log.
 * PostAwake_Initialize places the panels and records the player's score, honor, rank and league as
 * they stand before the match. OnActiveResultUI subtracts these from the current values to get the
 * gains, opens the victory or defeat panel and sends the log where the match counts. A button
 * shown during repeated matches lets the player stop them, after a question.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The HUD of a versus battle: both players with score and league, and what the match has changed.</summary>
public class UGameplayHUD_PVP : PartyBattleHUD
{
    // As the match began.
    int startLocalPlayerScore,
        startLocalPlayerHonor,
        startLocalPlayerRank;
    /// <summary>
    /// Kept apart from Standing, which reads the player's current data on each access and so can
    /// change with the result.
    /// </summary>
    public ePvpLeagueType startLocalPlayerLeague { get; private set; }

    // What the match has brought; a better rank counts as a gain.
    public int EndScoreGap { get; set; }
    public int EndHonorGap { get; set; }
    public int EndRankGap { get; set; }

    public UIObjects_PVP? uiObjects_PVP => Widgets as UIObjects_PVP;
    public UIPVP_VictoryResult? victoryResultUI { get; protected set; }
    public UIPVP_DefeatResult? defeatResultUI { get; protected set; }
    public UIPVP_AutoPlayCount? AutoPlayCountUI { get; protected set; }

    /// <summary>
    /// Null when another kind of battle controls the scene; then no prefabs are handed on.
    /// </summary>
    static UGameplayPVPPrefabs? Set => (Controller as UGameplayInfo_PVP)?.MODERESOURCE_PVP;
    static UNetworkPVPData Standing => Player.netPlayerData.pvpData;
    static int Honor => Player.playerWallet.GetUserReource(EWalletType.Honor);

    protected override SceneObject? OpeningRig => Set?.startMatchCamAnimPrefab;
    protected override PartyResultPanel? ShownResult => PartyResultPanel.Shown(victoryResultUI, defeatResultUI);

    // --- setting up ---

    public override void PostAwake_Initialize()
    {
        // The three result widgets share one root and are searched for among inactive objects too.
        // Any of them may be missing, hence the null checks that follow.
        var results = PlacePanels(Set?.panel_PVP_DefaultHUD, Set?.panel_PVP_Result);
        AutoPlayCountUI = results?.Below<UIPVP_AutoPlayCount>(inactive: true);
        victoryResultUI = results?.Below<UIPVP_VictoryResult>(inactive: true);
        defeatResultUI = results?.Below<UIPVP_DefeatResult>(inactive: true);
        AutoPlayCountUI?.OnPostAwake();
        victoryResultUI?.OnPostAwake();
        defeatResultUI?.OnPostAwake();
        LinkWidgets(gameplayHUDLinkObj?.pvpUIObject?.Get<UIObjects_PVP>());

        // Must be read before the result of the match reaches the player's data, or the gaps
        // computed in OnActiveResultUI would come out as zero.
        startLocalPlayerScore = Standing.pvpScore;
        startLocalPlayerHonor = Honor;
        startLocalPlayerRank = Standing.pvpRank;
        startLocalPlayerLeague = Standing.leagueType;
        // Needs the widgets linked above; without them it would return at once.
        SetInfoUI();
        base.PostAwake_Initialize();
        uiPauseMenu?.stageName?.Text = Tables.GetGameStringTableText(TextKey.PvP);
    }

    /// <summary>
    /// Reads the current data of both players, so calling it again refreshes the bar.
    /// </summary>
    public void SetInfoUI()
    {
        if (uiObjects_PVP is not { } bar)
            return;
        Show(Player.netPlayerData, bar.myName, bar.myScore, bar.myRankIcon);
        Show(Player.netOtherPVPUserData, bar.enemyName, bar.enemyScore, bar.enemyRankIcon);

        static void Show(UNetworkUserData user, Label name, Label score, Sprite? league)
        {
            name.Text = user.userNick;
            score.Text = $"{user.pvpData.pvpScore:N0}";
            // A league without a table row passes 0 as the image id.
            UGameStatices.SetImage(Tables.GetPVPTable((int)user.pvpData.leagueType)?.icon_id ?? 0, league);
        }
    }

    public override void PreStart_Initialize()
    {
        // The button is wired in any case but visible only while matches repeat.
        uiObjects_PVP?.autoPlayButton?.Clicked.Set(Question_OffLoopPVPAutoplay);
        uiObjects_PVP?.autoPlayButton?.Object.SetActive(Player.playerSceneData.isAutoPlay);
        base.PreStart_Initialize();
    }

    /// <summary>
    /// The score mark and label are switched on here, as this introduction shows a score beside the
    /// name.
    /// </summary>
    protected override void Introduce(UICinematicFirstScene overlay, UNetworkUserData opponent)
    {
        overlay.titleName?.Text = opponent.userNick;
        overlay.pvpScoreMark?.Object.SetActive(true);
        overlay.pvpScoreLabel?.Object.SetActive(true);
        overlay.pvpScoreLabel?.Text = $"{opponent.pvpData.pvpScore:N0}";
    }

    public override void OnDestroyed()
    {
        // After this ShownResult gives null, and a late call of OnActiveResultUI opens no panel.
        base.OnDestroyed();
        victoryResultUI = null;
        defeatResultUI = null;
        AutoPlayCountUI = null;
    }

    // --- repeated matches ---

    public void Question_OffLoopPVPAutoplay() =>
        UISystemDialog.ShowPopupDialog_Two(
            UStringDefine.EStrID.Str_Notification,
            UStringDefine.EStrID.Off_Loop_PVPBattle,
            UStringDefine.EStrID.Stop,
            UStringDefine.EStrID.Cancel,
            OffLoopPVPAutoplay
        );

    /// <summary>The next battle may have begun since the question.</summary>
    public void OffLoopPVPAutoplay()
    {
        // The flag belongs to the player, not to this HUD, and the button is looked up through the
        // running battle. An answer given after a change of battle therefore still stops the
        // repetition and hides the visible button.
        Player.playerSceneData.isAutoPlay = false;
        (UGameplayInfo.instance?.gameplayHUD as UGameplayHUD_PVP)?.uiObjects_PVP?.autoPlayButton?.Object.SetActive(false);
    }

    // --- the end ---

    /// <param name="inResponse">Nothing in a friendly match, which changes nothing and isn't logged.</param>
    public virtual void OnActiveResultUI(bool isVictory, bool isSendLog, PvpResultRes? inResponse)
    {
        // In a friendly match the three gaps aren't touched.
        var counts = !UGameplayInfo_PVP.IsFriendMatch;
        if (counts)
        {
            // Going from 1,200 to 1,215 points gives 15; a loss of points gives a negative gap.
            EndScoreGap = Standing.pvpScore - startLocalPlayerScore;
            EndHonorGap = Honor - startLocalPlayerHonor;
            // The operands are swapped because a smaller rank is better: rising from 10 to 7 gives
            // 3.
            EndRankGap = startLocalPlayerRank - Standing.pvpRank;
        }
        // The gaps are set before this point, so a panel that reads them as it opens gets those of
        // this match.
        HideForResult();
        if (isVictory)
            victoryResultUI?.OnActiveVictoryResult(Player.netPlayerData, inResponse);
        else
            defeatResultUI?.OnActiveDefeatResult(Player.netPlayerData, inResponse);
        // The log needs a match that counts, the caller's consent and stage data; if one is
        // lacking, the panel still stands open.
        if (!counts || !isSendLog || StageData is not { } stage)
            return;
        // The play time is capped at the stage's initial time and then rounded up: 42.3 saved
        // seconds of 180 are logged as 43. Without a response the reward list is empty.
        SendGamePlayEndLog(
            inResponse == null ? [] : [inResponse.BonusReward],
            isVictory ? END_TYPE.PvP_Win : END_TYPE.PvP_Lose,
            (int)MathF.Ceiling(Math.Min(stage.saveInGameplayRemainTime, stage.inGameplayRemainTimeInitValue))
        );
    }

    /// <summary>
    /// Static, since it works from the shared controller and player data only. The score, league
    /// and winning streak are those at the time of the call, so after a match they include its
    /// result if that has been applied.
    /// </summary>
    public static void SendGamePlayEndLog(List<_REWARD_ITEM> inRewardList, END_TYPE inEndType, int inPlayTime)
    {
        // Without a controller the opponents' list is empty, and the log is sent all the same.
        var opponents = TeamReport.SkillIDs(Controller?.matchRemotes ?? []);
        // PvpFriend carries the opponent's user number, and StageZonePlayTime repeats the play
        // time as text.
        UIBaseCtrl.SendGamePlayEndLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.PVP,
                UseStaminaType = UGameplayInfo_PVP.StaminaType,
                StaminaCount = 1,
                StageId = 0,
                FirstClear = "E",
                RewardList = inRewardList,
                StageDifficult = 1,
                EndType = inEndType,
                PlayTime = inPlayTime,
                OwnValues = new()
                {
                    ["PvpScore"] = Standing.pvpScore,
                    ["PvpLeague"] = (int)Standing.leagueType,
                    ["PvpWinSt"] = Standing.winContinueCount,
                    ["PvpFriend"] = Player.netOtherPVPUserData.userNo,
                    ["StageZonePlayTime"] = $"{inPlayTime}",
                    ["AutoSkillType"] = (int)EBattleGameAutoType.Auto,
                    ["ClearInfo"] = null,
                    ["EnemyUseSkillInfo"] = TeamReport.Skills(opponents, Player.gameplayBattleLog.enemySkillUseCount),
                },
            }
        );
    }
}
