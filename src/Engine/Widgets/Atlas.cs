namespace Kestrin.Engine;

/// <summary>A picture with many sprites in it. It stands on a template's object or is a thing by itself.</summary>
public sealed class Atlas : Component
{
    public Picture? Picture;

    /// <summary>The text that says where the sprites are: see <see cref="AtlasSheet"/>.</summary>
    public string Sheet = "";

    AtlasSheet? sheet;
    string sheetRead = "";

    public Material? Material => PictureMaterials.Of(Picture);

    /// <summary>In the order of the sheet.</summary>
    public IReadOnlyList<AtlasSprite> Sprites => Read().Sprites;

    public AtlasSprite? Find(string? sprite) => string.IsNullOrEmpty(sprite) ? null : Read().Find(sprite);

    /// <summary>An atlas outside the world, on a template of its own.</summary>
    public static Atlas Make(string name, Picture picture, string sheet)
    {
        var atlas = SceneObject.Template(name).Add<Atlas>();
        atlas.Picture = picture;
        atlas.Sheet = sheet;
        return atlas;
    }

    /// <summary>The template of a sheet whose picture lies beside it.</summary>
    internal static SceneObject? Read(ResourceFile file)
    {
        var path = file.Path[..^file.Extension.Length];
        return Resources.Load<Picture>(path) is { } picture ? Make(file.Name, picture, file.Text()).Object : null;
    }

    AtlasSheet Read()
    {
        if (sheet != null && sheetRead == Sheet)
            return sheet;
        sheetRead = Sheet;
        try
        {
            sheet = AtlasSheet.Read(new StringReader(Sheet));
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            Log.Error($"Atlas {Name}: {e.Message}");
            sheet = new AtlasSheet([]);
        }
        return sheet;
    }
}
