using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>Blurs what cameras of a lower depth have drawn. Each opening of a popup adds one, and it goes when the popup hides.</summary>
public sealed class BlurCamera : UIBaseCtrl
{
    const int DefaultDepth = 7;

    /// <summary>Set before it starts; 0 stands for the default.</summary>
    public int cameraDepth;

    BlurEffect? blur;
    Camera? blurCamera;

    public override void OnStarted()
    {
        blur = Get<BlurEffect>();
        blurCamera = Get<Camera>();
        blurCamera?.Depth = cameraDepth == 0 ? DefaultDepth : cameraDepth;
        // A popup's cover blurs the same and more.
        if (Object.Parent?.Below<BlurBehind>() != null)
            blur?.Enabled = false;
    }

    public override void OnDisabled() => World.Destroy(Object);
}
