/*
 * Plays a cut-scene under UCutSceneManager and looks after its widgets, its voice and the look of
 * its speakers. PreInitialize must run first: it prepares the clips, hooks up the end and lists
 * the speakers that Highlight searches. While it plays, clips call Speak, Highlight and AddWidget,
 * and OnSampled passes the time on to the manager. Highlight puts changed copies in place of a
 * speaker's materials, and ChatBoxCharacterReset undoes that. The small components at the end hold
 * the speaker's look or let scene objects reach the running cut-scene.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>A cut-scene as <see cref="UCutSceneManager"/> plays it: with widgets, a voice, and speakers that light up.</summary>
public sealed class GameCutscene : Cutscene
{
    const int LabelDepth = 100;

    /// <summary>Shown while it plays. Place and figures belong below the camera's object, so that they hide with it.</summary>
    public SceneObject? uiRootObject,
        uiRoot2DObject,
        renderCameraObject;

    /// <summary>
    /// Filled once by PreInitialize. The first entry with a matching name wins, so the actors of
    /// chat lines come before the figures from objectList.
    /// </summary>
    readonly List<ChatBoxCharacterInfo> chatBoxInfos = [];
    /// <summary>
    /// The materials each lit renderer had before, kept for the way back. instanceMats holds the
    /// copies, which belong to this class and must be destroyed by it.
    /// </summary>
    readonly List<(Renderer Renderer, Material[] Shared)> actorRenderers = [];
    readonly List<Material> instanceMats = [];
    CharacterObjectInfo? characterObjectInfo;
    SceneObject? uiRoot2DLabelPanel;

    public bool preInitialized { get; private set; }
    public SceneObject? voiceObject { get; private set; }
    public AudioSource? voiceAudioSource { get; private set; }

    /// <summary>The present tap has been counted.</summary>
    public bool isChatBoxSkip { get; set; }

    /// <summary>
    /// Whether an object still lives is checked when the result is enumerated, not when the
    /// property is read.
    /// </summary>
    public IEnumerable<SceneObject> ShownObjects =>
        new[] { uiRootObject, uiRoot2DObject, renderCameraObject }.Where(shown => shown.Lives()).OfType<SceneObject>();

    /// <summary>Where clips put their widgets.</summary>
    public SceneObject? Page => uiRoot2DObject.Alive()?.Below<Panel>(inactive: true)?.Object;

    public SceneObject? UiRoot2DLabelPanel
    {
        get
        {
            // Made on first use, and again if it has been destroyed. Without a Page there is
            // nowhere to put it, and the caller gets the old reference, which is null at first.
            if (uiRoot2DLabelPanel.Lives() || Page is not { } page)
                return uiRoot2DLabelPanel;
            uiRoot2DLabelPanel = new SceneObject("LabelPanel", page) { Layer = page.Layer };
            uiRoot2DLabelPanel.Add<Panel>().Depth = LabelDepth;
            // The captions lie in the lower bar, which stays at the screen's edge.
            uiRoot2DLabelPanel.Add<UIAdjustTopAndBottomAnchor>().anchorType = UIAdjustTopAndBottomAnchor.EAnchor.Bottom;
            return uiRoot2DLabelPanel;
        }
    }

    public void PreInitialize()
    {
        // A second run would enter all speakers again.
        if (preInitialized)
            return;
        Prepare();
        preInitialized = true;
        // A cut-scene without a leave clip must not keep the screen.
        Finished.Set(UCutSceneManager.Instance.LeaveCutScene);
        // Without this template there is no look to apply, and Highlight then only resets.
        characterObjectInfo = Template("CharacterObjectInfo")?.Get<CharacterObjectInfo>();
        foreach (var line in Clips<ChatBox>())
            if (line.Actor is { } actor)
                chatBoxInfos.Add(new(line.CharacterName, actor));
        // These figures are searched below the camera's object, and names not found there are left
        // out.
        foreach (var named in characterObjectInfo?.objectList ?? [])
            if (renderCameraObject?.FindBelow(named.objectName) is { } figure)
                chatBoxInfos.Add(new(named.characterName, figure));
    }

    IEnumerable<T> Clips<T>() => Pointers.Select(pointer => pointer.Clip).OfType<T>();

    public IEnumerator LoadAssetBundle()
    {
        // The paths are collected in a list before the first wait, so the clips are not enumerated
        // across frames. Voices without a row or path are dropped.
        foreach (var path in Clips<PlayVoice>().Select(clip => clip.AssetPath).OfType<string>().ToList())
            yield return UAssetBundleManager.LoadAssetOp(path, typeof(AudioClip));
    }

    public void PlaySection(CutsceneSection section)
    {
        // A section that is played again has to end again.
        foreach (var leave in Clips<LeaveCutscene>())
            leave.isEnter = false;
        // Comes after the loop, so that a leave clip reached by this call already finds its flag
        // cleared.
        Play(section.Time);
    }

    public void LeaveCutScene()
    {
        Stop();
        UCutSceneManager.Instance.LeaveCutScene();
    }

    protected override void OnSampled()
    {
        var manager = UCutSceneManager.Instance;
        // A cut-scene that is no longer the manager's must not overwrite the time or the skip of
        // the present one.
        if (manager.cutscene != this)
            return;
        manager.currentTime = Time;
        // A skip request holds for one sample. SkipCutscene reads it in its update; if no such
        // clip is running, the request lapses here and doesn't trigger a later one.
        manager.OnSkipCutsceneEvent = false;
    }

    static SceneObject? Template(string name) => Templates.Find($"ui/CutScene/{name}");

    /// <summary>
    /// Gives null when the parent or the template is missing, so callers must check the result.
    /// </summary>
    internal static SceneObject? AddWidget(SceneObject? parent, string template) =>
        parent != null && Template(template) is { } found ? UGameStatices.AddWidgetChild(parent, found) : null;

    // --- the voice ---

    public void StopVoice() => voiceAudioSource.Alive()?.Stop();

    public void Speak(int voiceID)
    {
        if (!UGameStatices.IsPlayVoice())
            return;
        // Stops before the row is looked up, so an id without a row still silences the line
        // before.
        StopVoice();
        if (Tables.GetVoiceTable(voiceID) is not { } row)
            return;
        // One source serves all lines spoken this way, and is made again only if it has been
        // destroyed.
        if (!voiceAudioSource.Lives())
        {
            voiceObject = new SceneObject("Voice", World.Find("_AudioSources") ?? new SceneObject("_AudioSources"));
            voiceAudioSource = voiceObject.Add<AudioSource>();
        }
        Speak(voiceAudioSource, row, row.GetAudioClip());
    }

    internal static void Speak(AudioSource source, UTable_Voice row, AudioClip? clip)
    {
        source.Clip = clip;
        if (clip == null)
            return;
        source.SpatialBlend = 0;
        // The setting is read once per line: a row volume of 0.8 at a setting of 0.5 plays at 0.4,
        // and a later change counts from the next line on.
        source.Volume = row.volume * UClientGameDataUtil.clientData.voiceVolume;
        source.Loop = false;
        source.Play();
    }

    // --- the speaker ---

    /// <summary>All others, and all when the name is unknown, get their own look back.</summary>
    public void Highlight(string characterName)
    {
        // Must come first. If the same speaker were lit twice without it, the copies would be
        // remembered as the renderer's own materials.
        ChatBoxCharacterReset();
        if (characterObjectInfo == null || chatBoxInfos.Find(info => info.name == characterName) is not { } speaker)
            return;
        foreach (var renderer in speaker.characterObject.AllBelow<Renderer>())
        {
            actorRenderers.Add((renderer, renderer.SharedMaterials));
            // Cloned because other objects may share these materials and would light up too.
            Material[] copies = [.. renderer.SharedMaterials.Select(material => material.Clone())];
            Array.ForEach(copies, characterObjectInfo.Apply);
            instanceMats.AddRange(copies);
            renderer.SharedMaterials = copies;
        }
    }

    public void ChatBoxCharacterReset()
    {
        // The renderers get their own materials back before the copies are destroyed, so none is
        // left with a destroyed one. Renderers that are gone are passed over.
        foreach (var (renderer, shared) in actorRenderers)
            renderer.Alive()?.SharedMaterials = shared;
        instanceMats.ForEach(World.DestroyNow);
        actorRenderers.Clear();
        instanceMats.Clear();
    }

    public override void OnDestroyed()
    {
        // The voice lies below _AudioSources and not below the cut-scene, so it has to be removed
        // separately.
        World.Destroy(voiceObject);
        UCutSceneManager.Instance?.Forget(this);
        base.OnDestroyed();
    }
}

public sealed record ChatBoxCharacterInfo(string name, SceneObject characterObject);

/// <summary>How the one who speaks looks.</summary>
public sealed class CharacterObjectInfo : Component
{
    [AuthoredRecord]
    public sealed class ObjectInfo
    {
        public string characterName = "",
            objectName = "";
    }

    public Color color = Color.White,
        specColor = Color.White,
        rimColor = Color.White,
        addColor = Color.White;
    public float specExp,
        specAmp,
        rimExp,
        rimAmp,
        diffPower;

    /// <summary>Speakers whose figure is not the actor of their lines.</summary>
    public ObjectInfo[] objectList = [];

    /// <summary>
    /// Writes straight into the material it is given, so pass a copy. The names must match the
    /// shader's properties.
    /// </summary>
    public void Apply(Material material)
    {
        material.SetColor("_Color", color);
        material.SetColor("_Spec_Color", specColor);
        material.SetFloat("_Spec_Exp", specExp);
        material.SetFloat("_Spec_Amp", specAmp);
        material.SetColor("_Rim_Color", rimColor);
        material.SetFloat("_Rim_Exp", rimExp);
        material.SetFloat("_Rim_Amp", rimAmp);
        material.SetFloat("_Diff_Power", diffPower);
        material.SetColor("_Add_Color", addColor);
    }
}

/// <summary>Lets a button or an event take a track out of the cut-scene.</summary>
public sealed class DisableTrack : Component
{
    public string trackName = "";

    /// <summary>
    /// Looks for the cut-scene at the time of the call, and does nothing when there is none.
    /// </summary>
    public void DisabelTrack() => World.Find<GameCutscene>()?.DisableTrack(trackName);
}

/// <summary>Gives the speakers their own look back when it is destroyed.</summary>
public sealed class CutsceneMaterialController : Component
{
    public override void OnDestroyed() => World.Find<GameCutscene>()?.ChatBoxCharacterReset();
}
