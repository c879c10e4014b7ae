using Kestrin.Client.Preview;
using Kestrin.Engine;

namespace Kestrin.Client.Growth;

/// <summary>
/// The popup that celebrates a step of growth, on the template "growth/result": the hero in the light, and a button to leave. Each
/// kind of growth derives from it and adds what it has to show.
/// </summary>
public abstract class GrowthResultCtrl : UIPopupCtrl
{
    const string Cheer = "Emotion";

    public UIChattingPreviewUnit figure;
    public Button closeBtn;

    Action? closed;

    /// <param name="then">Runs once, when the player closes the popup.</param>
    protected void Open(UNetworkUnitData hero, Action then, bool cheersAtOnce = false)
    {
        closed = then;
        Open();
        figure.SetUnitTebleID(
            hero.unitTableID,
            UGameStatices.GetUnitVisualTableID(hero),
            () => OnLoadedUnitActorCurrent(cheersAtOnce)
        );
    }

    /// <summary>The figure stands in the light, where a shadow would have no floor.</summary>
    void OnLoadedUnitActorCurrent(bool cheers)
    {
        figure.PlayeAnimation(cheers ? Cheer : UUnitInformationPreviewUnit.Idle);
        figure.PreviewUnit?.DisableShadow();
    }

    protected void PlayCheer() => figure.PlayeAnimation(Cheer);

    /// <summary>Ends the presentation. The answer has held back the notices of achievements until now.</summary>
    public override void CloseWindow()
    {
        StopAllTasks();
        base.CloseWindow();
        var then = closed;
        closed = null;
        if (then == null)
            return;
        Player.achieveManager.isDisableNotice = false;
        then();
    }

    public override void OnDisabled()
    {
        // The player is gone before the screens when a session ends.
        if (closed != null && Player.Lives())
            Player.achieveManager.isDisableNotice = false;
        closed = null;
        base.OnDisabled();
    }
}
