using Kestrin.Client.Chat;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>
/// What the menus share: the back stacks, selections for the next screen, templates. It stays over scene loads, tagged
/// "LobbyMenuData", until the logout.
/// </summary>
public partial class LobbyMenuData : UIBaseCtrl
{
    const string Template = "ui/LobbyMenuData";

    /// <summary>The shadow under heroes that stand in the lobby.</summary>
    public SceneObject? preCharacterShadow;

    /// <summary>The template that <see cref="UIBaseCtrl.SetBlurCamera(SceneObject?)"/> copies.</summary>
    public SceneObject? preBlurCamera;

    public Picture? commonBGTexture;

    /// <summary>What a touched hero of the lobby plays.</summary>
    public string[] pickingPawnAnimNames;

    /// <summary>Packages that the lobby's notices show in turn.</summary>
    public int[] lobbyPackage = [];

    /// <summary>The single instance, created on first use.</summary>
    public static LobbyMenuData Shared
    {
        get
        {
            if (World.FindByTag(UGameStatices.CONST_TAG_LobbyMenuData)?.Get<LobbyMenuData>() is { } there)
                return there;
            var holder = new SceneObject(nameof(LobbyMenuData));
            World.KeepOverLoads(holder);
            if (Templates.Find(Template) is { } template)
                return UGameStatices.AddWidgetChild<LobbyMenuData>(holder, template)!;
            holder.Tag = UGameStatices.CONST_TAG_LobbyMenuData;
            return holder.Add<LobbyMenuData>();
        }
    }

    public override void OnCreated()
    {
        World.KeepOverLoads(Object);
        // Creates the chat manager, which collects lines from now on.
        _ = UIChattingManager.instance;
    }

    /// <summary>The widget that is tagged for it shows the common background.</summary>
    public void RefreshBackgroundTexture()
    {
        if (World.FindByTag(UGameStatices.CONST_TAG_CommonBGTarget)?.Get<TextureWidget>() is { } shown)
            shown.Picture = commonBGTexture;
    }
}
