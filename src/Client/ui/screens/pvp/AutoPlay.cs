/*
 * Runs matches in a row, steered by the shared flag Progress.isAutoPlay. The first popup takes the
 * player's choice about defeats, raises the flag and starts a match through the team page. The
 * second opens between matches, has the next rival selected, waits for the team data, counts down
 * and starts again. Whoever lowers the flag ends the series, and the countdown checks it at each
 * step.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;

namespace Kestrin.Client.Pvp;

/// <summary>Starts matches that follow each other by themselves.</summary>
public sealed class PVPAutoPlayPopupCtrl : UIPopupCtrl
{
    /// <summary>For the normal league, and for a special one.</summary>
    public SceneObject[] staminaIcon;
    public Label staminaCountLabel;
    public Toggle pvpDefeatToggle;

    public void OpenWindow()
    {
        if (IsActivePopup())
            return;
        Open();
        MakeInformation();
        UpdateStaminaIcon();
    }

    void MakeInformation()
    {
        // The saved setting is the source; Progress gets a copy for the running series, and the
        // toggle later writes to both.
        Progress.isPvPDefeatCheck = Settings.isAutoPlayPVPDefeatCheck;
        pvpDefeatToggle.Value = Progress.isPvPDefeatCheck;
        pvpDefeatToggle.Changed.Set(OnTogglePVPDefeat);
        staminaCountLabel.Text = $"{UIPVPTeamSetting.logStaminaCount}";
    }

    void UpdateStaminaIcon() => ShowOnly(staminaIcon, IsSpecial ? 1 : 0);

    public void OnTogglePVPDefeat()
    {
        Progress.isPvPDefeatCheck = pvpDefeatToggle.Value;
        Settings.isAutoPlayPVPDefeatCheck = pvpDefeatToggle.Value;
        UClientGameDataUtil.SaveClientData();
    }

    public void OnStartAutoPlay()
    {
        CloseWindow();
        // Raised before the start, so that the code behind the button already finds automatic play
        // on.
        Progress.isAutoPlay = true;
        PvpLobby.pvpTeamSetting.OnPVPStartBtn();
    }
}

/// <summary>Between two automatic matches: picks the next rival, counts down and presses start. Closing it ends automatic play.</summary>
public sealed class PVPAutoPlayCountCtrl : UIPopupCtrl
{
    const double SearchSeconds = 1.5;
    const int FirstCount = 3;

    public SceneObject descriptionObj,
        titleObj;
    public Label countLabel;

    TaskHandle? cycle;

    public void OpenWindow()
    {
        if (IsActivePopup())
            return;
        Open();
        descriptionObj.SetActive(true);
        titleObj.SetActive(false);
        countLabel.Text = "";
        cycle = StartTask(Cor_AutoPlay());
    }

    IEnumerator Cor_AutoPlay()
    {
        yield return Wait.Seconds(SearchSeconds);
        if (Progress.isAutoPlay && !PvpLobby.pvpRank.topRank.versusCtrl.SetAutoSelectVersusSlot())
        {
            UISystemDialog.ShowSlideMessage(TextKey.VersusNoRivalsLeft);
            Progress.SetDisableAutoPlay();
        }
        descriptionObj.SetActive(false);
        titleObj.SetActive(true);
        // The second condition lets the wait end when no rival was found or automatic play was
        // stopped, as the data may then never come.
        yield return Wait.Until(() => PvpLobby.IsReceivedMyTeamTacticsData || !Progress.isAutoPlay);
        // Shows 3, 2 and 1 for a second each, and is skipped once the flag is down.
        for (var count = FirstCount; count > 0 && Progress.isAutoPlay; count--)
        {
            countLabel.Text = $"{count}";
            yield return Wait.Seconds(1);
        }
        // The base method, because the override below would end automatic play and stop this very
        // task before it starts the match.
        base.CloseWindow();
        if (Progress.isAutoPlay)
            PvpLobby.pvpTeamSetting.OnPVPStartBtn();
    }

    public override void CloseWindow()
    {
        // Only closing an open popup counts as the player's stop; on a closed one the flag stays
        // untouched.
        if (IsActivePopup())
            Progress.SetDisableAutoPlay();
        cycle?.Stop();
        base.CloseWindow();
    }
}
