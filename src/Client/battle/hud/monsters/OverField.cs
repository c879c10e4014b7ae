using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>For widgets that stand over a point of the field.</summary>
static class OverField
{
    /// <param name="right">In the units of the screen, as is <paramref name="up"/>.</param>
    public static void PlaceOver(this Transform widget, Vector3 point, float right = 0, float up = 0)
    {
        var battle = UGameplayInfo.instance;
        if (UGameStatices.GetWorldToWidgetLocation(battle?.localCamera?.WorldCamera, battle?.uiMainCamera, point, widget))
            widget.LocalPosition += new Vector3(right, up, 0);
    }
}
