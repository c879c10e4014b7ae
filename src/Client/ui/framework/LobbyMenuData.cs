using Kestrin.Client.Battle;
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

    static readonly Color plainLight = Color.Hex("7E7E7E"),
        coolGleam = Color.Hex("87A2E5"),
        warmRim = Color.Hex("FFE9DA");

    /// <summary>The shadow under heroes that stand in the lobby.</summary>
    public SceneObject? preCharacterShadow;

    /// <summary>The template that <see cref="UIBaseCtrl.SetBlurCamera(SceneObject?)"/> copies.</summary>
    public SceneObject? preBlurCamera;

    // The light on heroes in the lobby, and on the tag hero among them.
    public Color remoteLobby_MainColor = plainLight,
        remoteLobby_SpecColor = coolGleam,
        remoteLobby_RimColor = warmRim;
    public float remoteLobby_RimExp = 3.3f,
        remoteLobby_RimAmp = 5;
    public Color tagLobby_MainColor = plainLight,
        tagLobby_SpecColor = coolGleam,
        tagLobby_RimColor = warmRim;
    public float tagLobby_RimExp = 3.3f,
        tagLobby_RimAmp = 5;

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

    /// <summary>Puts the lobby's light on a hero who stands on deck.</summary>
    public void Light(ALobbyPawn hero)
    {
        if (hero.TeamSlotType == (int)ETeamSlotType.TeamSlot_TagForLeader)
            hero.MyMatColor.SetColor(
                tagLobby_MainColor,
                tagLobby_SpecColor,
                tagLobby_RimColor,
                tagLobby_RimExp,
                tagLobby_RimAmp,
                1
            );
        else
            hero.MyMatColor.SetColor(
                remoteLobby_MainColor,
                remoteLobby_SpecColor,
                remoteLobby_RimColor,
                remoteLobby_RimExp,
                remoteLobby_RimAmp,
                1
            );
    }

    /// <summary>The widget that is tagged for it shows the common background.</summary>
    public void RefreshBackgroundTexture()
    {
        if (commonBGTexture != null && World.FindByTag(UGameStatices.CONST_TAG_CommonBGTarget)?.Get<TextureWidget>() is { } shown)
            shown.Picture = commonBGTexture;
    }

    /// <summary>At the logout: it goes with its holder, and with the light that the menus share.</summary>
    public void Destroy()
    {
        FindAndDestroyTaggedObject(UGameStatices.CONST_TAG_OutGameLight);
        World.Destroy(Object.Root);
    }
}
