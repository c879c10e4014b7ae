/*
 * Sets the camera's zoom and fades scenery that stands between the camera and the leader. The zoom
 * begins with BeginsZoomedOut in Complete_PostAwake and later follows the HUD's toggle, both by
 * way of Zoom. OnStartBattleScane starts ProcessHideLevelObject as a task, which frame by frame
 * collects the scenery in sight and lets HideOnly fade or restore what has changed.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What the player sees of the field: the camera's zoom, and scenery that would hide the leader.</summary>
public partial class UGameplayInfo
{
    const float ZoomSeconds = 0.2f;

    static readonly int sceneryMask = Layers.Mask(UGameStatices.CONST_LAYER_BG_OBJECT);

    /// <summary>
    /// A kind that sets its own zoom begins zoomed out whatever was saved, and OnCameraZoom leaves
    /// the saved setting alone for it.
    /// </summary>
    public bool BeginsZoomedOut => Kind.SetsOwnZoom || UClientGameDataUtil.clientData.binGameplay_CameraZoomOut;

    public virtual void OnCameraZoom()
    {
        if (gameplayHUD?.UIZoomButton is not { } toggle)
            return;
        Zoom(toggle.Value, immediately: false);
        if (!Kind.SetsOwnZoom)
        {
            UClientGameDataUtil.clientData.binGameplay_CameraZoomOut = toggle.Value;
            KeepChoice(isForced: false);
        }
        gameplayHUD.UIZoomButtonBackground?.Object.SetActive(!toggle.Value);
    }

    protected void Zoom(bool isOut, bool immediately)
    {
        if (StageSceneTable == null)
            return;
        StageSceneTable.GetCameraZoomData(
            isOut,
            out var offset,
            out var rotate,
            out var height,
            out var side,
            out var targetHeight,
            out var distance
        );
        localCamera?.SetChangeOffset(offset, rotate, height, side, targetHeight, distance, immediately, ZoomSeconds);
    }

    IEnumerator ProcessHideLevelObject()
    {
        if (GetLocalLeaderRemote() == null)
            yield break;
        // The lists are made once and used again in each frame; hidden must last, since it alone
        // tells what has to be restored.
        List<Hit> hits = [];
        List<ATransparentLevelObject> inSight = [],
            hidden = [];
        while (true)
        {
            // Asked anew: the festival changes the party within a scene.
            if (GetLocalLeaderRemote().Alive() is { } leader && localCamera.Lives())
            {
                FindSceneryInSight(localCamera.Transform.Position, leader.ActorCenterPosition, hits, inSight);
                HideOnly(inSight, hidden);
            }
            yield return null;
        }
    }

    static void FindSceneryInSight(Vector3 eye, Vector3 target, List<Hit> hits, List<ATransparentLevelObject> found)
    {
        found.Clear();
        var ray = new Ray(eye, UGameStatices.GetDirection(eye, target));
        // The ray ends at the leader, so scenery behind it is not found.
        foreach (var hit in Physics.RayAll(ray, Vector3.Distance(eye, target), sceneryMask, hits))
            if (hit.Collider?.Get<ATransparentLevelObject>() is { } scenery)
                found.Add(scenery);
    }

    static void HideOnly(List<ATransparentLevelObject> inSight, List<ATransparentLevelObject> hidden)
    {
        foreach (var scenery in inSight)
        {
            if (hidden.Contains(scenery))
                continue;
            scenery.SetAlpha();
            hidden.Add(scenery);
        }
        // Backwards, so that RemoveAt shifts only entries already checked. With A and B hidden and
        // B and C in sight, C was faded and added above, B stays, and A is restored and dropped.
        for (var i = hidden.Count - 1; i >= 0; i--)
        {
            if (inSight.Contains(hidden[i]))
                continue;
            hidden[i].Alive()?.RollbackAlpha();
            hidden.RemoveAt(i);
        }
    }
}
