using System.Numerics;

namespace Kestrin.Engine;

/// <summary>
/// The top of a tree of widgets. Below it units are design pixels, y up, origin in the middle of the screen, which is two world
/// units high.
/// </summary>
public sealed class UIRoot : Component, IWidgetSpace
{
    [Authored]
    int designHeight = Graphics.DesignHeight;

    /// <summary>How many units the screen is high.</summary>
    public int DesignHeight
    {
        get => designHeight;
        set
        {
            designHeight = Math.Max(2, value);
            Transform.LocalScale = new Vector3(2f / designHeight);
        }
    }

    public override void OnCreated() => DesignHeight = designHeight;
}
