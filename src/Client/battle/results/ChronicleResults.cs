/*
 * Shows one of two panels after a chronicle battle, for a clear or a fail. Each panel names its
 * own root object, which PreStart hides and the panel's play method shows, so PreStart has to run
 * first or it would hide a result already on screen.
 */
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What follows a battle of the chronicle: a title and the way back.</summary>
public abstract class ChronicleResultPanel : Component
{
    public Button? gotoLobby;

    protected abstract SceneObject? Root { get; }

    public override void OnCreated() => UGameStatices.ZeroTransform(Transform);

    public void PreStart()
    {
        // The battle is looked up at the click, which does nothing if there is none by then.
        gotoLobby?.Clicked.Set(() => UGameplayInfo.instance?.OnGotoLobbyMenu());
        Root?.SetActive(false);
    }
}

public sealed class UIInGameChronicleStageClear : ChronicleResultPanel
{
    public SceneObject? rootClearUI;

    protected override SceneObject? Root => rootClearUI;

    public void OnPlayChronicleStageClearUI() => Root?.SetActive(true);
}

public sealed class UIInGameChronicleStageFail : ChronicleResultPanel
{
    public SceneObject? rootFailUI;

    protected override SceneObject? Root => rootFailUI;

    public void OnPlayChronicleStageFail() => Root?.SetActive(true);
}
