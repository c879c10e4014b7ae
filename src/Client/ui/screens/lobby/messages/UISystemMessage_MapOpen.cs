using System.Collections;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.USoundDefine;

namespace Kestrin.Client.Lobby;

/// <summary>Names the maps and stages that have opened, one after another. Repeated battles stop meanwhile.</summary>
public sealed class UISystemMessage_MapOpen : SlidingMessage
{
    public Label label_MapOpenDec;

    readonly Queue<string> mapOpenMessageList = [];
    bool isShown;

    static UPlayerSceneData Scenes => Player.playerSceneData;

    public void StartShowMapOpenDec()
    {
        SetMapInfoMessage();
        if (isShown || mapOpenMessageList.Count == 0)
            return;
        isShown = Scenes.isPopupOpen = true;
        StartTask(nameof(Show));
    }

    void SetMapInfoMessage()
    {
        foreach (var opened in Scenes.showMapInformation)
            if (TextOf(opened) is { } text)
                mapOpenMessageList.Enqueue(text);
        Scenes.showMapInformation.Clear();
    }

    static string? TextOf(UPlayerSceneData.MapShowStruct opened)
    {
        var tables = Tables;
        if (opened.isThema)
            return tables.GetThemaGroupTable(opened.stageID) is { } theme
                ? MapParts.NameWithDifficulty(theme) + tables.GetGameStringTableText(TextKey.IsOpenHaveALook)
                : null;
        return tables.GetStageEnterTable(opened.stageID) is { } stage
            ? stage.GetStageNameGrade() + tables.GetGameStringTableText(TextKey.NewStageIsOpenHaveALook)
            : null;
    }

    IEnumerator Show()
    {
        PutOutside();
        // Windows that open now come first: behind them nobody could read it.
        do yield return null;
        while (Player.achieveManager.isDisableNotice);
        Scenes.isPopupOpen = true;
        while (mapOpenMessageList.TryDequeue(out var text))
        {
            // The one before leaves during this pause.
            UGameStatices.Play2DSound(ESoundID.MapOpenAlarm);
            yield return Wait.Seconds(SlideTime);
            label_MapOpenDec.Text = text;
            yield return Slide();
        }
        yield return Wait.Seconds(SlideTime);
        EndShowMapOepn();
    }

    void EndShowMapOepn()
    {
        object_MapOpenWindow.SetActive(false);
        isShown = false;
        // The player may have gone already when the whole world ends.
        Player?.playerSceneData.isPopupOpen = false;
    }

    /// <summary>The bar was hidden or destroyed before the last one had left.</summary>
    public override void OnDisabled()
    {
        if (isShown)
            EndShowMapOepn();
    }
}
