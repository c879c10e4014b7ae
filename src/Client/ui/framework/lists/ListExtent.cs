using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Shows nothing and is as large as a whole list, so that the scroll view and its bars know how much there is.</summary>
public sealed class ListExtent : Widget
{
    Vector4 rect;

    public override Vector4 Rect => rect;

    public void Cover(Vector4 whole)
    {
        if (rect == whole)
            return;
        rect = whole;
        Get<UICustomWrapContent>()?.Above<ScrollView>()?.UpdateBars();
    }
}
