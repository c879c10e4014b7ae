using System.Numerics;

namespace Kestrin.Engine;

/// <summary>How bones move vertices.</summary>
static class Skin
{
    public static Matrix4x4 Blend(Mesh mesh, int vertex, Matrix4x4[] bones)
    {
        ReadOnlySpan<byte> indices = mesh.BoneIndices.AsSpan(vertex * 4, 4);
        ReadOnlySpan<float> weights = mesh.BoneWeights.AsSpan(vertex * 4, 4);
        if (weights[0] > 0.999f)
            return bones[indices[0]];
        var bone = bones[indices[0]] * weights[0];
        for (var i = 1; i < 4; i++)
            if (weights[i] > 0)
                bone += bones[indices[i]] * weights[i];
        return bone;
    }

    /// <summary>What normals turn by: under stretched bones they need the cofactors instead of the matrix itself.</summary>
    public static (Vector3 X, Vector3 Y, Vector3 Z) Cofactors(in Matrix4x4 m)
    {
        Vector3 x = new(m.M11, m.M12, m.M13),
            y = new(m.M21, m.M22, m.M23),
            z = new(m.M31, m.M32, m.M33);
        return (Vector3.Cross(y, z), Vector3.Cross(z, x), Vector3.Cross(x, y));
    }
}
