using System.Collections;
using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Preview;

/// <summary>Shows a hero's 3D figure in a window. It stands on the touch area: a drag turns the hero around.</summary>
public sealed class UIChattingPreviewUnit : UIBaseCtrl, IDrag
{
    const string ANIM_IDLE = "Idle";

    /// <summary>Where the hero stands, before a camera of its own.</summary>
    public SceneObject previewPosition;
    public Camera previewCamera;

    ALobbyPawn? pawn;

    public ALobbyPawn? PreviewUnit => pawn.Alive();

    public override void OnEnabled() => previewCamera.Object.SetActive(true);

    public override void OnDisabled()
    {
        previewCamera.Object.SetActive(false);
        DeleteUnitModel();
    }

    /// <param name="inUnitVisualTableID">Differs from the unit in a costume.</param>
    public void SetUnitTebleID(int inUnitTableID, int inUnitVisualTableID)
    {
        if (inUnitTableID != 0)
            RestartTask(nameof(PreLoadUnit), inUnitTableID, inUnitVisualTableID);
    }

    IEnumerator PreLoadUnit(int unit, int visual)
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
        PlayeAnimation(ANIM_IDLE);
    }

    public void PlayeAnimation(string inAnimationName) => PreviewUnit?.PlayAnim(inAnimationName, 0.1f);

    public void DeleteUnitModel()
    {
        World.Destroy(PreviewUnit?.Object);
        pawn = null;
    }

    /// <summary>One degree for each unit that the pointer moves.</summary>
    public void OnDrag(Vector2 delta)
    {
        if (PreviewUnit is { } shown)
            shown.Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, delta.X * -MathF.PI / 180);
    }
}
