using System.Numerics;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>A panel that a hosting screen shows and hides as its menu changes.</summary>
public abstract class ULobbyMenu_Base : UIBaseCtrl
{
    /// <summary>Where the back button leads; <see cref="ELobbyMenuMode.Max"/> for nowhere in particular.</summary>
    public ELobbyMenuMode FixBackLobbyMenuMode { get; set; } = ELobbyMenuMode.Max;

    protected bool isLoadedPostAwake { get; private set; }

    /// <summary>The panel was told that it will be shown, and hasn't been hidden since.</summary>
    protected bool isPreEnable { get; private set; }

    /// <summary>The panel's set-up, which the subclass calls.</summary>
    public virtual void PostAwake()
    {
        Transform.LocalPosition = Vector3.Zero;
        Object.Children.FirstOrDefault(child => child.Name == "Sprite (TempBG)")?.SetActive(false);
        isLoadedPostAwake = true;
    }

    public virtual void OnPreEnable(ELobbyMenuMode inPreviousMode) => isPreEnable = true;

    public virtual void OnPreDisable(ELobbyMenuMode inNextMode) { }

    public override void OnDisabled() => isPreEnable = false;
}
