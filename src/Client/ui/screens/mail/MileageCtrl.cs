/*
 * Runs the mileage gauge from the amount before a potion to the amount in the wallet. The caller
 * must store the old amount in CurrentMileage before receiving the potion; OpenWindow reads it and
 * starts PlayGuageAnim, which draws each step through Show.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.MailBox;

/// <summary>Shows how a potion fills the mileage gauge, which leads to a free hero.</summary>
public sealed class MileageCtrl : UIPopupCtrl
{
    /// <summary>Points a second.</summary>
    const float Speed = 16;

    public ProgressBar gauge;
    public SceneObject gaugeParticleObj;
    public ClipPlayer fullChargeAnim;
    public Sprite mileageSprite;
    public Label countLabel;
    public Button confirmBtn;

    float before,
        after,
        most;

    public void OpenWindow(int item)
    {
        Open();
        most = Tables.GetDefineTableValue(DEFINE_VALUE.MILEAGE_MAX_COUNT);
        // Capped, so the gauge ends at full even if the wallet holds more.
        after = Math.Min(most, Player.playerWallet.GetUserReource(EWalletType.Mileage));
        before = GetLobbyMenuData().CurrentMileage;
        // Must follow the line above, or the start would equal the end and nothing would move.
        GetLobbyMenuData().CurrentMileage = (int)after;
        Tables.GetItemTable(item)?.SetItemIcon(mileageSprite);
        RestartTask(nameof(PlayGuageAnim));
    }

    IEnumerator PlayGuageAnim()
    {
        var shown = before;
        Show(shown);
        yield return Wait.Seconds(1.15);
        gaugeParticleObj.SetActive(true);
        while (shown < after)
        {
            // Clock.Delta makes the pace independent of the frame rate: 40 to 72 takes 2 seconds.
            // Min keeps the last step from overshooting.
            shown = Math.Min(after, shown + (float)Clock.Delta * Speed);
            Show(shown);
            yield return null;
        }
        gaugeParticleObj.SetActive(false);
        if (after >= most)
            fullChargeAnim.Play();
    }

    void Show(float points)
    {
        gauge.Value = points / most;
        Write(countLabel, $"{(int)points:N0} / {most:N0}");
    }

    public override void CloseWindow()
    {
        StopTask(nameof(PlayGuageAnim));
        // A stopped task no longer reaches its own line that hides the particles.
        gaugeParticleObj.SetActive(false);
        base.CloseWindow();
    }
}
