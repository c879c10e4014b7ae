/*
 * Shows, moves and hides one flat circle on the ground. OnActiveDraggableDecal comes first, since
 * it switches the object on and reads the size and colour that UpdateDecal then applies at each
 * new position.
 */
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A circle on the ground for the place where a tag hero is to strike.</summary>
public sealed class ADraggableDecal_TagSkill : Component
{
    const float Height = 0.08f;

    AimPiece? round;
    Color applyMatColor = Color.White;
    float diameter = 2;

    public Vector3 tracePosition { get; private set; }

    public override void OnCreated() =>
        round = new AimPiece(Object, "RoundMesh", UGameplayInfo.instance?.gameplayRes.tagSkillDecal_Mat, applyMatColor);

    public void OnActiveDraggableDecal(Vector3 position)
    {
        Object.SetActive(true);
        if (UGameplayInfo.instance?.gameplayRes is { } res)
        {
            diameter = 2 * res.tagSkillDecal_Scale;
            applyMatColor = res.tagSkillDecal_Color;
        }
        UpdateDecal(position);
    }

    public void UpdateDecal(Vector3 position)
    {
        // The stored point is the raised one, so a reader of tracePosition gets a height 0.08
        // above what was passed in.
        tracePosition = position + new Vector3(0, Height, 0);
        round?.PlaceRound(tracePosition, diameter);
        round?.Tint(applyMatColor);
    }

    public void OnFinishDraggableDecal() => Object.SetActive(false);
}
