/*
 * Draws each camera's list of items into the window or into a target picture. A frame runs from
 * BeginFrame through one Draw for each camera to EndFrame; Draw first skins figures and prepares
 * ground shadows, then sets the area, clears, draws the items and finally brings enlarged or
 * coarse pictures back into the window. A table of looks turns a material's shader name into a
 * program and its drawing state. Blending, depth writing and culling are remembered in fields to
 * spare device calls, so they have to be changed through SetMixing, WriteDepth and the Cull
 * methods. The constructor already talks to the device and needs an open window.
 */
using System.Numerics;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>Draws into the window. The logical screen fills it as far as its shape allows, with dark blue margins.</summary>
public sealed unsafe partial class RaylibGraphics : IGraphics, IDisposable
{
    /// <summary>
    /// Width of the ink around props; DrawItems also reckons with it when it widens lines for a
    /// coarse place.
    /// </summary>
    const float PropLine = 1.1f;

    enum Mixing
    {
        None,
        Alpha,
        Add,
        Most,

        /// <summary>Alpha blending for premultiplied colours.</summary>
        Weighed,
    }

    /// <summary>How a shader draws; places by night need another program, and so do outlines.</summary>
    sealed record Look(ShaderProgram Program, Mixing Mixing, bool WritesDepth, bool TwoSided)
    {
        /// <summary>
        /// Falls back to the day program, so only looks made by Solid differ by night.
        /// </summary>
        public ShaderProgram Night { get; init; } = Program;
        public ShaderProgram? Ink { get; init; }
        public float Line { get; init; }

        /// <summary>Cut at a clip region, for what lies among widgets.</summary>
        public Look? Clipped { get; init; }
    }

    /// <summary>
    /// Stands in when there is no atmosphere or the camera is not in the place. SetLight compares
    /// with it and then lights from the camera instead of from the sun.
    /// </summary>
    static readonly Atmosphere neutral = new()
    {
        Sun = Color.White,
        Shade = new Color(0.62f, 0.60f, 0.76f),
        Rim = new Color(1, 0.88f, 0.62f),
    };

