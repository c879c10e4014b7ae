using System.Numerics;

namespace Kestrin.Engine;

/// <summary>A shader by name with its properties by name. Setting a property that the shader lacks is harmless.</summary>
public sealed class Material : EngineObject
{
    readonly Dictionary<string, Color> colors = [];
    readonly Dictionary<string, float> floats = [];
    readonly Dictionary<string, Picture?> pictures = [];
    readonly Dictionary<string, Vector4> placings = [];

    int? queue;

    public Material(string shader = Shaders.Unlit) => Shader = shader;

    public string Shader { get; set; }

    /// <summary>When it draws: below 2500 opaque, nearest first; above transparent, by this number, then farthest first.</summary>
    public int Queue
    {
        get => queue ?? Shaders.Queue(Shader);
        set => queue = value;
    }

    public Color Color
    {
        get => GetColor("_Color");
        set => SetColor("_Color", value);
    }
    public Picture? MainPicture
    {
        get => GetPicture("_MainTex");
        set => SetPicture("_MainTex", value);
    }

    public Color GetColor(string name) => colors.GetValueOrDefault(name, Color.White);

    public Color GetColor(string name, Color missing) => colors.GetValueOrDefault(name, missing);

    public float GetFloat(string name, float missing = 0) => floats.GetValueOrDefault(name, missing);

    public Picture? GetPicture(string name) => pictures.GetValueOrDefault(name).Alive();

    /// <summary>Scale in x and y, offset in z and w.</summary>
    public Vector4 GetPlacing(string name) => placings.GetValueOrDefault(name, new Vector4(1, 1, 0, 0));

    public void SetColor(string name, Color value) => colors[name] = value;

    public void SetFloat(string name, float value) => floats[name] = value;

    public void SetPicture(string name, Picture? value) => pictures[name] = value;

    /// <summary>What has moved out on one side of the object comes in on the other.</summary>
    public void SetOffset(string name, Vector2 offset)
    {
        GetPicture(name)?.Repeats = true;
        var placing = GetPlacing(name);
        placings[name] = new Vector4(placing.X, placing.Y, offset.X, offset.Y);
    }

    public void SetTiling(string name, Vector2 scale)
    {
        var placing = GetPlacing(name);
        placings[name] = new Vector4(scale.X, scale.Y, placing.Z, placing.W);
    }

    /// <summary>It was set here, or the shader knows it.</summary>
    public bool Has(string name) =>
        colors.ContainsKey(name) || floats.ContainsKey(name) || pictures.ContainsKey(name) || Shaders.Has(Shader, name);

    public Material Clone()
    {
        var copy = new Material(Shader) { Name = Name, queue = queue };
        foreach (var (name, value) in colors)
            copy.colors[name] = value;
        foreach (var (name, value) in floats)
            copy.floats[name] = value;
        foreach (var (name, value) in pictures)
            copy.pictures[name] = value;
        foreach (var (name, value) in placings)
            copy.placings[name] = value;
        return copy;
    }
}
