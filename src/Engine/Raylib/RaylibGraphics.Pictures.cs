using System.Numerics;

namespace Kestrin.Engine;

/// <summary>Which pictures the device holds, and in which size.</summary>
public sealed partial class RaylibGraphics
{
    /// <summary>Bytes of pictures that nothing shows at the moment. The screens that were left last come back at once.</summary>
    const long MostUnused = 32 << 20;

    /// <summary>Frames.</summary>
    const int LookEvery = 120,
        UnusedAfter = 300;

    readonly List<DeviceTexture> textures = [];

    /// <summary>Drawn so far.</summary>
    internal long Frames { get; private set; }

    /// <summary>
    /// Takes over what a camera is going to draw. Done for all cameras before the first one draws: a device that draws on the
    /// processor would have to finish all of that first.
    /// </summary>
    public void Ready(Camera camera, DrawList list)
    {
        var size = camera.Target.Alive() is { } target
            ? new Vector2(target.Width, target.Height)
            : new Vector2(Area.Width, Area.Height);
        size *= new Vector2(camera.Viewport.Z, camera.Viewport.W);
        var toClip = camera.View * camera.Projection;
        foreach (ref readonly var item in list.Items)
        {
            if (item.Material.MainPicture is not { } picture || !ShowsPicture(LookOf(item).Program))
                continue;
            if (picture.IsHalved && DensityOf(picture, item.Mesh, item.Matrix * toClip, size) < Picture.LeastDoubleDensity)
                picture.IsHalved = false;
            DeviceTexture.Of(picture, this);
        }
    }

    /// <summary>The least number of the picture's pixels that fall on one of the window's, at any edge of the mesh's rectangles.</summary>
    static float DensityOf(Picture picture, Mesh mesh, in Matrix4x4 toClip, Vector2 screen)
    {
        if (mesh.Uvs is not { } uvs)
            return 0;
        var least = float.MaxValue;
        var size = new Vector2(picture.Width, picture.Height);
        for (var i = 0; i + 3 < mesh.VertexCount; i += 4)
        for (var edge = i; edge < i + 2; edge++)
        {
            var shown = Vector2.Distance(
                OnScreen(mesh.Positions[edge], toClip, screen),
                OnScreen(mesh.Positions[edge + 1], toClip, screen)
            );
            if (shown > 1)
                least = MathF.Min(least, Vector2.Distance(uvs[edge] * size, uvs[edge + 1] * size) / shown);
        }
        return least;
    }

    static Vector2 OnScreen(Vector3 point, in Matrix4x4 toClip, Vector2 screen)
    {
        var at = Vector4.Transform(new Vector4(point, 1), toClip);
        return new Vector2(at.X, at.Y) / at.W * screen / 2;
    }

    internal void Note(DeviceTexture texture)
    {
        if (!textures.Contains(texture))
            textures.Add(texture);
    }

    public void SpareMemory() => LetUnusedGo(after: 0);

    /// <param name="after">Frames for which nothing has shown a picture.</param>
    void LetUnusedGo(int after)
    {
        textures.RemoveAll(texture => texture.Size == 0);
        var unused = textures.FindAll(texture => texture.Drawn < Frames - after);
        unused.Sort((a, b) => b.Drawn.CompareTo(a.Drawn));
        var bytes = 0L;
        foreach (var texture in unused)
            if ((bytes += texture.Size) > MostUnused)
                texture.LetGo();
    }
}