    readonly Dictionary<string, Look> looks = [];
    readonly ShaderProgram plain,
        clipped;
    readonly ShaderProgram sky,
        starrySky,
        blur,
        shadow,
        resize;
    /// <summary>
    /// One triangle that reaches beyond the viewport: its long side runs through the corner (1, 1),
    /// so the whole square from -1 to 1 is covered without a seam.
    /// </summary>
    readonly Mesh screen = new()
    {
        Positions = [new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)],
        Indices = [0, 1, 2],
        VertexCount = 3,
        IndexCount = 3,
    };
    readonly Workers workers = new();
    readonly SkinnedBatch skinned;
    readonly GroundShadows ground;
    readonly BlurPass blurPass;
    readonly SmoothEdges smoothEdges;
    readonly CoarsePlace coarsePlace;
    /// <summary>
    /// For each item of the current list its number in the skinned batch, or -1 for one without
    /// bones. Entries beyond the list's length are left from earlier cameras.
    /// </summary>
    int[] numbers = new int[256];
    /// <summary>
    /// Counts Draw calls for cameras. A program whose Pass differs has not yet received this
    /// camera's light.
    /// </summary>
    long pass;
    Mixing mixing;
    bool writesDepth = true,
        culls = true,
        flipped;
    /// <summary>
    /// Neither face, so that the first call of Cull sets one.
    /// </summary>
    int culled = -1;

    public RaylibGraphics()
    {
        IsOpen = true;
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthTest();
        SetMissingAttributes();
        plain = new ShaderProgram(ShaderSources.PlainVertex, ShaderSources.PlainFragment);
        clipped = new ShaderProgram(ShaderSources.PlainVertex, ShaderSources.ClippedFragment);
        looks[Shaders.Unlit] = new Look(plain, Mixing.None, true, false);
        looks[Shaders.Lit] = Solid("PROP", Mixing.None, PropLine);
        // The copy keeps Line, and by that Draw recognises a solid look and leaves out blending
        // while the tint is opaque.
        looks[Shaders.SeeThrough] = looks[Shaders.Lit] with { Mixing = Mixing.Alpha, Ink = null };
        looks[Shaders.Blended] = looks[Shaders.Widget] = looks[Shaders.WidgetOverBlur] = Flat(Mixing.Alpha);
        looks[Shaders.Additive] = Flat(Mixing.Add);
        looks[Shaders.Foil] = new Look(
            new ShaderProgram(ShaderSources.FoilVertex, ShaderSources.FoilFragment),
            Mixing.Add,
            false,
            true
        );
        looks[Shaders.RimLight] = looks[Shaders.RimLightEmissive] = new Look(figure, Mixing.Alpha, true, false);
        looks[Shaders.Ground] = Solid("GROUND", Mixing.None, 0);
        looks[Shaders.Horizon] = new Look(
            new ShaderProgram(ShaderSources.SolidVertex, ShaderSources.SolidFragment, "FLAT"),
            Mixing.None,
            true,
            true
        );
        sky = new ShaderProgram(ShaderSources.ScreenVertex, ShaderSources.SkyFragment);
        starrySky = new ShaderProgram(ShaderSources.ScreenVertex, ShaderSources.SkyFragment, "NIGHT");
        blur = new ShaderProgram(ShaderSources.ScreenVertex, ShaderSources.BlurFragment);
        shadow = new ShaderProgram(ShaderSources.ShadowVertex, ShaderSources.ShadowFragment);
        resize = new ShaderProgram(ShaderSources.ResizeVertex, ShaderSources.ResizeFragment);
        // From here on the order matters: the batch takes the workers, the shadows their program,
        // and the coarse place the smoothed edges made just before.
        skinned = new SkinnedBatch(workers);
        ground = new GroundShadows(this, shadow);
        blurPass = new BlurPass(this, blur, screen);
        smoothEdges = new SmoothEdges(this);
        coarsePlace = new CoarsePlace(this, smoothEdges);
    }

    Look Flat(Mixing mixing) => new(plain, mixing, false, true) { Clipped = new Look(clipped, mixing, false, true) };

    /// <summary>
    /// Compiles up to three variants of one program: day, night, and ink only if the line has a
    /// width. The ground passes 0 and gets no outline.
    /// </summary>
    static Look Solid(string kind, Mixing mixing, float line) =>
        new(new ShaderProgram(ShaderSources.SolidVertex, ShaderSources.SolidFragment, kind), mixing, true, false)
        {
            Night = new ShaderProgram(ShaderSources.SolidVertex, ShaderSources.SolidFragment, kind, "NIGHT"),
            Ink = line > 0 ? new ShaderProgram(ShaderSources.SolidVertex, ShaderSources.SolidFragment, kind, "INK") : null,
            Line = line,
        };

    /// <summary>
    /// Meshes and textures ask this before they free anything; after Dispose they leave their ids
    /// alone.
    /// </summary>
    public bool IsOpen { get; private set; }

    /// <summary>Off while the game catches up: a step without a picture costs little.</summary>
    public bool Draws { get; set; } = true;

    /// <summary>The device leaves steps in edges: figures in windows are smoothed, and places while there is time for it.</summary>
    public bool HasRoughEdges { get; init; }
    public SpareTime SpareTime { get; } = new();

    /// <summary>The logical screen within the window, in the window's own pixels, origin bottom left.</summary>
    public (int X, int Y, int Width, int Height) Area { get; private set; } = (0, 0, Graphics.Width, Graphics.Height);

    static void SetMissingAttributes()
    {
        // Read by the shaders for meshes whose colour or normal attribute is disabled: a white
        // that leaves colours unchanged, and a normal that points up.
        var white = Vector4.One;
        var up = new Vector3(0, 1, 0);
        Rlgl.SetVertexAttributeDefault(DeviceMesh.Colors, &white, (int)ShaderAttributeDataType.Vec4, 4);
        Rlgl.SetVertexAttributeDefault(DeviceMesh.Normal, &up, (int)ShaderAttributeDataType.Vec3, 3);
    }

    /// <summary>The size that the window has now.</summary>
    internal (int Width, int Height) FitToWindow()
    {
        // A size of 0 becomes 1, which keeps the scale above zero.
        int width = Math.Max(1, Raylib.GetRenderWidth()),
            height = Math.Max(1, Raylib.GetRenderHeight());
        Graphics.FitTo(width, height);
        // The tighter side decides. A logical screen of 1600 by 900 in a window of 1600 by 1000
        // gives a scale of 1 and the Area (0, 50, 1600, 900), with margins of 50 below and above.
        var scale = MathF.Min(width / (float)Graphics.Width, height / (float)Graphics.Height);
        int innerWidth = (int)MathF.Round(Graphics.Width * scale),
            innerHeight = (int)MathF.Round(Graphics.Height * scale);
        Graphics.Scale = scale;
        Area = ((width - innerWidth) / 2, (height - innerHeight) / 2, innerWidth, innerHeight);
        return (width, height);
    }

    public void BeginFrame()
    {
        // Every 120 frames, pictures not drawn for more than 300 frames become candidates for
        // leaving the device.
        if (++Frames % LookEvery == 0)
            LetUnusedGo(UnusedAfter);
        var (width, height) = FitToWindow();
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, width, height);
        // The depth buffer is cleared only while depth may be written, and Draw ends with writing
        // off.
        WriteDepth(true);
        var margin = Palette.Ink.Packed;
        // The lowest byte of a packed colour is red, then come green and blue. The clear reaches
        // the margins too, because Draw has switched the scissor test off.
        Rlgl.ClearColor((byte)margin, (byte)(margin >> 8), (byte)(margin >> 16), 255);
        Rlgl.ClearScreenBuffers();
    }

    public void EndFrame()
    {
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
    }

    public void Draw(Camera camera, DrawList list)
    {
        // Has to change before any program is prepared, or SetLight would be skipped and the last
        // camera's matrix kept.
        pass++;
        var items = list.Items;
        var light = LightOf(camera);
        if (numbers.Length < items.Length)
            numbers = new int[items.Length * 2];
        // Enlargement and a coarse place exclude each other: a figure window clears only depth,
        // while a coarse place needs a camera that clears colour.
        var enlargement = HasRoughEdges && IsFigureWindow(camera, items) ? EnlargementOf(camera) : 1;
        var showsPlace = !camera.Orthographic && HasGround(items);
        var detail = showsPlace && camera is { Target: null, Clear: ClearKind.Color } ? CoarsePlace.Detail : 1;
        // Pixels drawn for each logical one: at a scale of 1.5 and a detail of 0.7 that is 1.05. A
        // target picture counts as 1.
        skinned.Begin(camera, camera.Target != null ? 1 : Graphics.Scale * (enlargement > 1 ? enlargement : detail));
        for (var i = 0; i < items.Length; i++)
            numbers[i] = items[i].Bones != null ? skinned.Add(items[i]) : -1;
        skinned.Finish();
        var map = light.Ground;
        if (map != null && showsPlace)
        {
            // Where shadows overlap, the larger value stays instead of a sum. Both sides of a
            // surface cast, hence no culling.
            SetMixing(Mixing.Most);
            WriteDepth(false);
            CullNothing();
            ground.Prepare(map, camera, skinned, items, numbers);
        }

        // Comes after the shadows and before SetArea, because making a shadow map or a target
        // unbinds the framebuffer, which SetArea then chooses.
        var target = camera.Target.Alive() is { } picture ? DeviceTexture.Of(picture, this) : null;
        flipped = target != null;
        var viewport = SetArea(camera, target);
        // Replaces the framebuffer, viewport and scissor that SetArea has just set, so that Clear
        // works on the smaller picture.
        if (detail < 1)
            coarsePlace.Begin(viewport.Width, viewport.Height, detail);
        Clear(camera);
        // Softens what earlier cameras left in the window, before this one adds its items. A
        // target is left out, since the blur works on Area.
        if (camera.Get<BlurEffect>() is { IsActive: true } effect && target == null)
            Blur(effect.Strength, viewport);

        // Only the items go into the larger picture; Clear and Blur have already worked on the
        // window.
        if (enlargement > 1)
            smoothEdges.BeginLarge(viewport.Width, viewport.Height, enlargement);
        DrawItems(camera, items, light, viewport, detail);
        WriteDepth(false);
        CullNothing();
        if (enlargement > 1)
        {
            // Returns to the window and this camera's part of it, after the items went into the
            // larger picture.
            SetArea(camera, null);
            // Alpha mixing into an empty picture leaves colours already multiplied by their alpha;
            // Alpha again would multiply them twice and darken soft edges.
            SetMixing(Mixing.Weighed);
            smoothEdges.Shrink();
        }
        else if (detail < 1)
        {
            // A graphics card has the time always, but smooths by itself only what is drawn into the window.
            if (!HasRoughEdges || SpareTime.IsThere)
            {
                SetMixing(Mixing.Alpha);
                coarsePlace.SmoothEdges();
            }
            // Edges are smoothed within the coarse picture, so the window is bound only now. The
            // place then replaces the pixels there without blending.
            SetArea(camera, null);
            SetMixing(Mixing.None);
            coarsePlace.Enlarge();
        }
        else if (HasRoughEdges && SpareTime.IsThere && showsPlace && target == null)
        {
            SetMixing(Mixing.Alpha);
            smoothEdges.BlurAlongEdges(viewport);
        }
        // Left on, the test would cut the next camera's shadow maps and the clear in BeginFrame.
        if (scissored)
            Rlgl.DisableScissorTest();
        scissored = false;
        if (target != null)
            Rlgl.DisableFramebuffer();
    }

    /// <summary>A camera that lays figures over a part of the screen.</summary>
    static bool IsFigureWindow(Camera camera, ReadOnlySpan<DrawItem> items) =>
        camera is { Clear: ClearKind.Depth, Target: null, Orthographic: false, Viewport: { Z: var width, W: var height } }
        && width * height < 1
        && items is [{ Bones: not null }, ..];

    /// <summary>
    /// The window's size in real pixels and the time to spare decide how much larger the figure is
    /// drawn.
    /// </summary>
    float EnlargementOf(Camera camera) =>
        SmoothEdges.EnlargementOf(
            (int)(camera.Viewport.Z * Area.Width),
            (int)(camera.Viewport.W * Area.Height),
            SpareTime.IsThere
        );

    void DrawItems(Camera camera, ReadOnlySpan<DrawItem> items, Atmosphere light, (int, int, int, int) viewport, float detail)
    {
        // Vectors are rows, so the view is applied first and the projection second; the mirroring
        // for a target comes last and turns only the height round.
        var toClip = camera.View * camera.Projection;
        if (flipped)
            toClip *= Matrix4x4.CreateScale(1, -1, 1);
        // After everything opaque: behind it there is nothing to paint.
        // A camera that leaves out the ground shows its own background instead.
        var needsSky =
            camera.Clear == ClearKind.Color
            && light.HasSky
            && !camera.Orthographic
            && camera.Sees(Layers.Named("BaseGroundMesh"));
        // Draw multiplies this by the look's Line. At a scale of 1 and a detail of 0.55 the factor
        // is 1 / (0.55 * 1.1) = 1.65, which brings the line to one coarse pixel; at a scale of 2
        // and a detail of 0.7 it stays 1.
        var pixel = camera.UnitSize;
        // Outlines that are thinner than a pixel break up.
        if (detail < 1)
            pixel *= MathF.Max(1, 1 / (Graphics.Scale * detail * PropLine));
        // Counts the opaque items at the head of the list. The list has to have them first: one
        // that follows a transparent item is drawn in the last loop, after the sky.
        var opaque = 0;
        while (opaque < items.Length && items[opaque].IsOpaque)
            opaque++;
        for (var i = 0; i < opaque; i++)
            Draw(items[i], numbers[i], camera, light, toClip, pixel);
        if (needsSky)
            DrawSky(camera, light);
        // The soft borders of ink need what lies behind them.
        for (var i = 0; i < opaque; i++)
            DrawInk(items[i], numbers[i], light, toClip);
        for (var i = opaque; i < items.Length; i++)
        {
            // Each such widget blurs all that was drawn before it, including widgets below, so the
            // order of the list shows.
            if (items[i].Material.Shader == Shaders.WidgetOverBlur && camera.Target == null)
                Blur(BlurEffect.UsualStrength, viewport);
            Draw(items[i], numbers[i], camera, light, toClip, pixel);
            if (items[i].Material is { Shader: Shaders.Blended } mark && mark.GetFloat(Shaders.Through) is > 0 and var through)
            {
                // Draws the mark once more without regard to what stands before it, with its alpha
                // multiplied by through: 0.3 leaves a full tint at 0.3 behind walls. The test must
                // come back on, as nothing else in the loop does so.
                Rlgl.DisableDepthTest();
                Draw(items[i], numbers[i], camera, light, toClip, pixel, through);
                Rlgl.EnableDepthTest();
            }
            DrawInk(items[i], numbers[i], light, toClip);
        }
    }

    /// <summary>A camera that shows a figure in a window is not in the place that lies behind that window.</summary>
    static Atmosphere LightOf(Camera camera) =>
        Atmosphere.Current is { } light && (light.Ground == null || camera.Sees(PlaceFile.GroundLayer)) ? light : neutral;

    /// <summary>Softens the whole picture so far; drawing then goes on in the viewport.</summary>
    void Blur(int strength, (int X, int Y, int Width, int Height) viewport)
    {
        // The passes replace pixels and must leave depth alone. They also change the viewport,
        // which is put back at the end.
        SetMixing(Mixing.None);
        WriteDepth(false);
        CullNothing();
        blurPass.Run(Area, strength);
        Rlgl.Viewport(viewport.X, viewport.Y, viewport.Width, viewport.Height);
    }

    /// <summary>Cameras that show a figure before a plain background need no shadows.</summary>
    static bool HasGround(ReadOnlySpan<DrawItem> items)
    {
        foreach (ref readonly var item in items)
            if (item.Material.Shader == Shaders.Ground)
                return true;
        return false;
    }

    /// <summary>
    /// Whether SetArea has switched the scissor test on, so that Draw knows to switch it off.
    /// </summary>
    bool scissored;

    (int X, int Y, int Width, int Height) SetArea(Camera camera, DeviceTexture? target)
    {
        var (x, y, width, height) = Area;
        if (target != null)
        {
            Rlgl.EnableFramebuffer(target.Frame);
            (x, y, width, height) = (0, 0, camera.Target!.Width, camera.Target.Height);
        }
        else
            Rlgl.DisableFramebuffer();
        var part = camera.Viewport;
        // Edges are rounded rather than sizes, so that neighbouring viewports meet. Two halves of
        // a width of 1001 become 0 to 500 and 500 to 1001, without a gap or an overlap.
        int left = (int)MathF.Round(part.X * width),
            bottom = (int)MathF.Round(part.Y * height);
        int right = (int)MathF.Round((part.X + part.Z) * width),
            top = (int)MathF.Round((part.Y + part.W) * height);
        // Targets are drawn upside down, so the part is mirrored as well: the lowest quarter of a
        // height of 100 becomes the rows from 75 to 100.
        if (target != null)
            (bottom, top) = (height - top, height - bottom);
        var area = (x + left, y + bottom, right - left, top - bottom);
        Rlgl.Viewport(area.Item1, area.Item2, area.Item3, area.Item4);
        // Clearing knows no viewport.
        scissored = target == null || part != new Vector4(0, 0, 1, 1);
        // In the window the test is on even for a camera that fills the screen, because clearing
        // would otherwise paint over the margins.
        if (scissored)
        {
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(area.Item1, area.Item2, area.Item3, area.Item4);
        }
        return area;
    }

    void Clear(Camera camera)
    {
        if (camera.Clear == ClearKind.Nothing)
            return;
        // Needed for the depth buffer to be cleared at all; the camera before has switched writing
        // off.
        WriteDepth(true);
        var all = camera.Clear == ClearKind.Color;
        // The clear below covers colour and depth together. Masking the colours keeps what earlier
        // cameras drew, and the mask must be lifted afterwards or nothing more would appear.
        if (!all)
            Rlgl.ColorMask(false, false, false, false);
        var color = camera.Background.Packed;
        Rlgl.ClearColor((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24));
        Rlgl.ClearScreenBuffers();
        if (!all)
            Rlgl.ColorMask(true, true, true, true);
    }

    Look LookOf(in DrawItem item)
    {
        // A shader name without a look is drawn as unlit. A clip region counts only where the look
        // has a clipped variant.
        if (!looks.TryGetValue(item.Material.Shader, out var look))
            look = looks[Shaders.Unlit];
        return item.Clip != null && look.Clipped is { } cut ? cut : look;
    }

    /// <summary>
    /// Tells the programs that read the main picture. Ready asks the same question to decide which
    /// pictures to upload beforehand.
    /// </summary>
    bool ShowsPicture(ShaderProgram program) => program == plain || program == clipped;

    /// <summary>
    /// Draws one item in one of two ways: flat looks show their picture and are done, while solid
    /// ones and figures get the light and, for props with an outline, a second run in ink. The
    /// share scales the alpha, for marks that shine through.
    /// </summary>
    void Draw(in DrawItem item, int number, Camera camera, Atmosphere light, in Matrix4x4 toClip, float pixel, float share = 1)
    {
        // A figure that the batch has not numbered has no skinned shape to draw.
        if (item.Bones != null && number < 0)
            return;
        var material = item.Material;
        var look = LookOf(item);
        var program = light is { Glow: > 0, Ground: not null } ? look.Night : look.Program;
        var tint = material.Has("_Color") ? material.GetColor("_Color") : material.GetColor("_TintColor");
        tint = tint.WithAlpha(tint.A * share);
        // Solid things and figures are blended only while they fade: a figure of alpha 1 replaces
        // the pixels, one of 0.5 takes its look's mixing.
        SetMixing((look.Line > 0 || program == figure) && tint.A >= 1 ? Mixing.None : look.Mixing);
        WriteDepth(look.WritesDepth);
        if (look.TwoSided)
            CullNothing();
        else
            CullBack();
        program.Use();

        program.Set("tint", tint);
        if (ShowsPicture(program))
        {
            program.Set("toClip", item.Matrix * toClip);
            program.Set("placing", material.GetPlacing("_MainTex"));
            // Without a picture the white one leaves only the tint. Of runs before Bind, so an
            // upload cannot push the bound picture out of its slot.
            Bind(0, DeviceTexture.Of(material.MainPicture ?? Picture.White, this).Id);
            if (item.Clip is { } region)
            {
                program.Set("region", region);
                program.Set("soft", item.SoftEdge);
            }
            DeviceMesh.Of(item.Mesh, this).Draw();
            return;
        }

        // Has to come before SetFigure, which overwrites the glow set here with the figure's own.
        Prepare(program, item, camera, light, toClip);
        if (program == figure)
            SetFigure(item, light);
        var mesh = number < 0 ? DeviceMesh.Of(item.Mesh, this) : null;
        if (mesh != null)
            mesh.Draw();
        else
            skinned.DrawFront(number);
        if (look.Ink is not { } ink || mesh == null || item.Mesh.Outline == null)
            return;

        // Only faces turned away from the eye are inked. The mesh has already written its depth
        // and hides them, except where the ink reaches beyond its outline.
        CullFront();
        ink.Use();
        ink.Set("tint", tint);
        Prepare(ink, item, camera, light, toClip);
        ink.Set("pixel", pixel * look.Line);
        mesh.Draw();
    }

    void Prepare(ShaderProgram program, in DrawItem item, Camera camera, Atmosphere light, in Matrix4x4 toClip)
    {
        // The camera's light is set once for each program and pass; the matrix and glow below
        // follow for every item.
        if (program.Pass != pass)
            SetLight(program, camera, light, toClip);
        // Skinned vertices already lie in the world, so the item's matrix must not move them
        // again.
        program.Set("toWorld", item.Bones == null ? item.Matrix : Matrix4x4.Identity);
        program.Set("glow", light.Glow);
    }

    /// <summary>What all items of a camera share.</summary>
    void SetLight(ShaderProgram program, Camera camera, Atmosphere light, in Matrix4x4 toClip)
    {
        program.Pass = pass;
        var right = camera.Transform.Right;
        var up = camera.Transform.Up;
        var forward = camera.Transform.Forward;
        program.Set("toClip", toClip);
        // Points to the camera's upper left and back towards the eye, so this light moves along
        // with the camera.
        var key = Vectors.Unit(up * 0.58f - right * 0.5f - forward * 0.64f);
        program.Set("eye", camera.Eye);
        program.Set("key", key);
        program.Set("light", light == neutral ? key : Atmosphere.ToSun);
        program.Set("back", Vectors.Unit(right * 0.75f + Vector3.UnitY * 0.35f + forward * 0.35f));
        program.SetRgb("sun", light.Sun);
        program.SetRgb("shade", light.Shade);
        program.SetRgb("rim", light.Rim);
        program.SetRgb("haze", light.Haze);
        // An orthographic camera gets a thickness of 0 for its haze.
        program.Set("depth", new Vector3(light.Near, light.Far, camera.Orthographic ? 0 : light.Thick));
        program.SetRgb("lampColor", light.Lamp);
        program.Set("lampGlow", light.Ground != null ? light.Glow : 0);
        // Only programs that read the ground's shadows. Slot 0 stays free for pictures; the two
        // maps and their areas come from the last ground.Prepare, which Draw runs before any item.
        if (program.Knows("map"))
        {
            program.Set("map", 1);
            program.Set("moving", 2);
            program.Set("mapArea", ground.Area);
            program.Set("movingArea", ground.MovingArea);
            Bind(1, ground.Still);
            Bind(2, ground.Moving);
        }
    }

    void DrawSky(Camera camera, Atmosphere light)
    {
        SetMixing(Mixing.None);
        WriteDepth(false);
        CullNothing();
        // Half the height of the view at a distance of 1: a field of 60 degrees gives 0.577. Right
        // and up are scaled with it, so that adding them to forward reaches the edges of the view.
        var tangent = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        var sky = light.Glow > 0.6f ? starrySky : this.sky;
        sky.Use();
        sky.Set("forward", camera.Transform.Forward);
        sky.Set("right", camera.Transform.Right * tangent * camera.Aspect);
        // The screen triangle does not pass through toClip, so the mirroring for a target is done
        // here.
        sky.Set("up", camera.Transform.Up * (flipped ? -tangent : tangent));
        sky.SetRgb("haze", light.Haze);
        sky.SetRgb("sky", light.Sky);
        sky.SetRgb("disc", light.Disc);
        sky.Set("discAt", Vector3.Transform(Vector3.UnitZ, Angles.Turn(-light.DiscAt.Y, light.DiscAt.X, 0)));
        sky.Set("lampGlow", light.Glow);
        DeviceMesh.Of(screen, this).Draw();
    }

    /// <summary>Fills the viewport with this part of a picture, counted from its lower left.</summary>
    internal void Lay(DeviceTexture picture, Vector2 part)
    {
        resize.Use();
        resize.Set("part", part);
        DrawOver(picture);
    }

    /// <summary>Runs the shader in use for the whole viewport.</summary>
    internal void DrawOver(DeviceTexture picture)
    {
        Bind(0, picture.Id);
        // Whatever depth the viewport holds must not hide the picture. Mixing and culling are the
        // caller's task, and the test goes back on because items rely on it.
        Rlgl.DisableDepthTest();
        DeviceMesh.Of(screen, this).Draw();
        Rlgl.EnableDepthTest();
    }

    internal void Bind(int slot, uint texture)
    {
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        // Later uploads bind their texture to the active slot; with slot 1 or 2 still active they
        // would replace a shadow map.
        Rlgl.ActiveTextureSlot(0);
    }

    void SetMixing(Mixing wanted)
    {
        // Spares the device calls, which holds only as long as nothing else changes the blending.
        if (mixing == wanted)
            return;
        mixing = wanted;
        const int one = 1,
            alpha = 0x302,
            rest = 0x303,
            add = 0x8006,
            most = 0x8008;
        if (wanted == Mixing.None)
        {
            Rlgl.DisableColorBlend();
            return;
        }
        Rlgl.EnableColorBlend();
        // Colours weigh by alpha, but alpha itself adds up as coverage: 0.5 over 0.5 gives 0.5 +
        // 0.5 * 0.5 = 0.75. Add leaves the alpha below unchanged.
        if (wanted == Mixing.Alpha)
            Rlgl.SetBlendFactorsSeparate(alpha, rest, one, rest, add, add);
        else if (wanted == Mixing.Weighed)
            Rlgl.SetBlendFactorsSeparate(one, rest, one, rest, add, add);
        else if (wanted == Mixing.Add)
            Rlgl.SetBlendFactorsSeparate(alpha, one, 0, one, add, add);
        else
            Rlgl.SetBlendFactorsSeparate(one, one, one, one, most, most);
        // The factors are only stored until this call, which hands them to the device and so must
        // come last.
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    void WriteDepth(bool on)
    {
        if (writesDepth == on)
            return;
        writesDepth = on;
        if (on)
            Rlgl.EnableDepthMask();
        else
            Rlgl.DisableDepthMask();
    }

    // The world's front faces turn clockwise, the device's the other way round; pictures for targets are upside down.
    void CullBack() => Cull(flipped ? 1 : 0);

    /// <summary>
    /// Mirroring for a target reverses the turn of every triangle, so both methods swap their face
    /// when flipped is set.
    /// </summary>
    void CullFront() => Cull(flipped ? 0 : 1);

    void Cull(int face)
    {
        if (!culls)
            Rlgl.EnableBackfaceCulling();
        culls = true;
        // The device keeps its face while culling is off, so the remembered one still holds after
        // CullNothing.
        if (culled == face)
            return;
        culled = face;
        Rlgl.SetCullFace(face);
    }

    void CullNothing()
    {
        if (culls)
            Rlgl.DisableBackfaceCulling();
        culls = false;
    }

    public Picture? Capture()
    {
        int width = Raylib.GetRenderWidth(),
            height = Raylib.GetRenderHeight();
        Rlgl.DisableFramebuffer();
        // The rows arrive with the top one first, in memory that belongs to raylib and has to be
        // freed below.
        var all = Rlgl.ReadScreenPixels(width, height);
        if (all == null)
            return null;
        var (x, y, w, h) = Area;
        var pixels = new byte[w * h * 4];
        // Area counts from the bottom, the rows from the top. In a window 1001 high with y at 50
        // and h at 900, the first row taken is 1001 - 50 - 900 = 51.
        for (var row = 0; row < h; row++)
            new ReadOnlySpan<byte>(all + ((height - y - h + row) * width + x) * 4, w * 4).CopyTo(pixels.AsSpan(row * w * 4));
        Raylib.MemFree(all);
        return new Picture(w, h, pixels);
    }

    public void Dispose()
    {
        // A second call does nothing. The batch goes before the workers it was given.
        if (!IsOpen)
            return;
        skinned.Dispose();
        workers.Dispose();
        IsOpen = false; // the window takes everything else along
    }
}
