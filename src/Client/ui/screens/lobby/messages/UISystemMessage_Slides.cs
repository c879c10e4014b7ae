/*
 * Passes short texts through one sliding bar, one after another. ShowTutorialEnd and
 * StartShowMapOpenDec both hand their texts to Show, which queues them and starts the Slides task
 * if none is running. A running task picks up later texts by itself.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Short messages that slide in from the left and out again, while everything else goes on.</summary>
public sealed class UISystemMessage_Slides : UIBaseCtrl
{
    const float SlideTime = 0.5f,
        ShowTime = 2; // seconds
    const int MapOpened = TextKey.IsOpenHaveALook,
        StageOpened = TextKey.NewStageIsOpenHaveALook;

    public SceneObject object_MapOpenWindow;
    public Label label_MapOpenDec;
    public float moveWay = 1000;

    /// <summary>Text for the end of a tutorial.</summary>
    public string endText = "";

    /// <summary>
    /// Both kinds of message share the queue, so each text carries its own flag.
    /// </summary>
    readonly Queue<(string Text, bool IsMapNews)> texts = [];
    TaskHandle? showing;

    static UPlayerSceneData Scenes => Player.playerSceneData;

    public override void OnCreated() => object_MapOpenWindow.SetActive(false);

    public void ShowTutorialEnd() => Show([endText], isMapNews: false);

    public void StartShowMapOpenDec()
    {
        if (Scenes.showMapInformation.Count == 0)
            return;
        // ToArray reads the list before it is cleared. A lazy query would run only inside Show and
        // find nothing. OfType drops the nulls of entries that the tables don't know.
        var opened = Scenes.showMapInformation.Select(TextOf).OfType<string>().ToArray();
        Scenes.showMapInformation.Clear();
        Show(opened, isMapNews: true);
    }

    static string? TextOf(UPlayerSceneData.MapShowStruct opened)
    {
        var tables = Tables;
        if (opened.isThema)
            return tables.GetThemaGroupTable(opened.stageID) is { } theme
                ? tables.GetGameStringTableText(theme.ui_string) + tables.GetGameStringTableText(MapOpened)
                : null;
        return tables.GetStageEnterTable(opened.stageID) is { } stage
            ? stage.GetStageNameGrade() + tables.GetGameStringTableText(StageOpened)
            : null;
    }

    /// <param name="isMapNews">Only these sound, and stop a repeated battle.</param>
    void Show(IEnumerable<string> more, bool isMapNews)
    {
        foreach (var text in more)
            texts.Enqueue((text, isMapNews));
        // True before the first start, when showing is null, and after a task has ended. Two tasks
        // at once would fight over the bar.
        if (showing is not { IsDone: false } && texts.Count > 0)
            showing = StartTask(Slides());
    }

    IEnumerator Slides()
    {
        var outside = new Vector3(-moveWay, 0, 0);
        var inside = Vector3.Zero;
        var hadMapNews = false;
        // Moved outside before it becomes visible, or it would flash up where it was last.
        object_MapOpenWindow.Transform.LocalPosition = outside;
        object_MapOpenWindow.SetActive(true);
        while (texts.TryDequeue(out var slide))
        {
            if (slide.IsMapNews)
            {
                hadMapNews = true;
                Scenes.isPopupOpen = true;
                UGameStatices.Play2DSound(ESoundID.MapOpenAlarm);
            }
            label_MapOpenDec.Text = slide.Text;
            TweenPosition.Begin(object_MapOpenWindow, SlideTime, inside).Method = TweenMethod.EaseOut;
            // The time counts from the start of the slide in: 0.5 seconds moving and 1.5 at rest.
            // With 0.5 to leave, each text takes 2.5 seconds, so three take 7.5.
            yield return Wait.Seconds(ShowTime);
            TweenPosition.Begin(object_MapOpenWindow, SlideTime, outside).Method = TweenMethod.EaseIn;
            yield return Wait.Seconds(SlideTime);
        }
        object_MapOpenWindow.SetActive(false);
        // Released only after the last text, and only if map news has set it here. A tutorial text
        // alone leaves the flag as it was.
        if (hadMapNews)
            Scenes.isPopupOpen = false;
    }
}
