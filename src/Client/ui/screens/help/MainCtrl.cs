using Kestrin.Engine;

namespace Kestrin.Client.Help;

/// <summary>The help screen.</summary>
public sealed partial class MainCtrl : UIBaseCtrl
{
    /// <summary>Shown where a page's own picture isn't there.</summary>
    public Picture? missingTexture;
}
