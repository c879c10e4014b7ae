using System.Numerics;
using System.Text;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The paths on which a unit's clips carry it along, in its own axes, a place for each frame.</summary>
public sealed class URootMotionHolder
{
    readonly Dictionary<string, Vector3[]> keysByAnimName = [];

    /// <summary>False when the bytes end too early; the paths before that count.</summary>
    public bool Load(byte[] bytes)
    {
        using var reader = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
        try
        {
            for (var clips = reader.ReadInt32(); clips > 0; clips--)
            {
                var name = reader.ReadString();
                var count = reader.ReadInt32();
                if (count < 0 || count > bytes.Length / 12)
                    return false;
                // Frame 0 isn't stored: every path begins where the actor stands.
                var keys = new Vector3[count + 1];
                for (var i = 1; i <= count; i++)
                    keys[i] = new Vector3(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle());
                keysByAnimName[name] = keys;
            }
            return true;
        }
        catch (Exception e) when (e is IOException or FormatException)
        {
            return false;
        }
    }

    /// <summary>The way between two frames; over the clip's end and on from its start when the second is the smaller one.</summary>
    public Vector3 GetRootMotionDelta(string animName, float startFrame, float endFrame)
    {
        if (startFrame == endFrame || !keysByAnimName.TryGetValue(animName, out var keys))
            return Vector3.Zero;
        var way = GetInterpolation(keys, endFrame) - GetInterpolation(keys, startFrame);
        return startFrame < endFrame ? way : way + keys[^1];
    }

    public static Vector3 GetInterpolation(Vector3[] keys, float frame)
    {
        var index = (int)frame;
        return index + 1 >= keys.Length ? keys[^1] : Vector3.Lerp(keys[index], keys[index + 1], Math.Clamp(frame - index, 0, 1));
    }
}

/// <summary>Keeps the paths that were read, by the name of their file.</summary>
public static class URootMotionSystem
{
    static readonly Dictionary<string, URootMotionHolder> holders = [];

    public static URootMotionHolder GetRootMotionHolder(TextAsset? asset)
    {
        if (asset == null)
            return new URootMotionHolder();
        return holders.GetValueOrDefault(asset.Name) ?? LoadRootMotionMeta(asset);
    }

    /// <summary>Reads the paths, and keeps them for all who ask later.</summary>
    public static URootMotionHolder LoadRootMotionMeta(TextAsset asset)
    {
        var holder = new URootMotionHolder();
        if (!holder.Load(asset.Bytes))
            Log.Error($"The root motion {asset.Name} is cut off");
        return holders[asset.Name] = holder;
    }

    /// <summary>When a scene is left.</summary>
    public static void Reset() => holders.Clear();
}
