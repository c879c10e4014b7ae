using System.Numerics;
using Kestrin.Client.Preview;
using Kestrin.Engine;
using static Kestrin.Client.FShader_CharacterRimLight;

namespace Kestrin.Client.Costume.Shop;

/// <summary>The slowly turning pedestal. It is there while the shop is shown, and takes the colours of its light.</summary>
public sealed class CrystalCtrl : UIBaseCtrl
{
    public SceneObject rootObj,
        preCrystalObj;
    public CostumeLight lightOn,
        lightOff;
    public float rotateSpeed = 10;

    SceneObject? crystal;
    MeshRenderer? meshRenderer;

    /// <summary>The materials as they came; the renderer is given copies to colour.</summary>
    Material[] sourceMaterials = [];

    public void Init()
    {
        Remove();
        crystal = UGameStatices.AddWidgetChild(rootObj, preCrystalObj);
        meshRenderer = crystal.Below<MeshRenderer>();
        sourceMaterials = [.. meshRenderer?.SharedMaterials.Select(material => material.Clone()) ?? []];
        if (crystal.Get<Rotate>() == null)
        {
            var rotate = crystal.Add<Rotate>();
            rotate.axis = Vector3.UnitZ;
            rotate.rate = rotateSpeed;
        }
        ChangeLayerChild(rootObj, UGameStatices.CONST_LAYER_ACTOR);
    }

    public void SetColor(bool isLightOn)
    {
        var light = isLightOn ? lightOn : lightOff;
        SetColor(light.mainColor, light.specColor, light.rimColor, light.rimExp, light.rimAmp);
    }

    public void SetColor(Color main, Color spec, Color rim, float rimExp, float rimAmp)
    {
        foreach (var material in meshRenderer?.Materials ?? [])
        {
            if (material.Shader is not (Shaders.RimLight or Shaders.RimLightEmissive))
                continue;
            material.Color = main;
            material.SetFloat(Shaders.ScreenLight, 1);
            material.SetColor(Name_SpecColor, spec);
            material.SetColor(Name_RimColor, rim);
            material.SetFloat(Name_RimExp, rimExp);
            material.SetFloat(Name_RimAmp, rimAmp);
        }
    }

    public void SetReleaseColor() => meshRenderer?.SharedMaterials = sourceMaterials;

    void Remove()
    {
        crystal.Alive()?.SetActive(false);
        World.Destroy(crystal);
        crystal = null;
        meshRenderer = null;
        sourceMaterials = [];
    }

    public override void OnDisabled() => Remove();
}

/// <summary>Gives its object the shape of a cut stone. The flat top lies at the object's place, the point along its z axis.</summary>
public sealed class CutStone : Component
{
    const int Sides = 10;

    /// <summary>The alpha of a corner that the light reaches freely; a full one would glow by itself.</summary>
    const float OpenToLight = 0.9f;

    /// <summary>Radius and depth in metres, from the middle of the top to the middle of the foot.</summary>
    static readonly Vector2[] outline = [new(0, 0), new(0.56f, 0), new(0.7f, 0.11f), new(0.4f, 0.42f), new(0, 0.42f)];

    /// <summary>The top's colour, and those in which the facets take turns.</summary>
    public Color top = Color.White;
    public Color[] facets;

    /// <summary>Any picture: without one, the shader of figures draws plain white.</summary>
    public Picture picture;

    Mesh? mesh;

    public override void OnCreated()
    {
        List<Vector3> corners = [],
            normals = [];
        List<uint> colors = [];
        for (var band = 0; band < outline.Length - 1; band++)
        for (var side = 0; side < Sides; side++)
        {
            Vector3 a = Corner(band, side),
                b = Corner(band, side + 1),
                c = Corner(band + 1, side + 1),
                d = Corner(band + 1, side);
            var color = band == 0 ? top : facets[(side + band) % facets.Length];
            corners.AddRange(a, b, c, a, c, d);
            normals.AddRange(Enumerable.Repeat(Vector3.Normalize(Vector3.Cross(c - a, d - b)), 6));
            colors.AddRange(Enumerable.Repeat(color.WithAlpha(OpenToLight).Packed, 6));
        }
        mesh = new Mesh
        {
            Positions = [.. corners],
            Normals = [.. normals],
            Colors = [.. colors],
            Uvs = new Vector2[corners.Count],
            Indices = [.. Enumerable.Range(0, corners.Count)],
            VertexCount = corners.Count,
            IndexCount = corners.Count,
        };
        mesh.Measure();
        var renderer = Object.GetOrAdd<MeshRenderer>();
        renderer.Meshes = [mesh];
        renderer.SharedMaterials = [new Material(Shaders.RimLight) { MainPicture = picture }];
    }

    static Vector3 Corner(int ring, int side)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new Vector3(cos * outline[ring].X, sin * outline[ring].X, outline[ring].Y);
    }

    public override void OnDestroyed() => mesh?.Dispose();
}
