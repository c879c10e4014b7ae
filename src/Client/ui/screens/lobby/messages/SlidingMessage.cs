using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Lobby;

/// <summary>A small window that slides in from the left and out again, while everything else goes on.</summary>
public abstract class SlidingMessage : UIBaseCtrl
{
    protected const double SlideTime = 0.5; // seconds
    const double ShowTime = 2; // seconds

    public SceneObject object_MapOpenWindow;

    /// <summary>How far to the left it waits.</summary>
    public float float_moveValue = 1000;

    Vector3 Outside => new(-float_moveValue, 0, 0);

    public override void OnCreated() => object_MapOpenWindow.SetActive(false);

    protected void PutOutside()
    {
        object_MapOpenWindow.Transform.LocalPosition = Outside;
        object_MapOpenWindow.SetActive(true);
    }

    /// <summary>Ends when the window begins to leave.</summary>
    protected IEnumerator Slide()
    {
        TweenPosition.Begin(object_MapOpenWindow, (float)SlideTime, Vector3.Zero).Method = TweenMethod.EaseOut;
        yield return Wait.Seconds(ShowTime);
        TweenPosition.Begin(object_MapOpenWindow, (float)SlideTime, Outside).Method = TweenMethod.EaseIn;
    }
}
