/*
 * Switches the map between the normal, the reverse and the region raid world. The latter two are
 * loaded on first use, as scenes whose child roots are moved into the map. A tap ends in Switch,
 * which stops a running switch and plays a coroutine that picks the target with Choose, runs the
 * button's animation, swaps the world on Map and calls ChangeWorldMapObject for decorations and
 * buttons. Choose decides by Map.currentWorldType, while worldType already names the target during
 * the animation.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Client.WorldMap.MainCtrl;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap.HUD;

/// <summary>
/// The switches between the worlds. A tap plays the whole animation; with a callback, as when the screen restores a world, the
/// switch is over at once.
/// </summary>
public sealed partial class MainCtrl
{
    const string ToReverseClip = "UI_Animation_Button (ReverseWorld)",
        ToNormalClip = "UI_Animation_Button (NormalWorld)";

    /// <summary>Of an attached scene's child roots, this one is the world.</summary>
    const int WorldChild = 1;

    static readonly Color reverseLight = Palette.Awakened;

    public Button reverseWorldBtn,
        regionRaidBtn;
    public SceneObject reverseWorldNotiBtn,
        regionRaidBtnLock;
    public SceneObject object_NormalMapDeco,
        object_ReverseMapDeco;

    public ClipPlayer anim_ButtonAnim;
    public Sprite sprite_ButtonLight;
    public ParticleSystem particle_Top,
        particle_Bottom,
        particle_NormalWorld,
        particle_ReverseWorld;

    public ClipPlayer anim_RegionRaidButtonAnim;
    public string regionRaidButtonNormalModeAnimName = "",
        regionRaidButtonRegionRaidModeAnimName = "";
    public ParticleSystem particle_RegionRaidWorld;
    public SceneObject regionRaidWorldChangeParticleRoot;

    /// <summary>Where the child roots of the attached scenes go.</summary>
    public SceneObject[] reverseWolrdRoot,
        regionRaidWorldRoot;
    /// <summary>
    /// MoveCenterItem springs the panel to this value minus the centre object's x in the panel:
    /// with 100 here and the object at 300, the panel goes to -200.
    /// </summary>
    public float reverseWorldMoveCenterValue;

    SceneObject? object_CenterObject;
    /// <summary>
    /// Kept so that a new switch can stop the one before it.
    /// </summary>
    TaskHandle? switching;
    /// <summary>
    /// True while a switch from here holds the touch block. EndSwitch also runs when the screen is
    /// disabled, and must not lift a block that it didn't set.
    /// </summary>
    bool blocksTouches;

    /// <summary>The world that is shown, or being switched to.</summary>
    public EAdventureType worldType { get; private set; }
    public bool isLoadedReverseWolrd { get; private set; }
    public bool isLoadedRegionRaidWorld { get; private set; }

    public IEnumerator LoadReverseWorld() => LoadWorld("WorldMapReverse", UpdateReverseState);

    public IEnumerator LoadRegionRaidWorld() => LoadWorld("WorldMapRegionRaid", UpdateRegionRaidState);

    /// <summary>The scene becomes a part of the map, so the way back from the map stays as it is.</summary>
    static IEnumerator LoadWorld(string scene, Action<UIBaseCtrl> attach)
    {
        // The controller's name is the scene's with Ctrl added, so WorldMapReverse gives
        // WorldMapReverseCtrl. The attach callback sets the isLoaded flag that the coroutines test
        // after this wait.
        yield return OpenWindowScene(scene, $"{scene}Ctrl", GetLobbyMenuData().GetGoBackScene(), attach);
    }

    public void UpdateReverseState(UIBaseCtrl result)
    {
        var scene = (AttacheCtrl)result;
        // Read before Attach, which ends by destroying the scene's root.
        object_CenterObject = scene.externObject;
        Attach(scene, reverseWolrdRoot, EAdventureType.ReverseMode);
        isLoadedReverseWolrd = true;
        ReverseWorld?.MakeContents();
    }

    public void UpdateRegionRaidState(UIBaseCtrl result)
    {
        Attach((AttacheCtrl)result, regionRaidWorldRoot, EAdventureType.RegionRaidMode);
        isLoadedRegionRaidWorld = true;
        Map.RegionRaidWorld?.MakeContents();
    }

    static void Attach(AttacheCtrl scene, SceneObject[] places, EAdventureType world)
    {
        // Roots and places are paired by index, and Zip stops at the shorter array, so a root
        // without a place isn't moved.
        foreach (var (child, place) in scene.attachedChildRoot.Zip(places))
        {
            child.SetParent(place);
            child.Transform.LocalPosition = Vector3.Zero;
            child.Transform.LocalRotation = Quaternion.Identity;
            child.Transform.LocalScale = Vector3.One;
        }
        // Loading alone doesn't show the world: it is entered in Map.worldRoot hidden. The scene
        // must bring at least two child roots, or the index throws.
        scene.attachedChildRoot[WorldChild].SetActive(false);
        Map.worldRoot[(int)world] = scene.attachedChildRoot[WorldChild];
        // Last, because the child roots must have moved out before the root that brought them
        // goes.
        World.Destroy(scene.root);
    }

    public void OnBtnReverseWorld() => OnBtnReverseWorld(null);

    /// <summary>
    /// The callback is passed twice: the animation only tests it for null, to skip its waits, and
    /// Switch is what calls it.
    /// </summary>
    public void OnBtnReverseWorld(Action? inFinished) => Switch(Cor_ReverseButtonAnim(inFinished), inFinished);

    public void OnBtnRegionRaidWorld()
    {
        // Only the way out of the normal world asks for the raid's season first; the way back
        // starts at once.
        if (Map.currentWorldType == EAdventureType.NormalMode)
            RestartTask(nameof(EnterPresentRaidSeason));
        else
            OnBtnRegionRaidWorld(null);
    }

    IEnumerator EnterPresentRaidSeason()
    {
        // The lock below and the test in OnBtnRegionRaidWorld both need the refreshed season.
        yield return Map.RefreshRegionRaidInfo();
        regionRaidBtnLock.SetActive(Map.IsRegionRaidCalculateTime);
        // Another world may have been chosen meanwhile.
        if (worldType == EAdventureType.NormalMode)
            OnBtnRegionRaidWorld(null);
    }

    public void OnBtnRegionRaidWorld(Action? inFinished)
    {
        // The calculation time bars only the way in from the normal world; leaving stays possible.
        // A refused entry doesn't call inFinished.
        if (Map.currentWorldType == EAdventureType.NormalMode && Map.IsRegionRaidCalculateTime)
            UISystemDialog.ShowSlideMessage(TextKey.ErrorDragonRaidSeasonCalculateTime);
        else
            Switch(Cor_RegionRaidButtonAnim(inFinished), inFinished);
    }

    void Switch(IEnumerator animation, Action? finished)
    {
        // A switch stopped halfway reaches neither its EndSwitch nor its callback.
        switching?.Stop();
        switching = StartTask(Play());

        IEnumerator Play()
        {
            blocksTouches = true;
            UISystemDialog.SetNoTouch(true);
            yield return animation;
            // An animation that broke off because its scene didn't load comes here too, so touches
            // return and the callback still runs.
            EndSwitch();
            finished?.Invoke();
        }
    }

    void EndSwitch()
    {
        if (blocksTouches)
            UISystemDialog.SetNoTouch(false);
        blocksTouches = false;
    }

    /// <summary>Each button leads from the normal world to its own, and from any other back. True for the way there.</summary>
    bool Choose(EAdventureType other, bool isLoaded)
    {
        // From the normal world, a loaded other world is chosen. From the reverse world the raid
        // button gives NormalMode, not RegionRaidMode, and so does a world that couldn't be
        // loaded.
        worldType = isLoaded && Map.currentWorldType == EAdventureType.NormalMode ? other : EAdventureType.NormalMode;
        Progress.adventureType = worldType;
        return worldType == other;
    }

    IEnumerator Cor_ReverseButtonAnim(Action? finished)
    {
        if (!isLoadedReverseWolrd)
            yield return LoadReverseWorld();
        var goesThere = Choose(EAdventureType.ReverseMode, isLoadedReverseWolrd);
        // Choose has already fallen back to NormalMode here, and nothing on the screen has been
        // changed yet.
        if (!isLoadedReverseWolrd)
            yield break;
        reverseWorldNotiBtn.SetActive(false);
        // Who looks in early still hears of the first island that opens.
        Settings.isReverseWorldNoticed |= ReverseStageCtrl.HasOpenIsland;
        UClientGameDataUtil.SaveClientData();

        particle_Top.Stop();
        particle_Bottom.Stop();
        PlayClip(anim_ButtonAnim, goesThere ? ToReverseClip : ToNormalClip, toItsEnd: finished != null);
        sprite_ButtonLight.Object.SetActive(false);
        // After a tap the world changes 0.82 seconds into the animation, while the particles play,
        // and touches stay blocked for another 0.5. A restored world skips these waits.
        if (finished == null)
        {
            yield return Wait.Seconds(0.1);
            particle_Top.Play();
            particle_Bottom.Play();
            (goesThere ? particle_NormalWorld : particle_ReverseWorld).Stop();
            (goesThere ? particle_ReverseWorld : particle_NormalWorld).Play();
            yield return Wait.Seconds(0.72);
        }
        sprite_ButtonLight.Color = goesThere ? reverseLight : Color.White;
        if (goesThere)
            ReverseWorld?.CheckOpenMap();
        Map.SetWorldSwap(worldType);
        Steps.CloseAllIntermission();
        ChangeWorldMapObject();
        sprite_ButtonLight.Object.SetActive(true);
        if (finished == null)
            yield return Wait.Seconds(0.5);
    }

    IEnumerator Cor_RegionRaidButtonAnim(Action? finished)
    {
        if (!isLoadedRegionRaidWorld)
            yield return LoadRegionRaidWorld();
        var goesThere = Choose(EAdventureType.RegionRaidMode, isLoadedRegionRaidWorld);
        if (!isLoadedRegionRaidWorld)
            yield break;
        particle_RegionRaidWorld.Stop();
        var length = PlayClip(anim_RegionRaidButtonAnim, RegionRaidClip(worldType), toItsEnd: finished != null);
        // A length of 0 means that no clip was found, and the switch goes on without a wait.
        if (length > 0)
            yield return finished == null ? Wait.Seconds(length) : Wait.EndOfFrame;
        particle_RegionRaidWorld.Play();
        // Buttons and decorations change ahead of the world here, since entering may still have to
        // wait for a layer.
        ChangeWorldMapObject();
        // Entering takes no flag, so its waits also apply to a restored world; leaving drops its
        // own.
        yield return goesThere ? EnterRegionRaidWorld() : LeaveRegionRaidWorld(isAnimated: finished == null);
        if (finished == null)
            yield return null;
    }

    IEnumerator EnterRegionRaidWorld()
    {
        try
        {
            // The layer may still be loading. The black mask covers the map meanwhile, and once
            // Clock.SinceStart is more than 5 past the start of the wait, the switch goes on
            // without the layer.
            if (!Realms.IsLayerLoaded(Realms.currentDifficulty))
            {
                AddBlackMask();
                var giveUp = Clock.SinceStart + 5;
                yield return Wait.Until(() => Realms.IsLayerLoaded(Realms.currentDifficulty) || Clock.SinceStart > giveUp);
                yield return Wait.Seconds(0.2);
            }
            Map.SetWorldSwap(EAdventureType.RegionRaidMode);
            Realms.SetWorldMapStageIcon(EAdventureType.RegionRaidMode);
            Steps.CloseAllIntermission();
            Map.RegionRaidWorld?.lobby.CloseWindow();
            Map.RegionRaidWorld?.MakeContents();
            Map.RegionRaidWorld?.CheckSessionOffResult();
            if (GetLobbyMenuData().regionRaidView is not REGION_RAID_VIEW.None and var view)
            {
                Map.RegionRaidWorld?.Reopen(view);
                // The view is reopened once; left in place, it would open again at the next entry.
                GetLobbyMenuData().regionRaidView = REGION_RAID_VIEW.None;
                AddBlackMask();
                yield return Wait.Seconds(1.5);
            }
        }
        finally
        {
            // Stands in finally so that an exception in the steps above doesn't leave the black
            // mask up. It is skipped when the game quits or the map is no longer ready.
            if (!World.IsQuitting && Map is { IsReady: true })
                UISystemDialog.instance?.blackMaskCtrl.StartFadeOut();
        }
        ShowAnew(regionRaidWorldChangeParticleRoot);
    }

    IEnumerator LeaveRegionRaidWorld(bool isAnimated)
    {
        Steps.CloseAllIntermission();
        Map.RegionRaidWorld?.lobby.CloseWindow();
        if (isAnimated)
        {
            Map.RegionRaidWorld?.FadeIcons(0.5f);
            ShowAnew(regionRaidWorldChangeParticleRoot);
            yield return Wait.Seconds(0.25);
        }
        // The icons change midway through the half second given to FadeIcons, between two waits of
        // 0.25.
        Realms.SetWorldMapStageIcon(EAdventureType.NormalMode);
        if (isAnimated)
            yield return Wait.Seconds(0.25);
        // The swap comes last, so the raid world stays while its icons fade.
        Map.SetWorldSwap(EAdventureType.NormalMode);
    }

    string RegionRaidClip(EAdventureType world) =>
        world switch
        {
            EAdventureType.RegionRaidMode => regionRaidButtonRegionRaidModeAnimName,
            EAdventureType.NormalMode => regionRaidButtonNormalModeAnimName,
            _ => "",
        };

    /// <summary>Gives the clip's length; 0 without one.</summary>
    static float PlayClip(ClipPlayer player, string name, bool toItsEnd)
    {
        if (player[name] is not { } clip)
            return 0;
        player.Play(name);
        // Hardly any motion is left from 99% on. The length returned is still the whole clip's, so
        // Cor_RegionRaidButtonAnim doesn't wait for it in this case.
        if (toItsEnd)
            clip.NormalizedTime = 0.99f;
        return clip.Length;
    }

    /// <summary>
    /// Puts the button into the pose of a world without switching: worldType and the map stay as
    /// they are.
    /// </summary>
    public void SetRegionRaidButton(EAdventureType inWorldType) =>
        PlayClip(anim_RegionRaidButtonAnim, RegionRaidClip(inWorldType), toItsEnd: true);

    /// <summary>Decorations, buttons and the back button of the present world.</summary>
    public void ChangeWorldMapObject()
    {
        // All of this goes by worldType, also inside SetShowBlurHideObject, so worldType must be
        // set before the call. The raid world keeps the normal decorations and circle light.
        object_NormalMapDeco.SetActive(worldType != EAdventureType.ReverseMode);
        object_ReverseMapDeco.SetActive(worldType == EAdventureType.ReverseMode);
        SetCircleLightView(worldType != EAdventureType.ReverseMode);
        SetShowBlurHideObject(true);
        // From the other worlds the back button leads to the normal one, and from there off the map.
        if (worldType == EAdventureType.NormalMode)
        {
            Realms.AdjustMapIcon();
            Bar?.SetTopBarBackBtnEvent(this);
        }
        else if (worldType == EAdventureType.ReverseMode)
        {
            MoveCenterItem();
            // The back button runs the same handler as the world's own button; outside the normal
            // world, Choose turns that into the way back.
            Bar?.SetBackBtnEvent(this, OnBtnReverseWorld);
        }
        else
        {
            Map.RegionRaidWorld?.AdjustMapIcon();
            Map.RegionRaidWorld?.SetBackGroundTexture();
            Bar?.SetBackBtnEvent(this, OnBtnRegionRaidWorld);
        }
    }

    public void ForceChangeNormalWorld()
    {
        // Set first, because ChangeWorldMapObject below reads it. This way home plays no clip,
        // waits for nothing and blocks no touches.
        worldType = EAdventureType.NormalMode;
        Map.RegionRaidWorld?.lobby.CloseWindow();
        regionRaidWorldChangeParticleRoot.SetActive(false);
        sprite_ButtonLight.Color = Color.White;
        sprite_ButtonLight.Object.SetActive(true);
        Map.SetWorldSwap(EAdventureType.NormalMode);
        Steps.CloseAllIntermission();
        ChangeWorldMapObject();
        Realms.SetWorldMapStageIcon(EAdventureType.NormalMode);
    }
}
