/*
 * Shows the cut-scene's words, either as captions that fade or as chat boxes that wait for the
 * player. CutSceneLabel makes a label on entry, styles it through CutScneLabelInfo, plays its
 * voices and sets its alpha at each update. ChatBox pauses the cut-scene, lights up the speaker
 * and hands the texts to a ChatBoxController, which types them. Updates go on during the pause,
 * and there a tap finishes the typing or resumes the cut-scene. Both clips remove what they made
 * in Clear.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What a <see cref="CutSceneLabel"/> says, and how it looks.</summary>
[AuthoredRecord]
public sealed class CutScneLabelInfo
{
    /// <summary>A row of the cut-scenes' texts; with 0 <see cref="text"/> is shown.</summary>
    public int stringTableID;
    public string text = "";
    /// <summary>
    /// The height is used only when overflow is not ResizeHeight; the width always is.
    /// </summary>
    public int fontSize = 15,
        linewidth = 1280,
        lineheight = 720;
    public bool applyGradient;
    public Color gradientTop = Color.White,
        gradientBottom = Color.White,
        color = Color.White,
        effectColor = Color.White;
    public TweenMethod interpolation = TweenMethod.EaseInOut;
    public Overflow overflow = Overflow.ResizeHeight;
    public TextEffect effectStyle;
    public Material? material;
    public Vector3 position;

    /// <summary>
    /// Set by the clip on entry and not cleared when the widget is destroyed, so check that it
    /// lives before use.
    /// </summary>
    public Label? label { get; set; }

    /// <summary>
    /// Sets the style only; the text is set by CutSceneLabel before this call.
    /// </summary>
    public void SetValue()
    {
        if (!label.Lives())
            return;
        label.Gradient = applyGradient;
        label.GradientTop = gradientTop;
        label.GradientBottom = gradientBottom;
        label.FontSize = fontSize;
        label.Color = color;
        label.Overflow = overflow;
        label.Width = linewidth;
        label.Transform.LocalPosition = position;
        label.Effect = effectStyle;
        label.EffectColor = effectColor;
        label.OwnMaterial = material;
        // With ResizeHeight the label takes its height from the text, so a fixed one is set only
        // for the other modes.
        if (overflow != Overflow.ResizeHeight)
            label.Height = lineheight;
    }
}

/// <summary>A text that fades in and out, spoken by the voices of its row.</summary>
public sealed class CutSceneLabel : GameClip
{
    public CutScneLabelInfo labelInfo = new();

    /// <summary>
    /// One object for each voice of the row. Clear destroys them, so a voice longer than the clip
    /// is cut off.
    /// </summary>
    readonly List<SceneObject> audioObjects = [];
    SceneObject? labelObject;

    /// <summary>
    /// With these defaults the text fades for 0.25 seconds at each end and stands in full for 1.5.
    /// </summary>
    public override float Length { get; set; } = 2;
    public override float BlendIn { get; set; } = 0.25f;
    public override float BlendOut { get; set; } = 0.25f;
    public override string Label => $"<i>'{labelInfo.text}'</i>";

    public override void OnEnter()
    {
        // Keeps a widget that is still there if the clip is entered again without a Clear.
        labelObject ??= GameCutscene.AddWidget(Story.UiRoot2DLabelPanel, "CutSceneLabel");
        labelInfo.label = labelObject?.Get<Label>();
        labelInfo
            .label
            ?.Text = labelInfo.stringTableID == 0 ? labelInfo.text : Tables.GetCutsceneTableText(labelInfo.stringTableID);
        labelInfo.SetValue();
        if (!UGameStatices.IsPlayVoice())
            return;
        // All voices of the row start together. An id of 0, an unknown row or a missing sound is
        // passed over.
        foreach (var id in Tables.GetCutsceneStringTable(labelInfo.stringTableID)?.voices ?? [])
        {
            if (id == 0 || Tables.GetVoiceTable(id) is not { } row || row.GetAudioClip() is not { } clip)
                continue;
            audioObjects.Add(new SceneObject(clip.Name));
            GameCutscene.Speak(audioObjects[^1].Add<AudioSource>(), row, clip);
        }
    }

    /// <summary>
    /// Scales the colour's own alpha, so a colour at 0.8 with an eased weight of 0.5 shows at 0.4,
    /// and the text never gets stronger than it was authored.
    /// </summary>
    public override void OnUpdate(float time) =>
        labelInfo.label.Alive()?.Alpha = labelInfo.color.A * Tween.Ease(Weight(time), labelInfo.interpolation);

    protected override void Clear()
    {
        World.Destroy(labelObject);
        labelObject = null;
        audioObjects.ForEach(World.Destroy);
        audioObjects.Clear();
    }
}

/// <summary>A line that is typed into a box. The cut-scene waits: a tap completes the line, and the next one goes on.</summary>
public sealed class ChatBox : GameClip
{
    /// <summary>0 puts the name on the left, all else on the right.</summary>
    public int type;

    /// <summary>A game text, and a row of the cut-scenes' texts. With 0 the texts below are shown.</summary>
    public int characterStringID,
        stringID;
    public string nameText = "",
        scriptText = "";

    /// <summary>The speaker lights up.</summary>
    public bool isCharacterColor = true;

    ChatBoxController? controller;

    /// <summary>How the cut-scene knows the speaker.</summary>
    public string CharacterName => Actor?.Name ?? nameText;

    /// <summary>
    /// Of the touches only the first counts, and only in the frame in which it begins.
    /// </summary>
    static bool IsTapped =>
        Input.ButtonDown()
        || Input.Touches is [{ Phase: TouchPhase.Began }, ..]
        || Input.Down(Key.Space)
        || Input.Down(Key.Enter);

    public override void OnEnter()
    {
        // Searched for before the new box is made, as the search could otherwise find the new one.
        World.Find<ChatBoxController>()?.Destroy();
        controller = GameCutscene.AddWidget(Story.Page, "ChatBox")?.Get<ChatBoxController>();
        // Returns before the pause: without a box no tap could resume the cut-scene.
        if (controller == null)
            return;
        Cutscene.Pause();
        if (isCharacterColor)
            Story.Highlight(CharacterName);
        // Only the first voice is spoken. A line without one passes 0.
        Story.Speak(Tables.GetCutsceneStringTable(stringID)?.voices.FirstOrDefault() ?? 0);
        controller.SetData(
            type,
            characterStringID == 0 ? nameText : Tables.GetGameStringTableText(characterStringID),
            stringID == 0 ? scriptText : Tables.GetCutsceneTableText(stringID)
        );
    }

    public override void OnUpdate(float time)
    {
        // The flag lies on the cut-scene because chat boxes share it: the tap that ends one line
        // must not also complete the next. It is updated before the checks below, so a tap made
        // while a popup is open is used up too.
        var isNewTap = IsTapped && !Story.isChatBoxSkip;
        Story.isChatBoxSkip = IsTapped;
        if (!isNewTap || !Cutscene.IsPaused || Manager.IsSkipPopup || UIBaseCtrl.GetActivePopup() != null)
            return;
        // The first tap shows the whole line and a second one goes on. A box without a typewriter
        // goes on at once.
        if (controller?.typewriterEffect is { IsTyping: true } typewriter)
            typewriter.Finish();
        else
            Cutscene.Resume();
    }

    protected override void Clear()
    {
        // A clip that has no box, or has already cleared it, must not take the light from another
        // line's speaker.
        if (controller == null)
            return;
        // The next chat box may already have destroyed this one.
        World.Destroy(controller.Alive()?.Object);
        controller = null;
        Story.ChatBoxCharacterReset();
    }
}

public sealed class ChatBoxController : Component
{
    public Label scriptLabel,
        nameLabelLeft,
        nameLabelRight;
    public SceneObject nameObjectLeft,
        nameObjectRight,
        nextObject;

    public Typewriter? typewriterEffect { get; private set; }

    public override void OnCreated() => typewriterEffect = Below<Typewriter>();

    public void SetData(int type, string inName, string inScript)
    {
        // Looked up again, so that SetData doesn't depend on OnCreated having run.
        typewriterEffect = Below<Typewriter>();
        nameObjectLeft.SetActive(type == 0);
        nameObjectRight.SetActive(type != 0);
        (type == 0 ? nameLabelLeft : nameLabelRight).Text = inName;
        nextObject.SetActive(false);
        scriptLabel.Text = inScript;
        // Comes last, so that the typing starts on the new text.
        typewriterEffect?.Restart();
    }

    public override void OnFrame()
    {
        // True after the typing has run out as well as after a tap has finished it.
        if (typewriterEffect is { IsTyping: false })
            nextObject.SetActive(true);
    }

    /// <summary>A frame later, when the next box is there.</summary>
    public void Destroy() => StartTask(DestroySoon());

    IEnumerator DestroySoon()
    {
        yield return null;
        World.Destroy(Object);
    }
}
