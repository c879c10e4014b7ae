using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>
/// Two pictures from straight above that the ground reads: what stands still, drawn once for a place, and the shadows of
/// figures, drawn anew in every frame around what the camera looks at.
/// </summary>
sealed class GroundShadows(RaylibGraphics device, ShaderProgram shadow)
{
    /// <summary>The picture of the figures' shadows. In a smaller one thin poles break up, which a coarse place hides.</summary>
    const int UsualSize = 1024,
        CoarseSize = 512;

    /// <summary>The picture of what stands still: at most so many pixels for a metre, and on a side.</summary>
    const int StillDetail = 24,
        StillSize = 2048;

    /// <summary>Metres that the figures' shadows cover; fewer, and so finer, when all figures are seen from near.</summary>
    const float FarReach = 30,
        NearReach = 18;

    const string PoolFragment = """
        in vec2 uv; out vec4 result;
        void main() {
            float r = length(uv);
            result = vec4(0.0, 0.55 * smoothstep(1.0, 0.93, r) + 0.45 * smoothstep(0.62, 0.56, r), 0.0, 1.0);
        }
        """;

    DeviceTexture? moving;
    int size;
    readonly ShaderProgram pool = new(ShaderSources.PlainVertex, PoolFragment);
    readonly Mesh square = new()
    {
        Positions = [new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)],
        Uvs = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)],
        Indices = [0, 1, 2, 0, 2, 3],
        VertexCount = 4,
        IndexCount = 6,
    };

    public Vector4 Area { get; private set; } = Vector4.One;
    public Vector4 MovingArea { get; private set; } = Vector4.One;
    public uint Still { get; private set; }
    public uint Moving => moving?.Id ?? 0;

    public void Prepare(GroundMap map, Camera camera, SkinnedBatch figures, ReadOnlySpan<DrawItem> items, int[] numbers)
    {
        if (map.OnDevice is not DeviceTexture still)
            map.OnDevice = still = DrawStill(map);
        Still = still.Id;
        Area = map.Area;

        var wanted = CoarsePlace.Detail < 1 ? CoarseSize : UsualSize;
        if (moving == null || size != wanted)
        {
            moving?.Dispose();
            moving = DeviceTexture.Target(wanted, wanted, device);
            size = wanted;
        }
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        var distance = forward.Y < -0.1f ? Math.Min(-eye.Y / forward.Y, 25) : 12;
        var middle = eye + forward * distance;
        // Moves in whole texels, or edges would shimmer.
        var reach = figures.AreAllNear ? NearReach : FarReach;
        var texel = reach / size;
        MovingArea = new Vector4(
            MathF.Round((middle.X - reach / 2) / texel) * texel,
            MathF.Round((middle.Z - reach / 2) / texel) * texel,
            reach,
            reach
        );
        Rlgl.EnableFramebuffer(moving.Frame);
        Rlgl.Viewport(0, 0, size, size);
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        // The border stays empty: what lies outside the picture reads it.
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(1, 1, size - 2, size - 2);
        // A pole thinner than a texel would leave a row of dashes.
        Begin(MovingArea, swell: texel);
        shadow.Set("toWorld", Matrix4x4.Identity);
        for (var i = 0; i < items.Length; i++)
        {
            if (numbers[i] < 0 || items[i].Material.Color.A <= 0.5f)
                continue;
            figures.DrawCoarse(numbers[i]);
            // From near the gaps between the few triangles would show.
            if (figures.AreAllNear)
                figures.DrawFront(numbers[i]);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableFramebuffer();
    }

    void Begin(Vector4 area, float swell)
    {
        shadow.Use();
        shadow.Set("swell", swell);
        shadow.Set("light", Atmosphere.ToSun);
        shadow.Set("mapArea", area);
    }

    DeviceTexture DrawStill(GroundMap map)
    {
        var detail = Math.Min(StillDetail, StillSize / Math.Max(map.Area.Z, map.Area.W));
        int width = (int)MathF.Ceiling(map.Area.Z * detail),
            height = (int)MathF.Ceiling(map.Area.W * detail);
        var texture = DeviceTexture.Target(width, height, device);
        Rlgl.EnableFramebuffer(texture.Frame);
        Rlgl.Viewport(0, 0, width, height);
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
        Begin(map.Area, swell: 0);
        foreach (var (mesh, placement) in map.Casters)
        {
            shadow.Set("toWorld", placement);
            DeviceMesh.Of(mesh, device).Draw();
        }
        pool.Use();
        pool.Set("placing", new Vector4(1, 1, 0, 0));
        foreach (var lamp in map.Lamps)
        {
            var (x, z) = ((lamp.X - map.Area.X) / map.Area.Z * 2 - 1, (lamp.Z - map.Area.Y) / map.Area.W * 2 - 1);
            pool.Set(
                "toClip",
                Matrix4x4.CreateScale(lamp.W / map.Area.Z * 2, lamp.W / map.Area.W * 2, 1) * Matrix4x4.CreateTranslation(x, z, 0)
            );
            DeviceMesh.Of(square, device).Draw();
        }
        Rlgl.DisableFramebuffer();
        return texture;
    }
}
