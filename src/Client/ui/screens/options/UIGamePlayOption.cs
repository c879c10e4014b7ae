/*
 * Keeps the player's choices of quality, frames and lobby skin in fields of the page, and those of
 * vibration and chain skills in their toggles, until CheckChangeOption writes them to Settings.
 * The volumes take another way: their callbacks write to Settings at once, so that the change can
 * be heard. OnCreated has to run first, since it copies the saved values into the fields and
 * toggles. The options window calls CheckChangeOption on every page when it closes and then saves
 * the client data.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSystemData;

namespace Kestrin.Client.GameOptions;

/// <summary>Picture, sound and battle. Volumes change while a button is held, everything else when the player is done.</summary>
public sealed class UIGamePlayOption : OptionPage
{
    /// <summary>High, medium, low; 30, 60 frames.</summary>
    public Toggle[] btn_GraphicQuality,
        btn_GameFrame;
    public Toggle btn_vibration,
        btn_ChainSkillDirector;
    public VolumeOption bgm,
        effect,
        voice;
    public Button btn_LobbyPrev,
        btn_LobbyNext;
    public Label label_LobbyName;

    EQualityLevel quality;
    EGameFrameLevel frames;
    int currentLobbySkinID;
    /// <summary>
    /// True once OnCreated has copied the settings. Until then the fields hold defaults, not
    /// choices.
    /// </summary>
    bool isLoaded;

    static List<UTable_GameSkin> Skins => Tables.GetGameSkinTableList();

    public override void OnCreated()
    {
        isLoaded = true;
        quality = Settings.eQualityLevel;
        frames = Settings.eGameFrameLevel;
        currentLobbySkinID = Settings.lobbySkinID;
        // The levels stand in the order of the toggles: the first button is High, the last Low.
        Bind(btn_GraphicQuality, [EQualityLevel.High, EQualityLevel.Mid, EQualityLevel.Low], quality, ChooseQuality);
        Bind(btn_GameFrame, [EGameFrameLevel.Frame30, EGameFrameLevel.Frame60], frames, level => frames = level);
        btn_vibration.Value = Settings.isClearVibration;
        btn_ChainSkillDirector.Value = Settings.isChainSkillDirector;
        // Music is already playing, so the new volume goes to the music module as well as to
        // Settings.
        bgm.Bind(
            Settings.bgmVolume,
            volume =>
            {
                Settings.bgmVolume = volume;
                ABGMModuleComponent.instance?.OnBgmVolume(volume);
            }
        );
        effect.Bind(Settings.effectVolume, volume => Settings.effectVolume = Audio.EffectVolume = volume);
        voice.Bind(Settings.voiceVolume, volume => Settings.voiceVolume = volume);
        btn_LobbyPrev.Object.SetActive(Skins.Count > 1);
        btn_LobbyNext.Object.SetActive(Skins.Count > 1);
        // A step of 0 moves nothing: it writes the name of the saved skin and brings a number
        // outside the list back into it.
        ChangeSkin(0);
    }

    /// <summary>Low quality comes with fewer frames. The row of the frames shows it, and there the player may choose otherwise.</summary>
    void ChooseQuality(EQualityLevel level)
    {
        var turnsLow = level == EQualityLevel.Low;
        // Acts when the choice crosses the border of Low, in either direction. Mid to Low ticks 30
        // frames and Low to High ticks 60, but High to Mid leaves the player's frames alone. The
        // old quality is needed for this test, so the field is set afterwards.
        if (turnsLow != (quality == EQualityLevel.Low))
            btn_GameFrame[(int)(turnsLow ? EGameFrameLevel.Frame30 : EGameFrameLevel.Frame60)].Value = true;
        quality = level;
    }

    public override void ActiveWindow()
    {
        base.ActiveWindow();
        // Show moves the bars without calling the callbacks, so opening the page changes no
        // setting.
        bgm.Show(Settings.bgmVolume);
        effect.Show(Settings.effectVolume);
        voice.Show(Settings.voiceVolume);
    }

    public void OnBtnLobbyPrev() => ChangeSkin(-1);

    public void OnBtnLobbyNext() => ChangeSkin(1);

    /// <summary>Skins are numbered from 1.</summary>
    void ChangeSkin(int way)
    {
        var count = Skins.Count;
        currentLobbySkinID += way;
        // The numbers run in a ring. With 5 skins, a step back from 1 gives 0 and so 5, and a step
        // on from 5 gives 6 and so 1.
        if (currentLobbySkinID < 1)
            currentLobbySkinID = count;
        if (currentLobbySkinID > count)
            currentLobbySkinID = 1;
        Write(
            label_LobbyName,
            Tables.GetGameStringTableText(Tables.GetGameSkinTable(currentLobbySkinID)?.lobby_skin_string_id ?? 0)
        );
    }

    /// <summary>The frame rate comes last: a change of quality sets it, too, and what its row shows must hold.</summary>
    public override void CheckChangeOption()
    {
        // The window asks all its pages, even one that was never created. Without this test such a
        // page would overwrite the player's settings with defaults.
        if (!isLoaded)
            return;
        var system = new UPlayerSystemData();
        // Quality is applied just when it differs from the saved one, while the frame rate below
        // is applied each time.
        if (Settings.eQualityLevel != quality)
        {
            Settings.eQualityLevel = quality;
            system.ChangeGameQuality();
        }
        Settings.isClearVibration = btn_vibration.Value;
        Settings.isChainSkillDirector = btn_ChainSkillDirector.Value;
        Settings.eGameFrameLevel = frames;
        system.ChanageGameFrame();
        Settings.lobbySkinID = currentLobbySkinID;
    }
}
