/*
 * Resolves the tracks of a clip against one object when a clip's state is made, so that playing
 * needs no lookups by name. The constructor asks the player for a target per value track, and the
 * player hands out one shared target when two clips move the same value. In each frame every
 * playing clip adds its weighted value to its targets; only then does the player write each target
 * once, which sets the average and empties the sums. Setters for component members are built by
 * reflection once per type and name, then kept for all players.
 */
using System.Linq.Expressions;
using System.Numerics;
using System.Reflection;

namespace Kestrin.Engine;

/// <summary>What a clip moves on one object, looked up once. What is missing there is left out.</summary>
sealed class ClipBinding
{
    /// <summary>The bone of the figure that track i moves, or -1.</summary>
    public readonly int[] Bones;
    /// <summary>
    /// Runs parallel to the clip's value tracks; null where the object, member or a supported type
    /// was not found, and that track is then skipped.
    /// </summary>
    public readonly ValueTarget?[] Values;

    public ClipBinding(Clip clip, ClipPlayer player)
    {
        var figure = player.Get<Figure>();
        // Without a figure every track gets -1, which posing skips.
        Bones = Array.ConvertAll(clip.Bones, track => figure?.Find(track.Bone) ?? -1);
        Values = Array.ConvertAll(clip.Values, track => player.Target(track));
    }
}

/// <summary>A value that clips move. Several clips that play at once share it.</summary>
sealed class ValueTarget(object owner, Action<object, Vector4> set, int parts)
{
    Vector4 sum;
    float weight;

    object Owner => owner;

    public required string Name { get; init; }

    /// <summary>
    /// Owners are compared by reference, names exactly, so two clips share a sum only for the same
    /// value of the same object.
    /// </summary>
    public bool IsSameAs(ValueTarget other) => Owner == other.Owner && Name == other.Name;

    public void Add(Curve[] curves, float time, float share)
    {
        var value = Vector4.Zero;
        // Missing curves repeat the last one: a scale with the single curve 2 becomes 2, 2, 2.
        for (var i = 0; i < parts; i++)
            value[i] = curves[Math.Min(i, curves.Length - 1)].At(time);
        sum += value * share;
        weight += share;
    }

    public void Write()
    {
        // Dividing by the weight makes shares count relative to each other: 4 at share 0.25 and 10
        // at 0.5 give 6 / 0.75 = 8. Without any share the member keeps its value.
        if (weight > 0 && owner is SceneObject or EngineObject { Destroyed: false })
            set(owner, sum / weight);
        // Emptied even when nothing was set, or this frame's sum would leak into the next.
        sum = Vector4.Zero;
        weight = 0;
    }

    /// <summary>
    /// Failed lookups are kept as null too, so reflection isn't repeated for them.
    /// </summary>
    static readonly Dictionary<(Type, string), (Action<object, Vector4>, int)?> setters = [];

    public static ValueTarget? Find(SceneObject o, string value)
    {
        switch (value)
        {
            case "position":
                return Of(o, (x, v) => ((SceneObject)x).Transform.LocalPosition = v.AsVector3(), 3);
            case "angles":
                return Of(o, (x, v) => ((SceneObject)x).Transform.LocalAngles = v.AsVector3(), 3);
            case "scale":
                return Of(o, (x, v) => ((SceneObject)x).Transform.LocalScale = v.AsVector3(), 3);
            case "active":
                return Of(o, (x, v) => ((SceneObject)x).SetActive(v.X >= 0.5f), 1);
        }
        // The first component with a settable member of this name wins; the names above go before
        // any component's.
        foreach (var component in o.AllComponents)
        {
            var key = (component.GetType(), value);
            if (!setters.TryGetValue(key, out var setter))
                setters.Add(key, setter = Compile(component.GetType(), value));
            if (setter is var (set, parts))
                return Of(component, set, parts);
        }
        return null;

        ValueTarget Of(object owner, Action<object, Vector4> set, int parts) => new(owner, set, parts) { Name = value };
    }

    static (Action<object, Vector4>, int)? Compile(Type type, string value)
    {
        const BindingFlags any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase;
        var member = (MemberInfo?)type.GetProperty(value, any) ?? type.GetField(value, any);
        var kind = (member as PropertyInfo)?.PropertyType ?? (member as FieldInfo)?.FieldType;
        if (member == null || kind == null || member is PropertyInfo { SetMethod: null })
            return null;

        var owner = Expression.Parameter(typeof(object));
        var v = Expression.Parameter(typeof(Vector4));
        // A blend can land between values: flags switch at 0.5, and whole numbers round, halves to
        // the even one, so 2.5 gives 2.
        Expression Part(string name) => Expression.Field(v, name);
        (Expression Value, int Parts)? made = kind switch
        {
            _ when kind == typeof(bool) => (Expression.GreaterThanOrEqual(Part("X"), Expression.Constant(0.5f)), 1),
            _ when kind == typeof(float) => (Part("X"), 1),
            _ when kind == typeof(double) => (Expression.Convert(Part("X"), kind), 1),
            _ when kind == typeof(int) => (
                Expression.Convert(Expression.Call(typeof(MathF), nameof(MathF.Round), null, Part("X")), kind),
                1
            ),
            _ when kind == typeof(Vector2) => (
                Expression.New(kind.GetConstructor([typeof(float), typeof(float)])!, Part("X"), Part("Y")),
                2
            ),
            _ when kind == typeof(Vector3) => (
                Expression.New(
                    kind.GetConstructor([typeof(float), typeof(float), typeof(float)])!,
                    Part("X"),
                    Part("Y"),
                    Part("Z")
                ),
                3
            ),
            _ when kind == typeof(Vector4) => (v, 4),
            _ when kind == typeof(Color) => (
                Expression.New(kind.GetConstructors()[0], Part("X"), Part("Y"), Part("Z"), Part("W")),
                4
            ),
            _ => null,
        };
        if (made is not var (body, parts))
            return null;
        // The cast holds because the setter is kept under the component's exact type.
        var target = Expression.MakeMemberAccess(Expression.Convert(owner, type), member);
        return (Expression.Lambda<Action<object, Vector4>>(Expression.Assign(target, body), owner, v).Compile(), parts);
    }
}
