using System.Collections;
using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Orbs.Popup;

/// <summary>Says over the build-up popup how an attempt went, and goes by itself.</summary>
public abstract class UpgradeBanner : UIBaseCtrl
{
    public SceneObject rootObj;
    public ClipPlayer notiAnimation;

    protected void Show(string clip)
    {
        rootObj.SetActive(true);
        notiAnimation.Replay(clip);
        RestartTask(nameof(CloseWindow));
    }

    protected IEnumerator CloseWindow()
    {
        while (notiAnimation.IsPlaying())
            yield return null;
        rootObj.SetActive(false);
        rootObj.Get<ActiveHierarchyInObjectListener>()?.ForcedShow();
    }

    /// <summary>In a series the next result comes before the last banner has gone.</summary>
    public void HideBanner() => rootObj.SetActive(false);

    public override void OnDisabled() => HideBanner();
}

public sealed class UpgradeSucessCtrl : UpgradeBanner
{
    public void OpenWindow() => Show("UI_Animation_Common_UpgradeResult (Success)");
}

public sealed class UpgradeFailCtrl : UpgradeBanner
{
    public Label descLebel;

    /// <param name="inCompensationRatio">What the miss adds to the chance, in hundredths of a percent.</param>
    public void OpenWindow(int inCompensationRatio)
    {
        Show("UI_Animation_Common_UpgradeResult");
        descLebel.Text = string.Format(
            Tables.GetGameStringTableText(TextKey.NotThisTimeButTheChance),
            $"{inCompensationRatio / 100m:N1}"
        );
    }
}
