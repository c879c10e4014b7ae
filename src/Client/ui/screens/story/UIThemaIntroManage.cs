/*
 * Runs a realm's intro as a list of timed steps and tells its ThemaIntroCtrl when the last is
 * over. SetThemaSequence loads the list and starts the lead-in, StartThemaIntroPlay shows the step
 * at currentSequence, and the countdown in Cor_StartThemeIntro or a skip leads to NextStep, which
 * shows the following step or ends the intro. Init must come first, as it sets the receiver of the
 * end. UIThemaCDNPathManage replaces the tables and the ending, so that the same stepping goes
 * round its list of realms.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.UPlayerSceneData;

namespace Kestrin.Client.Story;

/// <summary>Plays the steps of a realm's intro: each has a clip, a caption and perhaps a sound.</summary>
public class UIThemaIntroManage : UIBaseCtrl
{
    public ClipPlayer anim_ThemeIntro;
    public AudioSource? audio_ThemeSound;
    public Button? btn_Skip;
    public Label label_ThemaIntroDesc;
    public Typewriter typeWriter;
    public SceneObject object_BackGround;
    public SceneObject? object_Selvas,
        object_Myers,
        object_Inua,
        object_Jin,
        object_Traga,
        object_TopImg,
        object_BottomImg;

    UTable_ThemaIntro? themaIntroTable;
    /// <summary>
    /// True from the start of the intro, cleared by each change of step, and true again once the
    /// new step has lasted a frame.
    /// </summary>
    bool isAbleSkip;

    protected ThemaIntroCtrl? eventSender { get; set; }
    protected List<int> sequenceList { get; set; } = [];

    public int themaIntroID { get; protected set; }
    public int currentSequence { get; protected set; }
    /// <summary>
    /// 0 when currentSequence lies outside the list.
    /// </summary>
    public int themaSequenceID => sequenceList.ElementAtOrDefault(currentSequence);

    public virtual void Init(ThemaIntroCtrl inEventSender)
    {
        Prepare(inEventSender);
        ShowRealm(0);
        btn_Skip?.Clicked.Set(OnSkipBtn);
    }

    /// <summary>
    /// The part of the setup that both kinds of intro share; it leaves the realm art and the skip
    /// button to the caller.
    /// </summary>
    protected void Prepare(ThemaIntroCtrl inEventSender)
    {
        eventSender = inEventSender;
        object_BackGround.SetActive(false);
        label_ThemaIntroDesc.Text = "";
        typeWriter.Finish();
    }

    void ShowRealm(int themeID)
    {
        var theme = (EServerThema)themeID;
        object_Selvas?.SetActive(theme == EServerThema.Selvas_Hard);
        object_Myers?.SetActive(theme == EServerThema.Myers_Hard);
        object_Inua?.SetActive(theme == EServerThema.Inua_Hard);
        object_Jin?.SetActive(theme == EServerThema.Jin_Hard);
        object_Traga?.SetActive(theme == EServerThema.Tragar_Hard);
    }

    public virtual void SetThemaSequence(int inThemaID)
    {
        ABGMModuleComponent.instance?.OnStopBGM(isImmedStop: false);
        currentSequence = 0;
        themaIntroID = inThemaID;
        themaIntroTable = Tables.GetThemaIntroTable(inThemaID);
        sequenceList = themaIntroTable?.GetThemaSequenceList() ?? [];
        // An intro without steps ends at once, so that the opener still gets its signal.
        if (sequenceList.Count == 0)
        {
            EndThemaIntro();
            return;
        }
        ShowRealm(inThemaID);
        // A skip is already possible during the lead-in and then moves on to the second step.
        isAbleSkip = true;
        StartTask(Cor_FirstIntroSetting());
    }

    /// <summary>
    /// The background appears after 2 seconds; music and the first step follow after 3.
    /// </summary>
    protected virtual IEnumerator Cor_FirstIntroSetting()
    {
        yield return Wait.Seconds(2);
        object_BackGround.SetActive(true);
        yield return Wait.Seconds(1);
        // A missing or unreadable number means no music.
        if (int.TryParse(themaIntroTable?.bgm_id, out var music))
            ABGMModuleComponent.instance?.OnPlayBGM(music, isLoop: false, isImmedPlay: true);
        // Whoever has pressed "Next" meanwhile is further on.
        if (currentSequence == 0)
            StartThemaIntroPlay();
    }

    protected virtual void StartThemaIntroPlay()
    {
        var step = Tables.GetThemaSequenceTable(themaSequenceID);
        audio_ThemeSound?.Stop();
        if (int.TryParse(step?.sequence_sound, out var sound) && sound != 0)
            UGameStatices.PlaySoundFX(Object, sound);
        Play(step, Tables.GetGameStringTableText(step?.string_id ?? 0));
    }

    protected void Play(UTable_ThemaSequence? step, string caption)
    {
        // The old caption's typing is ended before the text changes, and typing starts over once
        // the new text is in place.
        typeWriter.Finish();
        label_ThemaIntroDesc.Text = caption;
        typeWriter.Restart();
        if (step != null && !UGameStatices.IsNullString(step.sequence_animation))
            anim_ThemeIntro.Replay(step.sequence_animation);
        // Restarting replaces a countdown that is still running; two at once would advance the
        // steps twice. A missing step counts as 0 seconds and so passes straight on.
        RestartTask(nameof(Cor_StartThemeIntro), step?.sequence_time ?? 0);
    }

    protected IEnumerator Cor_StartThemeIntro(float seconds)
    {
        // A skip counts once in a frame.
        for (double left = seconds; left > 0; left -= Clock.Delta)
        {
            yield return null;
            // Set after the first wait, so a second press in the frame of a skip finds it still
            // false.
            isAbleSkip = true;
        }
        NextStep();
    }

    public void OnSkipBtn()
    {
        if (isAbleSkip)
            EndSequence();
    }

    void EndSequence()
    {
        // The countdown has to stop first, or it would later move on from a step that is no longer
        // its own.
        StopTask(nameof(Cor_StartThemeIntro));
        NextStep();
    }

    void NextStep()
    {
        isAbleSkip = false;
        currentSequence++;
        // With three steps the index runs 0, 1, 2; reaching 3 ends the intro.
        if (currentSequence < sequenceList.Count)
            StartThemaIntroPlay();
        else
            EndThemaIntro();
    }

    protected virtual void EndThemaIntro() => eventSender?.EndThemeIntro();
}

/// <summary>Plays realm after realm without end, from the launcher's tables and texts.</summary>
public sealed class UIThemaCDNPathManage : UIThemaIntroManage
{
    public int[] ThemaGroupIds;

    /// <summary>One for each of <see cref="ThemaGroupIds"/>.</summary>
    public SceneObject[] ThemaObjects = [];

    /// <summary>
    /// Index into both ThemaGroupIds and ThemaObjects, kept from realm to realm.
    /// </summary>
    int currentGroupIndex;

    /// <summary>
    /// Starts the first realm by itself, with one looping sound under all realms, and doesn't wire
    /// the skip button.
    /// </summary>
    public override void Init(ThemaIntroCtrl inEventSender)
    {
        Prepare(inEventSender);
        audio_ThemeSound?.Loop = true;
        audio_ThemeSound?.Play();
        SetThemaSequence(ThemaGroupIds[currentGroupIndex]);
    }

    public override void SetThemaSequence(int inThemaID)
    {
        currentSequence = 0;
        themaIntroID = inThemaID;
        sequenceList = Tables.GetCDNThemaTable(inThemaID)?.GetThemaSequenceList() ?? [];
        foreach (var (i, art) in ThemaObjects.Index())
            art.SetActive(i == currentGroupIndex);
        StartTask(Cor_FirstIntroSetting());
    }

    /// <summary>
    /// A shorter lead-in: the background shows immediately and the first step follows after a
    /// second.
    /// </summary>
    protected override IEnumerator Cor_FirstIntroSetting()
    {
        object_BackGround.SetActive(true);
        yield return Wait.Seconds(1);
        StartThemaIntroPlay();
    }

    protected override void StartThemaIntroPlay()
    {
        var step = Tables.GetCDNThemaSequenceTable(themaSequenceID);
        Play(step, Tables.GetAppStringTableText(step?.string_id ?? 0));
    }

    /// <summary>
    /// Instead of reporting an end it moves on to the next realm: with three groups the index goes
    /// 0, 1, 2 and back to 0. Without art objects it stops after the first realm.
    /// </summary>
    protected override void EndThemaIntro()
    {
        if (ThemaObjects.Length == 0)
            return;
        currentGroupIndex = (currentGroupIndex + 1) % ThemaGroupIds.Length;
        SetThemaSequence(ThemaGroupIds[currentGroupIndex]);
    }

    public override void OnDisabled() => audio_ThemeSound.Alive()?.Stop();

    public override void OnDestroyed()
    {
        Array.ForEach(ThemaObjects, World.Destroy);
        base.OnDestroyed();
    }
}
