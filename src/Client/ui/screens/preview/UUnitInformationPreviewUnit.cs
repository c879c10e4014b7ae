using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>
/// The spot on which a screen shows a hero or a boss in 3D. The figure is loaded behind the wait indicator and stays hidden until
/// the screen lets it play an action. The template heroes/live brings spot and camera.
/// </summary>
public sealed class UUnitInformationPreviewUnit : Component
{
    public const string Idle = "Idle",
        Emotion = "Emotion";

    const float BlendTime = 0.1f;

    /// <summary>A floor under the figure, shown and turned with it.</summary>
    public SceneObject? PreviewBottomObject;

    /// <summary>With a camera of its own the figure stands as the spot is turned; otherwise it faces the main camera.</summary>
    public Camera? previewCamera;

    ALobbyPawn? previewUnit;
    bool isDelayUI;

    public bool IsLoading => isDelayUI;
    public ALobbyPawn? PreviewUnit => previewUnit.Alive();
    public Transform? PreviewBottomTransform => PreviewBottomObject.Alive()?.Transform;

    /// <summary>Replaces the figure, and a load that is under way.</summary>
    /// <param name="inFinish">Runs when the figure is there; it usually plays an action.</param>
    public void LoadLobbyUnitActor(int inUnitTableID, int inUnitVisualTableID, Action? inFinish)
    {
        DisableUnit();
        if (inUnitTableID != 0 && inUnitVisualTableID != 0 && Object.ActiveInHierarchy)
            loading = StartTask(LoadLobbyUnit3DModel(inUnitTableID, inUnitVisualTableID, inFinish));
    }

    TaskHandle? loading;

    IEnumerator LoadLobbyUnit3DModel(int unit, int visual, Action? onFinished)
    {
        SetWaiting(true);
        try
        {
            yield return UResourceDelegator.Instance.PreLoad_ResourcesForLobbyUnit(visual, unit);
            previewUnit = UGameUnitPackage.PlaceLobbyUnit(unit, visual, Object, (int)ETeamSlotType.TeamSlot_INVALID);
            if (previewUnit?.MyAnimComp is { isNeedPreloadAsset: true, IsInitialize: false } actions)
                yield return actions.Cor_Init();
        }
        finally
        {
            SetWaiting(false);
        }
        if (PreviewUnit is not { } figure)
            yield break;
        figure.Object.Name += "(Unit Information Preview)";
        PreviewBottomObject.Alive()?.SetActive(true);
        if (!previewCamera.Lives() && Camera.Main is { } eye)
            figure.ActorDirection = UGameStatices.GetDirection2D(figure.ActorPosition, eye.Transform.Position);
        figure.PauseAnim();
        onFinished?.Invoke();
    }

    /// <summary>Shows the figure. One that lacks the action, as bosses lack most, stands idle.</summary>
    public void PlayeAnimation(string inAnimationName)
    {
        if (PreviewUnit is not { } figure)
            return;
        figure.Object.SetActive(true);
        figure.PlayAnim(figure.IsExistAnim(inAnimationName) ? inAnimationName : Idle, BlendTime);
        figure.ResumePauseAnim();
        PreviewBottomObject.Alive()?.SetActive(true);
    }

    /// <summary>Lets the figure strike its pose, unless it is at it.</summary>
    public void Greet()
    {
        if (PreviewUnit is { } figure && !(figure.Object.ActiveInHierarchy && figure.IsPlayingAnim(Emotion)))
            PlayeAnimation(Emotion);
    }

    /// <summary>Turns figure and floor by a drag, one degree for each unit.</summary>
    public void Turn(float dragX)
    {
        if (PreviewUnit is not { } figure)
            return;
        figure.Transform.LocalRotation *= Angles.Turn(0, -dragX, 0);
        PreviewBottomTransform?.LocalRotation *= Angles.Turn(0, 0, -dragX);
    }

    public void DisableUnit()
    {
        loading?.Stop();
        loading = null;
        PreviewUnit?.Object.SetActive(false);
        World.Destroy(PreviewUnit?.Object);
        previewUnit = null;
        PreviewBottomObject.Alive()?.SetActive(false);
        SetWaiting(false);
    }

    /// <summary>Holds one count of the wait indicator at most.</summary>
    void SetWaiting(bool on)
    {
        if (isDelayUI == on)
            return;
        isDelayUI = on;
        if (on)
            UISystemDialog.ShowPushDelayUI();
        else
            UISystemDialog.ShowPopDelayUI();
    }

    public override void OnDestroyed() => DisableUnit();
}
