/*
 * Fills and runs the panel that follows a versus battle. The victory and defeat panels both enter
 * through Open, which gives a friendly match just a way back, and otherwise writes the standing,
 * the opponent and the event reward before auto play may take over. Under auto play two clocks run
 * side by side: the panel's own task does the leaving, while UIPVP_AutoPlayCount shows the seconds
 * and reports a cancel through StopAutoPlay. The flag isEnableAutoPlayCountDelay ties them
 * together, as it tells whether a return is still pending and can be called off.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What follows a versus battle. That of a friendly match has only its two buttons.</summary>
public abstract class VersusResultPanel : PartyResultPanel
{
    /// <summary>The name moves up to where the guild would stand.</summary>
    static readonly Vector3 withoutGuild = new(0, 18, 0);

    public SceneObject root_PVP_Score,
        root_Honor_Score,
        root_League,
        root_Rank;
    public Label label_PVP_Score,
        label_Honor_Score,
        label_League,
        label_Rank,
        label_Rank_Gap,
        label_Enemy_PVP_Score,
        label_Go_PVPLobby_Name;
    public Sprite sprite_League;
    public Button button_Visit,
        button_Go_PVPLobby,
        button_Fast_Matching;

    /// <summary>Seconds until repeated matches go back to the versus lobby for the next one.</summary>
    public float autoPlayCountDelay = 3;

    /// <summary>That return is yet to come.</summary>
    public bool isEnableAutoPlayCountDelay { get; private set; }

    /// <summary>
    /// Null when the running battle is of another kind, so callers either skip their step or return
    /// early.
    /// </summary>
    static UGameplayInfo_PVP? Battle => UGameplayInfo.instance as UGameplayInfo_PVP;
    static UGameplayHUD_PVP? Hud => Battle?.GAMEPLAYHUD_PVP;

    public override void OnPostAwake()
    {
        base.OnPostAwake();
        // Hidden up front, because ShowStanding switches on just the sections that apply and a
        // friendly match never gets that far.
        foreach (var section in (SceneObject[])[root_PVP_Score, root_Honor_Score, root_League, root_Rank])
            section.SetActive(false);
    }

    protected void Open(UNetworkUserData user, PvpResultRes? result)
    {
        Object.SetActive(true);
        // Set ahead of the branch because the friendly match returns early. In other matches the
        // button is hidden further down.
        button_Fast_Matching.Clicked.Set(OnRetryGameplay);
        if (UGameplayInfo_PVP.IsFriendMatch)
        {
            LeadBackFromFriendMatch();
            return;
        }
        ShowStanding(user.pvpData);
        ShowOpponent(Player.netOtherPVPUserData);
        ShowEventReward(result?.BonusReward);
        SetWayBack(TextKey.Pvp_Lobby, OnGotoPvPLobbyMenu);
        button_Visit.Clicked.Set(OnVisit);
        button_Fast_Matching.Object.SetActive(false);
        if (Player.playerSceneData.isAutoPlay)
            GoOnWithAutoPlay();
    }

    void LeadBackFromFriendMatch()
    {
        if (Battle is not { } battle)
            return;
        // Names the place on the button; the leaving itself is the same call for all three.
        var place = Player.currentFriendMatchSceneMode switch
        {
            ESceneModeType.Scene_Buddy => TextKey.Friend,
            ESceneModeType.Scene_Guild => TextKey.Str_Chat_GuildType,
            _ => TextKey.Lobby,
        };
        SetWayBack(place, battle.LeaveFriendMatch);
    }

    void SetWayBack(int text, Action leave)
    {
        label_Go_PVPLobby_Name.Text = Text(text);
        button_Go_PVPLobby.Clicked.Set(leave);
    }

    /// <summary>
    /// The gaps come from the battle's HUD, so without one no score is written and the sections
    /// stay hidden.
    /// </summary>
    protected virtual void ShowStanding(UNetworkPVPData standing)
    {
        if (Hud is not { } hud)
            return;
        label_PVP_Score.Text = PointsWithGap(standing.pvpScore, hud.EndScoreGap);
        label_Honor_Score.Text = PointsWithGap(Player.playerWallet.GetUserReource(EWalletType.Honor), hud.EndHonorGap);
        root_PVP_Score.SetActive(true);
        root_Honor_Score.SetActive(true);
        // Shown for a promotion alone: starting in league 2 and ending in 3 shows it, while an
        // equal or lower league does not. Both table rows must exist as well, or the section stays
        // hidden rather than half filled.
        if (
            hud.startLocalPlayerLeague < standing.leagueType
            && Tables.GetPVPTable((int)standing.leagueType) is { } league
            && Tables.GetGameImgTable(league.icon_id) is { } image
        )
        {
            image.SettingSpriteImg(sprite_League);
            label_League.Text = Text(league.ui_string);
            root_League.SetActive(true);
        }
        // A gap of 0 or less leaves the rank section hidden, so the label needs no sign or colour.
        if (hud.EndRankGap < 1)
            return;
        label_Rank.Text = Text(TextKey.Rank, standing.pvpRank);
        label_Rank_Gap.Text = $"{hud.EndRankGap}";
        root_Rank.SetActive(true);
    }

    static string Points(int points) => Text(TextKey.Point, $"{points:N0}");

    /// <summary>
    /// A gap of 15 adds "(+15)" in the gain colour and one of -8 adds "(-8)" in the loss colour.
    /// The plus is written by hand since a number brings just its minus.
    /// </summary>
    static string PointsWithGap(int points, int gap) =>
        gap switch
        {
            > 0 => $"{Points(points)} {Palette.Gain.Paint($"(+{gap})")}",
            < 0 => $"{Points(points)} {Palette.LossLight.Paint($"({gap})")}",
            _ => $"{Points(points)} (0)",
        };

    void ShowOpponent(UNetworkUserData opponent)
    {
        if (ShowLeaderOf(opponent, UGameplayInfo_PVP.DefenceTeam) is not { } leader)
            return;
        var standing = opponent.pvpData;
        // The battle calls a simulated rival by its ship.
        var group = standing.isBot ? opponent.userNick : standing.guildName;
        root_EnemyPlayerInfo.Transform.LocalPosition = group == "" ? withoutGuild : Vector3.Zero;
        label_Enemy_Guild_Name.Text = group;
        label_Enemy_Name.Text = standing.isBot
            ? $"{Text(TextKey.PVP_AI)} {Tables.GetUnitTable(leader.unitTableID)?.GetUnitName()}"
            : LevelAndName(opponent);
        label_Enemy_PVP_Score.Text = Points(standing.pvpScore);
        // A simulated rival has no player behind it to visit.
        button_Visit.Object.SetActive(!standing.isBot);
    }

    // --- repeated matches ---

    protected virtual void GoOnWithAutoPlay()
    {
        // The way back is hidden while the return is pending, and StopAutoPlay shows it again. The
        // flag is raised before the counter opens, because a cancel is ignored while it is down.
        button_Go_PVPLobby.Object.SetActive(false);
        isEnableAutoPlayCountDelay = true;
        RestartTask(nameof(Cor_AutoPlayCountPopup));
        Hud?.AutoPlayCountUI?.OnActiveAutoPlayCount(autoPlayCountDelay, StopAutoPlay);
    }

    public IEnumerator Cor_AutoPlayCountPopup()
    {
        // A delay of zero or less leaves without waiting.
        if (autoPlayCountDelay > 0)
            yield return Wait.Seconds(autoPlayCountDelay);
        // Calls the battle directly. The panel's own OnGotoPvPLobbyMenu would first run
        // StopAutoPlay and so end the repeated matches that this return is meant to continue.
        Battle?.OnGotoPvPLobbyMenu();
        isEnableAutoPlayCountDelay = false;
    }

    void StopAutoPlay()
    {
        // With no return pending, a button press leaves the auto play setting as it is.
        if (!isEnableAutoPlayCountDelay)
            return;
        Player.playerSceneData.SetDisableAutoPlay();
        isEnableAutoPlayCountDelay = false;
        StopTask(nameof(Cor_AutoPlayCountPopup));
        Hud?.AutoPlayCountUI?.Object.SetActive(false);
        button_Go_PVPLobby.Object.SetActive(true);
    }

    // --- the buttons ---

    public void OnVisit()
    {
        // Calls off the pending return first, or the task could still lead to the versus lobby
        // after the player has gone elsewhere. The other two buttons do the same.
        StopAutoPlay();
        Battle?.OnVisit();
    }

    public void OnGotoPvPLobbyMenu()
    {
        StopAutoPlay();
        Battle?.OnGotoPvPLobbyMenu();
    }

    public void OnRetryGameplay()
    {
        StopAutoPlay();
        Battle?.OnRetryGameplay();
    }
}

public sealed class UIPVP_VictoryResult : VersusResultPanel
{
    const int ShortestStreak = 3;

    public SceneObject root_WinningStrike;
    public Label label_WinningStrike;

    public override void OnPostAwake()
    {
        base.OnPostAwake();
        root_WinningStrike.SetActive(false);
    }

    public void OnActiveVictoryResult(UNetworkUserData user, PvpResultRes? result) => Open(user, result);

    protected override void ShowStanding(UNetworkPVPData standing)
    {
        // The base may return early for want of a HUD. The streak is still written, as it needs
        // the standing alone.
        base.ShowStanding(standing);
        root_WinningStrike.SetActive(standing.winContinueCount >= ShortestStreak);
        label_WinningStrike.Text = $"{standing.winContinueCount}";
    }
}

public sealed class UIPVP_DefeatResult : VersusResultPanel
{
    public void OnActiveDefeatResult(UNetworkUserData user, PvpResultRes? result) => Open(user, result);

    /// <summary>The player may have asked that a defeat ends them.</summary>
    protected override void GoOnWithAutoPlay()
    {
        // With the check on, no countdown starts and the button to the lobby stays visible. Auto
        // play is then switched off directly, since StopAutoPlay does nothing without a pending
        // return.
        if (!Player.playerSceneData.isPvPDefeatCheck)
        {
            base.GoOnWithAutoPlay();
            return;
        }
        UISystemDialog.ShowPopupDialog_One(
            TextKey.AutoPlay_PVP_Defeat_Title,
            TextKey.AutoPlay_PVP_Defeat_Message,
            TextKey.Confirm
        );
        Player.playerSceneData.SetDisableAutoPlay();
    }
}

/// <summary>Shows the seconds until repeated matches go on, and lets the player end them. The panel leads back.</summary>
public sealed class UIPVP_AutoPlayCount : Component
{
    public int startCountNum = 3;
    public Button playCancelBtn;
    public Label countLabel;

    Action? onCancelled;

    public void OnPostAwake()
    {
        Object.SetActive(false);
        countLabel.Text = $"{startCountNum}";
    }

    public void OnActiveAutoPlayCount(float seconds, Action? cancelled)
    {
        // Rounds up to whole steps, so 2.5 seconds count from 3. The panel's task keeps the exact
        // delay and may leave before the count is through.
        startCountNum = (int)MathF.Ceiling(seconds);
        onCancelled = cancelled;
        Object.SetActive(true);
        playCancelBtn.Clicked.Set(OnAutoPlayCancel);
        RestartTask(nameof(Cor_AutoPlayCount));
    }

    /// <summary>
    /// A start of 3 shows 3, 2 and 1 for a second each and then hides. Running out does not call
    /// onCancelled, as that is no cancel.
    /// </summary>
    IEnumerator Cor_AutoPlayCount()
    {
        for (var count = startCountNum; count >= 1; count--)
        {
            countLabel.Text = $"{count}";
            yield return Wait.Seconds(1);
        }
        Object.SetActive(false);
    }

    public void OnAutoPlayCancel()
    {
        // Done here as well as in the callback, so that a cancel ends auto play even when no
        // callback was given.
        Player.playerSceneData.SetDisableAutoPlay();
        Object.SetActive(false);
        onCancelled?.Invoke();
    }
}
