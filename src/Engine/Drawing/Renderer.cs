using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Something solid that cameras draw while it is enabled, with one material or several.</summary>
public abstract class Renderer : Component, IDrawable
{
    [Authored]
    Material[] materials = [];
    bool isOwn;

    /// <summary>Materials that other objects may use too; a change of one shows on all of them.</summary>
    public Material[] SharedMaterials
    {
        get => materials;
        set
        {
            materials = value ?? [];
            isOwn = false;
        }
    }

    /// <summary>This object's own copies, made when they are first asked for.</summary>
    public Material[] Materials
    {
        get
        {
            if (!isOwn)
                materials = Array.ConvertAll(materials, material => material.Clone());
            isOwn = true;
            return materials;
        }
        set
        {
            materials = value ?? [];
            isOwn = true;
        }
    }

    public Material? Material
    {
        get => materials.Length > 0 ? Materials[0] : null;
        set => Materials = value == null ? [] : [value];
    }

    /// <summary>Overrules the queue of its materials when not 0.</summary>
    public int Queue { get; set; }

    /// <summary>The panel among whose widgets it lay when it was last drawn, if any.</summary>
    protected Panel? Page { get; private set; }

    /// <summary>For see-through things, which among widgets lie above those of their panel.</summary>
    protected int QueueAmongWidgets =>
        Queue != 0 ? Queue
        : Page != null ? Page.QueueAbove(Object)
        : 0;

    /// <summary>What has been faded must come after everything that shines through it.</summary>
    protected int QueueOf(Material material) =>
        Queue != 0 ? Queue
        : material.Queue < 2500 && material.Color.A < 1 ? 2900
        : 0;

    public void Draw(Camera camera, DrawList list)
    {
        if (materials.Length == 0 || !camera.Sees(Object.Layer))
            return;
        Page = Panels.Around(Object);
        if (Page != null && !Panels.IsShownBy(camera, Object))
            return;
        var (middle, radius) = Bounds;
        if (camera.CanSee(middle, radius))
            Draw(list, camera, camera.DistanceTo(middle));
    }

    /// <summary>A sphere around all that it draws, in the world.</summary>
    public abstract (Vector3 Middle, float Radius) Bounds { get; }

    protected abstract void Draw(DrawList list, Camera camera, float distance);

    /// <summary>Part i of what it draws gets material i; parts without one of their own get the last.</summary>
    protected Material MaterialOf(int part) => materials[Math.Min(part, materials.Length - 1)];
}

/// <summary>Draws meshes that don't change their shape.</summary>
public class MeshRenderer : Renderer
{
    public Mesh[] Meshes = [];

    public override (Vector3 Middle, float Radius) Bounds
    {
        get
        {
            if (Meshes.Length == 0)
                return (Transform.Position, 0);
            Vector3 min = Meshes[0].Min,
                max = Meshes[0].Max;
            for (var i = 1; i < Meshes.Length; i++)
                (min, max) = (Vector3.Min(min, Meshes[i].Min), Vector3.Max(max, Meshes[i].Max));
            var scale = Vector3.Abs(Transform.WorldScale);
            return (
                Transform.ToWorld((min + max) / 2),
                (max - min).Length() / 2 * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z))
            );
        }
    }

    protected override void Draw(DrawList list, Camera camera, float distance)
    {
        for (var i = 0; i < Meshes.Length; i++)
        {
            var material = MaterialOf(i);
            list.Add(
                new DrawItem
                {
                    Mesh = Meshes[i],
                    Material = material,
                    Matrix = Transform.Matrix,
                    Queue = QueueOf(material),
                    Distance = distance,
                }
            );
        }
    }
}
