using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>A picture on the graphics card; for a camera's target also what is needed to draw into it.</summary>
sealed unsafe class DeviceTexture : IDisposable
{
    const int WrapAcross = 0x2802,
        WrapDown = 0x2803,
        Larger = 0x2800,
        Smaller = 0x2801;
    const int Clamp = 0x812F,
        Repeat = 0x2901,
        Nearest = 0x2600,
        Linear = 0x2601,
        LinearMipmaps = 0x2703;

    readonly RaylibGraphics device;
    readonly WeakReference<Picture>? picture;
    int version,
        width,
        height;
    uint depth;
    bool mipmapped,
        isHalved,
        repeats;

    public uint Id { get; private set; }
    public uint Frame { get; private set; }

    /// <summary>The last frame in which it was needed.</summary>
    public long Drawn { get; private set; }

    public int Size => Id == 0 ? 0 : width * height * 4;

    DeviceTexture(RaylibGraphics device, Picture? picture = null)
    {
        this.device = device;
        this.picture = picture == null ? null : new(picture);
    }

    public static DeviceTexture Of(Picture picture, RaylibGraphics device)
    {
        if (picture.OnDevice is not DeviceTexture texture || texture.device != device)
            picture.OnDevice = texture = new DeviceTexture(device, picture);
        if (texture.version != picture.Version || texture.isHalved != picture.IsHalved)
            texture.Take(picture);
        if (texture.repeats != picture.Repeats)
            texture.Wrap(picture.Repeats);
        texture.Drawn = device.Frames;
        return texture;
    }

    /// <summary>A texture to draw into that no picture stands for.</summary>
    public static DeviceTexture Target(int width, int height, RaylibGraphics device, bool withDepth = false)
    {
        var texture = new DeviceTexture(device);
        texture.Make(width, height, null, true);
        texture.MakeFrame(withDepth);
        return texture;
    }

    void Take(Picture picture)
    {
        version = picture.Version;
        isHalved = picture.IsHalved;
        if (picture.IsTarget)
        {
            Make(picture.Width, picture.Height, null, true);
            MakeFrame(true);
            return;
        }
        var (top, rows) = picture.TakeChanges();
        if (Id != 0 && !mipmapped && width == picture.Width && height == picture.Height)
            fixed (byte* pixels = picture.Pixels)
                Rlgl.UpdateTexture(Id, 0, top, width, rows, PixelFormat.UncompressedR8G8B8A8, pixels + top * width * 4);
        else
        {
            using var levels = picture.TakeLevels()!;
            fixed (byte* pixels = levels.Pixels)
                Make(levels.Width, levels.Height, pixels, picture.Smooth, HasMipmaps(picture) ? levels.Count : 1);
        }
        if (picture.IsFile)
            device.Note(this);
        picture.ForgetPixels();
    }

    /// <summary>
    /// Pictures that change, such as glyph sheets, would need new mipmaps each time. Those from files are drawn at about their size;
    /// mipmaps would blur their lines, and mix the pieces of an atlas with their neighbours.
    /// </summary>
    static bool HasMipmaps(Picture picture) => picture is { Smooth: true, Version: 1, IsFile: false };

    /// <summary>The picture can be decoded again, and comes back when it is drawn.</summary>
    public void LetGo()
    {
        if (picture != null && picture.TryGetTarget(out var alive) && alive.OnDevice == this)
            alive.LeaveDevice();
        Dispose();
    }

    void Make(int newWidth, int newHeight, byte* pixels, bool smooth, int levels = 1)
    {
        Free();
        (width, height) = (newWidth, newHeight);
        Id = Rlgl.LoadTexture(pixels, width, height, PixelFormat.UncompressedR8G8B8A8, levels);
        mipmapped = levels > 1;
        Wrap(false);
        Rlgl.TextureParameters(Id, Larger, smooth ? Linear : Nearest);
        Rlgl.TextureParameters(
            Id,
            Smaller,
            mipmapped ? LinearMipmaps
                : smooth ? Linear
                : Nearest
        );
    }

    /// <summary>It may turn out only later that a picture has to repeat.</summary>
    void Wrap(bool around)
    {
        repeats = around;
        Rlgl.TextureParameters(Id, WrapAcross, around ? Repeat : Clamp);
        Rlgl.TextureParameters(Id, WrapDown, around ? Repeat : Clamp);
    }

    void MakeFrame(bool withDepth)
    {
        Frame = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(Frame);
        Rlgl.FramebufferAttach(Frame, Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (withDepth)
        {
            depth = Rlgl.LoadTextureDepth(width, height, true);
            Rlgl.FramebufferAttach(Frame, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        Rlgl.DisableFramebuffer();
    }

    void Free()
    {
        if (Frame != 0)
            Rlgl.UnloadFramebuffer(Frame); // takes the depth buffer along
        if (Id != 0)
            Rlgl.UnloadTexture(Id);
        Id = Frame = depth = 0;
    }

    public void Dispose()
    {
        if (device.IsOpen)
            Free();
    }
}
