using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>
/// Every scene that replaces others has one: it brings along what all scenes need and wakes it. What an earlier scene has left is
/// used again, found by its tag.
/// </summary>
[Order(HookOrder.Bootstrap)]
public class UStartPackage : Component
{
    /// <summary>Templates, each with a tag of its own. The fonts come first: they know the language.</summary>
    public SceneObject?[] startPrefabs = [];

    static bool isAlreadyUIScale;

    public override void OnCreated()
    {
        if (!isAlreadyUIScale)
            UGameStatices.MeasureUIScale();
        isAlreadyUIScale = true;
        foreach (var template in startPrefabs)
        {
            if (!template.Lives() || World.FindByTag(template.Tag) != null)
                continue;
            var made = World.Copy(template);
            made.Name = template.Name;
            if (made.Get<GlobalFontManager>() is not { } fonts)
                continue;
            UClientGameDataUtil.LoadClientData();
            fonts.SetDefaultLanguage();
        }
        World.FindByTag(UGameStatices.CONST_TAG_GameBGMModule)?.Send("PostAwake");
        World.FindByTag(UGameStatices.CONST_TAG_UIDIALOG)?.Send("PostAwake");
    }
}

/// <summary>Before the login: it also applies the player's settings, and then wakes the scene's own controller beside it.</summary>
public sealed class UStartPackage_Launcher : UStartPackage
{
    public override void OnCreated()
    {
        Device.VerticalSync = false;
        Preferences.SetText("Valid", "No");
        ClientConfig.RegistConfig();
        UClientGameDataUtil.LoadClientData();
        Player.LocalPushMgr.CancelLocalPush();
        base.OnCreated();
        // After the first scene the fonts are there already, and have chosen languages that the record read here doesn't hold yet.
        GlobalFontManager.Instance?.SetDefaultLanguage();
        InitGameSystemSetting();
        Object.Send("PostAwake");
    }

    public static void InitGameSystemSetting()
    {
        var settings = UClientGameDataUtil.clientData;
        var device = Player.playSystemData;
        device.ChangeGameQuality();
        device.ChanageGameFrame();
        ABGMModuleComponent.instance?.OnBgmVolume(settings.bgmVolume);
        Audio.EffectVolume = settings.effectVolume;
    }
}

/// <summary>For the scenes of the stories.</summary>
public sealed class UStartPackage_Chronicle : UStartPackage
{
    public override void OnCreated()
    {
        base.OnCreated();
        World.FindByTag(UGameStatices.CONST_TAG_ChronicleController)?.Send("PostAwake");
    }
}
