/*
 * Plays an episode's talk row by row and then moves on to its battle or the lobby. PostAwake
 * gathers the rows and readies the two helpers, and StartChronicleMode presents the first row.
 * UIChronicleScriptProcess types the row's text while UIActiveUnitProcess shows and lights its
 * portraits. Once the text is out or skipped, OnEndScript is sent back and the next button
 * appears, whose click moves rowIndex on or ends the talk. Both helpers need their PostAwake
 * before a row is handed to them.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Leads through the rows of an episode's talk, and from the last one to its battle or to the lobby.</summary>
public sealed class UChronicleEpisodeProcess : Component
{
    const float NextButtonDelay = 0.2f,
        FadeOutWait = 0.8f,
        ShakeScale = 10;

    public UIChronicleScriptProcess iScriptProcess;
    public UIActiveUnitProcess iUnitProcess;
    public Button iNextBtn,
        iSkipBtn,
        iBackBtn;
    public AudioClip? nextBtnSound;

    /// <summary>Shows the place that a row names.</summary>
    public TextureWidget? background;

    List<UTable_ChronicleEp> rows = [];
    int rowIndex;
    bool isLeaving;

    public int episodeID { get; private set; }
    /// <summary>
    /// Null only while there are no rows, since rowIndex moves on only when a next row exists.
    /// </summary>
    public UTable_ChronicleEp? chronicleEpTable => rows.ElementAtOrDefault(rowIndex);
    public int nextID => rows.ElementAtOrDefault(rowIndex + 1)?.id ?? 0;

    /// <summary>A row is being presented.</summary>
    public bool isScripting { get; private set; }

    static UChronicleHUD? Hud => UChronicleInfo.instance?.chronicleHud;

    /// <summary>A talk ends before a row that is missing or has been there already.</summary>
    public static List<UTable_ChronicleEp> Chain(UTable_ChronicleEp? first)
    {
        var chain = new List<UTable_ChronicleEp>();
        // Without the Contains check, rows that lead back to each other would be added forever.
        // Rows 1, 2, 3 with 3 pointing to 2 give the chain 1, 2, 3.
        for (var row = first; row != null && !chain.Contains(row); row = Tables.GetChronicleEpTable(row.next_talk_id))
            chain.Add(row);
        return chain;
    }

    public void PostAwake()
    {
        episodeID = Player.playerSceneData.startChronicleEpisodeTableID;
        rows = Chain(Tables.GetChronicleEpTable(episodeID));
        // Wired before the check for a first row, so that the player can still leave when the
        // episode has none.
        iBackBtn.Clicked.Set(OnBackBtn);
        if (chronicleEpTable is not { } first)
            return;
        iNextBtn.Clicked.Set(OnNextBtn);
        iSkipBtn.Clicked.Set(OnSkipScriptBtn);
        iUnitProcess.PostAwake(first);
        // Passes its own object along, because that is where the text component sends OnEndScript.
        iScriptProcess.PostAwake(Object, first);
        iNextBtn.Get<ClickSound>()?.Clip = nextBtnSound;
        iNextBtn.Object.SetActive(false);
    }

    public void StartChronicleMode() => SettingChronicleScript();

    void SettingChronicleScript()
    {
        if (chronicleEpTable is not { } row)
            return;
        // Set before the text starts, as OnEndScript is what clears it again.
        isScripting = true;
        ShowButtons(next: false, skip: true);
        iScriptProcess.SetScript(row);
        ScriptEffect();
        iUnitProcess.SetUnitImg(row);
        if (Tables.GetGameImgTable(row.back_ground_img_id) is { } place)
            background?.Picture = place.GetImgTexture();
        if (row.game_bgm_table_id != 0)
            ABGMModuleComponent.instance?.OnPlayBGM(row.game_bgm_table_id);
    }

    void ShowButtons(bool next, bool skip)
    {
        iNextBtn.Object.SetActive(next);
        iSkipBtn.Object.SetActive(skip);
    }

    /// <summary>
    /// Handles only the fade-in and the shake. A fade-out belongs to leaving a row and is played
    /// from OnNextBtn.
    /// </summary>
    public void ScriptEffect()
    {
        if (chronicleEpTable is not { } row)
            return;
        if (row.fade == EFadeInOut.FadeIn)
            Hud?.FadeInOut(EFadeInOut.FadeIn);
        if (!UGameStatices.IsNullString(row.camera))
            RestartTask(nameof(StartShakeEffect), row.camera);
    }

    /// <summary>
    /// Takes the swing from the resource at the path and moves this component's own transform by
    /// it, frame by frame, until the shake's duration is used up. A path without a UUIObjectShake
    /// does nothing.
    /// </summary>
    IEnumerator StartShakeEffect(string path)
    {
        if (UResourceDelegator.LoadResource<SceneObject>(path)?.Get<UUIObjectShake>() is not { } shake)
            yield break;
        var modifier = Object.GetOrAdd<UUIObjectModifier_Shake>();
        // The modifier stays on the object between rows, so what an earlier shake left in it is
        // cleared first.
        modifier.ClearShake();
        modifier.AddCameraShake(shake, ShakeScale);
        for (double left = shake.OscillationDuration; left > 0; left -= Clock.Delta)
        {
            Transform.LocalPosition = modifier.OnUpdateShake(Transform.LocalRotation);
            yield return null;
        }
        // The last offset would otherwise remain. This takes for granted that the object rests at
        // local zero.
        Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>
    /// Called by name through Send from EndScriptDirection, whether the text ran out or was
    /// skipped.
    /// </summary>
    public void OnEndScript()
    {
        iSkipBtn.Object.SetActive(false);
        isScripting = false;
        RestartTask(nameof(ShowNextBtn));
    }

    IEnumerator ShowNextBtn()
    {
        yield return Wait.Seconds(NextButtonDelay);
        iNextBtn.Object.SetActive(true);
    }

    public void OnSkipScriptBtn()
    {
        if (!isScripting)
            return;
        // Both buttons go before the skip, because the skip itself leads to OnEndScript, which
        // brings the next button back after its delay.
        ShowButtons(next: false, skip: false);
        iScriptProcess.SkipScripDirection();
    }

    public void OnNextBtn()
    {
        if (isScripting || chronicleEpTable is not { } left)
            return;
        if (nextID == 0)
        {
            EndChrocnicleMode(left);
            return;
        }
        // Set here and not only when the row is presented: during the wait for a fade-out, a
        // second click would otherwise pass over a row.
        isScripting = true;
        rowIndex++;
        // Looks at the row being left, not at the one rowIndex now points to.
        if (left.fade == EFadeInOut.FadeOut)
            StartTask(StartWaitingFadeIn());
        else
            SettingChronicleScript();
    }

    IEnumerator StartWaitingFadeIn()
    {
        ShowButtons(next: false, skip: false);
        Hud?.FadeInOut(EFadeInOut.FadeOut);
        // The old row stays up while the screen darkens; the new one is set only after this wait.
        yield return Wait.Seconds(FadeOutWait);
        SettingChronicleScript();
    }

    public override void OnFrame()
    {
        // An open popup takes the key first. Only when none was closed does the key leave the
        // talk.
        if (!BackKey.IsPressed || BackKey.CloseTopPopup())
            return;
        BackKey.Sound();
        OnBackBtn();
    }

    public void OnBackBtn() => Leave(ESceneModeType.Scene_Lobby, UGameStatices.CONST_LobbySceneName);

    /// <summary>
    /// An ID below 1 means that the episode has no battle and leads to the lobby. Both table rows
    /// are looked up before anything is written, so playerSceneData changes only when the battle
    /// can be loaded.
    /// </summary>
    void EndChrocnicleMode(UTable_ChronicleEp last)
    {
        var id = last.chronicle_scene_info_table_id;
        if (id < 1)
            OnBackBtn();
        else if (Tables.GetChronicleSceneInfoTable(id) is not { } battle)
            Log.Error($"ChronicleSceneTableID : {id}");
        else if (Tables.GetStageScene(battle.thema_scene_info_table_id) is not { } zone)
            Log.Error($"StageSceneID : {battle.thema_scene_info_table_id}");
        else
        {
            // UGameplayInfo_Chronicle reads this ID when its scene wakes, so it must be written
            // before the scene change.
            Player.playerSceneData.chronicleSceneInfoTableID = id;
            Player.playerSceneData.firstStageSceneTableID = zone.id;
            // The group of the last raid would bring its bonuses along.
            Player.playerSceneData.stageGroupID = 0;
            Leave(ESceneModeType.Scene_InGameChronicle, zone.scene_file);
        }
    }

    void Leave(ESceneModeType mode, string scene)
    {
        // Only the first departure counts. A back key pressed after the battle was chosen can't
        // redirect the loading.
        if (!isLeaving)
            Player.SetLoadingToNextScene(mode, scene);
        isLeaving = true;
    }
}

/// <summary>The four portraits of a talk. The speaker's is lit.</summary>
public sealed class UIActiveUnitProcess : Component
{
    const float Seconds = 0.3f,
        SlideWay = 50;

    public TextureWidget iUnitImg_1,
        iUnitImg_2,
        iUnitImg_3,
        iUnitImg_4;

    /// <summary>The tint of those who listen.</summary>
    public Color backColor;

    /// <summary>
    /// Pictures by image ID for the whole talk, filled once in PostAwake. An ID without a table row
    /// is kept with null.
    /// </summary>
    readonly Dictionary<int, Picture?> imgPool = [];
    /// <summary>
    /// The image ID that each portrait shows, 0 for a hidden one. SetUnitImg compares against it,
    /// so that a portrait which stays doesn't slide in again.
    /// </summary>
    readonly int[] currentImgID = new int[4];
    TextureWidget[] unitImg = [];
    /// <summary>
    /// Where the portraits stand at rest, read before any of them slides. Each slide starts beside
    /// its place and ends on it.
    /// </summary>
    Vector3[] places = [];
    int currentActiveImgID;

    static int[] ImagesOf(UTable_ChronicleEp row) => [row.unit_img_1, row.unit_img_2, row.unit_img_3, row.unit_img_4];

    public void PostAwake(UTable_ChronicleEp first)
    {
        InitImgSetting();
        foreach (var id in UChronicleEpisodeProcess.Chain(first).SelectMany(ImagesOf).Distinct().Where(id => id != 0))
            imgPool[id] = Tables.GetGameImgTable(id)?.GetImgTexture();
    }

    void InitImgSetting()
    {
        unitImg = [iUnitImg_1, iUnitImg_2, iUnitImg_3, iUnitImg_4];
        places = [.. unitImg.Select(portrait => portrait.Transform.LocalPosition)];
        foreach (var portrait in unitImg)
            portrait.Object.SetActive(false);
        Array.Clear(currentImgID);
    }

    public void SetUnitImg(UTable_ChronicleEp row)
    {
        // With 3, 0, 5, 0 shown and a row of 3, 7, 0, 0, the first portrait stays, the second
        // slides in, the third is hidden and the fourth stays hidden.
        foreach (var (i, id) in ImagesOf(row).Index())
        {
            if (id != currentImgID[i])
                SetUnitImgByTableID(i, id);
            currentImgID[i] = id;
        }
        SetActiveUnitImg(row.front_unit_img);
    }

    void SetUnitImgByTableID(int index, int id)
    {
        var portrait = unitImg[index];
        portrait.Object.SetActive(id != 0);
        if (id == 0)
            return;
        portrait.Picture = imgPool.GetValueOrDefault(id);
        ShowUnitImg(portrait, places[index]);
    }

    static void ShowUnitImg(TextureWidget portrait, Vector3 place)
    {
        // Starts to the left of its place, by a way that follows its scale: at x 200 and scale 0.8
        // it starts at 160 and slides 40 to the right.
        portrait.Transform.LocalPosition = place - Vector3.UnitX * SlideWay * portrait.Transform.LocalScale.X;
        portrait.Alpha = 0;
        TweenPosition.Begin(portrait.Object, Seconds, place).Method = TweenMethod.EaseIn;
        TweenAlpha.Begin(portrait.Object, Seconds, 1).Method = TweenMethod.EaseIn;
    }

    /// <param name="speaker">From 1; 0 for nobody.</param>
    void SetActiveUnitImg(int speaker)
    {
        // A fade still running would go on lighting the previous speaker after the loop below has
        // dimmed everyone. The name must match the one given to StartTask.
        StopTask(nameof(ActorUnitColor));
        foreach (var portrait in unitImg)
            Tint(portrait, backColor);
        // Speaker 0 asks for index -1 and finds nobody, so all stay dimmed. currentActiveImgID
        // keeps its value then, and the same speaker is lit without a fade after such a row.
        if (unitImg.ElementAtOrDefault(speaker - 1) is not { } lit)
            return;
        if (speaker == currentActiveImgID)
            Tint(lit, Color.White);
        else
            StartTask(ActorUnitColor(lit), nameof(ActorUnitColor));
        currentActiveImgID = speaker;
    }

    IEnumerator ActorUnitColor(TextureWidget portrait)
    {
        for (var time = 0.0; time < Seconds; time += Clock.Delta)
        {
            Tint(portrait, Color.Lerp(backColor, Color.White, (float)time / Seconds));
            yield return null;
        }
        // The loop ends before its share is sure to reach 1, so full white is set here.
        Tint(portrait, Color.White);
    }

    /// <summary>Keeps the alpha, as the portrait may still be coming in.</summary>
    static void Tint(Widget portrait, Color color) => portrait.Color = color with { A = portrait.Alpha };
}

/// <summary>The name plates of a talk, and its text, which is typed out.</summary>
public sealed class UIChronicleScriptProcess : Component
{
    const int NoPlate = -1,
        LeftPlate = 0,
        RightPlate = 1;

    public SceneObject iLeftNameObject,
        iRightNameObject,
        iTalkScriptObject;
    public Label iLeftUnitName,
        iRightUnitName,
        iTalkScript;

    /// <summary>Holds the whole text from the start, for whatever takes its size from it.</summary>
    public Label? iTotalTalkScript;
    public AudioClip? textSound;

    /// <summary>Seconds before the first letter of the talk.</summary>
    public float iScriptShowSpeed;

    SceneObject? eventSendObject;
    string talkString = "";
    /// <summary>
    /// The seconds between two letters, and the countdown to the next one, which may fall below 0
    /// and carries the rest over.
    /// </summary>
    float scriptShowSpeed,
        currentTime;
    /// <summary>
    /// How many characters the next step will show, which is one more than the last step showed, or
    /// two more after a line break.
    /// </summary>
    int currentTextCount;

    public bool isScripting { get; private set; }

    public void PostAwake(SceneObject inEventSendObject, UTable_ChronicleEp first)
    {
        eventSendObject = inEventSendObject;
        iLeftNameObject.SetActive(false);
        iRightNameObject.SetActive(false);
        iTalkScriptObject.SetActive(false);
        scriptShowSpeed = iScriptShowSpeed;
        Object.GetOrAdd<AudioSource>().Clip = textSound;
    }

    public void SetScript(UTable_ChronicleEp row)
    {
        // Speakers 1 and 2 have their name on the left plate, later ones on the right, and 0 has
        // no plate.
        SetScript(
            Tables.GetGameStringTableText(row.note_string),
            row.title_string == 0 ? "" : Tables.GetGameStringTableText(row.title_string),
            row.front_unit_img switch
            {
                0 => NoPlate,
                1 or 2 => LeftPlate,
                _ => RightPlate,
            }
        );
        // Set after the text has started, so the wait before a row's first letter is still the
        // speed of the row before it, or iScriptShowSpeed for the first row.
        scriptShowSpeed = row.string_speed;
    }

    public void SetScript(string inScriptString, string inTitleName, int inTitleType)
    {
        talkString = inScriptString;
        iTalkScript.Text = "";
        iTotalTalkScript?.Text = inScriptString;
        iLeftUnitName.Text = iRightUnitName.Text = inTitleName;
        currentTextCount = 0;
        currentTime = scriptShowSpeed;
        StartDirection(inTitleName == "" ? NoPlate : inTitleType);
    }

    void StartDirection(int plate)
    {
        iLeftNameObject.SetActive(plate == LeftPlate);
        iRightNameObject.SetActive(plate == RightPlate);
        iTalkScriptObject.SetActive(true);
        isScripting = true;
    }

    /// <summary>
    /// Takes one step a frame at most. For "Hi!" the first step shows nothing, the second "H", the
    /// third "Hi", and as the count has then reached 3, EndScriptDirection shows the whole text at
    /// once. An empty text ends at its first step.
    /// </summary>
    public override void OnFrame()
    {
        if (!isScripting)
            return;
        currentTime -= (float)Clock.Delta;
        if (currentTime >= 0)
            return;
        // Sounds at every second step only. Passing over a line break adds two and so keeps the
        // rhythm.
        if (currentTextCount % 2 == 1)
            Get<AudioSource>()?.PlayOnce(textSound, UClientGameDataUtil.clientData.effectVolume);
        // A line break is written with two characters, of which one alone must never show.
        if (talkString.ElementAtOrDefault(currentTextCount) == '\\')
            currentTextCount += 2;
        else
            iTalkScript.Text = talkString[..currentTextCount++];
        // What a frame was too long counts for the next letter: the text runs equally fast with 30 frames a second.
        if (currentTextCount < talkString.Length)
            currentTime += scriptShowSpeed;
        else
            EndScriptDirection();
    }

    public void SkipScripDirection()
    {
        if (isScripting)
            EndScriptDirection();
    }

    void EndScriptDirection()
    {
        // Cleared before the message goes out, so that OnFrame and a further skip find nothing
        // left to end.
        isScripting = false;
        iTalkScript.Text = talkString;
        eventSendObject?.Send(nameof(UChronicleEpisodeProcess.OnEndScript));
    }
}
