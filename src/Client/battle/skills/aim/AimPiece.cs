using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A square on the ground with a material of its own: one circle, arrow or line of an aim.</summary>
public sealed class AimPiece
{
    const string PictureName = "_MainTex";

    static readonly string[] colorNames = ["_Color", "_TintColor", "_EmisColor"];

    readonly Transform transform;
    readonly Material? material;
    readonly string? colorName;

    public AimPiece(SceneObject aim, string name, Material? look, Color color)
    {
        var plane = UGameplayInfo.instance?.gameplayRes.draggable_PlaneMeshPrefab;
        var piece = plane == null ? new SceneObject(name, aim) : World.Copy(plane, aim);
        piece.Name = name;
        transform = piece.Transform;
        material = look?.Clone();
        colorName = material == null ? null : Array.Find(colorNames, material.Has);
        piece.Below<Renderer>()?.Material = material;
        Tint(color);
    }

    public bool IsShown
    {
        get => transform.Object.ActiveSelf;
        set => transform.Object.SetActive(value);
    }

    public void Tint(Color color)
    {
        if (colorName != null)
            material?.SetColor(colorName, color);
    }

    public void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        transform.Position = position;
        transform.Rotation = rotation;
        transform.LocalScale = scale;
    }

    public void PlaceRound(Vector3 middle, float diameter) => Place(middle, Quaternion.Identity, new Vector3(diameter));

    /// <summary>Lets the pattern of a line run along it. The pattern keeps its shape however long the line is.</summary>
    public void Scroll(float speed)
    {
        if (material == null)
            return;
        var size = transform.LocalScale;
        material.SetTiling(PictureName, new Vector2(1, size.X > 0 ? size.Z / size.X : 1));
        UGameStatices.TextureAnim_Y(material, speed);
    }
}
