using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>Shows a hero's 3D figure in a window. A drag turns the hero around.</summary>
public sealed class UIChattingPreviewUnit : UIBaseCtrl
{
    /// <summary>Where the hero stands, before a camera of its own.</summary>
    public SceneObject previewPosition;
    public Camera previewCamera;
    public UIDraggableUnits? dragUnit;

    ALobbyPawn? pawn;

    public ALobbyPawn? PreviewUnit => pawn.Alive();

    public override void OnCreated() => dragUnit?.onDraggable = OnDragUnitModeling;

    public override void OnEnabled() => previewCamera.Object.SetActive(true);

    public override void OnDisabled()
    {
        previewCamera.Object.SetActive(false);
        PreviewUnit?.Object.SetActive(false);
    }

    public override void OnDestroyed() => DeleteUnitModel();

    /// <param name="inUnitVisualTableID">Differs from the unit in a costume.</param>
    /// <param name="inFinish">Runs when the figure is there, paused, and plays an action. Without it the figure stands idle.</param>
    public void SetUnitTebleID(int inUnitTableID, int inUnitVisualTableID, Action? inFinish = null)
    {
        if (inUnitTableID != 0)
            RestartTask(nameof(PreLoadUnit), inUnitTableID, inUnitVisualTableID, inFinish ?? OnUnitSettingEnd);
    }

    IEnumerator PreLoadUnit(int unit, int visual, Action finished)
    {
        DeleteUnitModel();
        UISystemDialog.ShowDelayUI(true);
        try
        {
            yield return UResourceDelegator.Instance.PreLoad_ResourcesForLobbyUnit(visual, unit);
        }
        finally
        {
            UISystemDialog.ShowDelayUI(false);
        }
        pawn = UGameUnitPackage.PlaceLobbyUnit(unit, visual, previewPosition, (int)ETeamSlotType.TeamSlot_INVALID);
        PreviewUnit?.Object.SetActive(true);
        PreviewUnit?.PauseAnim();
        finished();
    }

    void OnUnitSettingEnd() => PlayeAnimation(UUnitInformationPreviewUnit.Idle);

    public void PlayeAnimation(string inAnimationName)
    {
        if (PreviewUnit is not { } figure || !figure.IsExistAnim(inAnimationName))
            return;
        figure.PlayAnim(inAnimationName, 0.1f);
        figure.ResumePauseAnim();
    }

    public void DeleteUnitModel()
    {
        PreviewUnit?.Object.SetActive(false);
        World.Destroy(PreviewUnit?.Object);
        pawn = null;
    }

    /// <summary>One degree for each unit that the pointer moves.</summary>
    public void OnDragUnitModeling(Vector2 delta)
    {
        if (PreviewUnit is { } shown)
            shown.Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, delta.X * -MathF.PI / 180);
    }
}
