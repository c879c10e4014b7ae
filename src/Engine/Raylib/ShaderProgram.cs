using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Kestrin.Engine;

/// <summary>A compiled shader whose values are set by name. Values that it doesn't know are left out.</summary>
sealed unsafe class ShaderProgram
{
    readonly Dictionary<string, int> places = [];
    readonly string vertex,
        fragment;
    uint id;

    /// <summary>The camera pass for which the values common to all its items have been set.</summary>
    public long Pass;

    /// <param name="names">Defined in both parts, to leave out what is not needed.</param>
    public ShaderProgram(string vertex, string fragment, params ReadOnlySpan<string> names)
    {
        var start = "#version 330\n";
        foreach (var name in names)
            start += $"#define {name}\n";
        this.vertex = start + vertex;
        this.fragment = start + fragment;
    }

    /// <summary>Compiled when it is first needed: a start with all of them would take a third longer.</summary>
    uint Id
    {
        get
        {
            if (id != 0)
                return id;
            nint v = Marshal.StringToCoTaskMemUTF8(vertex),
                f = Marshal.StringToCoTaskMemUTF8(fragment);
            id = Rlgl.LoadShaderCode((sbyte*)v, (sbyte*)f);
            Marshal.FreeCoTaskMem(v);
            Marshal.FreeCoTaskMem(f);
            if (id == 0 || id == Rlgl.GetShaderIdDefault())
                Log.Error("A shader doesn't compile on this graphics device");
            return id;
        }
    }

    public void Use() => Rlgl.EnableShader(Id);

    public bool Knows(string name) => Place(name) >= 0;

    public void Set(string name, float value) => Set(name, &value, ShaderUniformDataType.Float);

    public void Set(string name, int value) => Set(name, &value, ShaderUniformDataType.Int);

    public void Set(string name, Vector2 value) => Set(name, &value, ShaderUniformDataType.Vec2);

    public void Set(string name, Vector3 value) => Set(name, &value, ShaderUniformDataType.Vec3);

    public void Set(string name, Vector4 value) => Set(name, &value, ShaderUniformDataType.Vec4);

    public void Set(string name, Color value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    public void SetRgb(string name, Color value) => Set(name, new Vector3(value.R, value.G, value.B));

    public void Set(string name, in Matrix4x4 value)
    {
        if (Place(name) is >= 0 and var place)
            Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(value));
    }

    void Set(string name, void* value, ShaderUniformDataType type)
    {
        if (Place(name) is >= 0 and var place)
            Rlgl.SetUniform(place, value, (int)type, 1);
    }

    int Place(string name)
    {
        if (places.TryGetValue(name, out var place))
            return place;
        var text = Marshal.StringToCoTaskMemUTF8(name);
        place = Rlgl.GetLocationUniform(Id, (sbyte*)text);
        Marshal.FreeCoTaskMem(text);
        places.Add(name, place);
        return place;
    }
}
