using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant.Balloon;

/// <summary>
/// The assistant's speech balloon: it can say what could be done now, or a tip about the screen. Below the top bar it keeps
/// silent, since the assistant's own window says the same.
/// </summary>
public sealed class MainCtrl : UIBaseCtrl
{
    const double PauseBefore = 1,
        ShowTime = 5; // seconds

    public SceneObject root;
    public Label descLabel;
    public Button closeBtn,
        riruVivBtn;

    /// <summary>Lets it speak by itself.</summary>
    public bool isTalkative;

    /// <summary>Nothing covers the balloon in the lobby; until then a recommendation waits.</summary>
    public bool isTopMenuShow = true;

    RiruVivDTO? recommendDTO;

    /// <summary>The lobby hands the server's recommendations over each time it is entered.</summary>
    public void StartRiruViv(JarvisListRes res)
    {
        if (isTalkative)
            RestartTask(nameof(Recommend), res);
    }

    /// <summary>The top bar tells of each new screen.</summary>
    public void StartRiruVivHelp()
    {
        if (isTalkative)
            RestartTask(nameof(ShowTip));
    }

    /// <summary>Once when the game has started, and after each battle.</summary>
    IEnumerator Recommend(JarvisListRes res)
    {
        if (Player.isDuplicateLobbyEnter && !Player.isReturnLobbyOrWorldMapEnter)
            yield break;
        List<RiruVivDTO> candidates = [];
        foreach (var record in res.listJarvis)
            if (Tables.GetRiruVivTable(record.JarvisId) is { } row)
                candidates.Add(new(row, record));
        recommendDTO = GroupBaseCtrl.GetElementOrder(candidates);
        while (Player.loadingToNextSceneMode == ESceneModeType.Scene_Lobby && !isTopMenuShow)
            yield return null;
        yield return Wait.Seconds(PauseBefore);
        if (recommendDTO == null)
            yield break;
        Say(recommendDTO.Sentence);
        Player.isReturnLobbyOrWorldMapEnter = false;
        Player.isDuplicateLobbyEnter = true;
    }

    /// <summary>Each screen's tip comes once in a run of the game.</summary>
    IEnumerator ShowTip()
    {
        root.SetActive(false);
        descLabel.Text = "";
        var screen = $"{Player.loadingToNextSceneMode}";
        if (Player.topMenuRiruvivHelpNoticeSceneName.Contains(screen))
            yield break;
        yield return Wait.Seconds(PauseBefore);
        var rows = Tables.GetRiruVivTableList();
        var tip = rows.Find(row => row.operator_short_cut_detail == screen) ?? rows.FirstOrDefault();
        if (tip is not { operator_string_id: not 0 })
            yield break;
        Say(Tables.GetGameStringTableText(tip.operator_string_id));
        Player.topMenuRiruvivHelpNoticeSceneName.Add(screen);
    }

    void Say(string sentence)
    {
        root.SetActive(true);
        descLabel.Text = ReplaceNewLineToWhithSpace(sentence);
        descLabel.Get<Typewriter>()?.Restart();
        RestartTask(nameof(CheckHide));
    }

    IEnumerator CheckHide()
    {
        yield return Wait.Seconds(ShowTime);
        root.SetActive(false);
    }

    public void OnLinkRiruViv()
    {
        if (Player.currentNetworkType != EUnitNetworkType.Player)
            return;
        Player.IsRiruVivCallFromNotice = true;
        OpenWindowOnce(UGameStatices.CONST_RiruViv, UGameStatices.CONST_TAG_RiruViv);
    }

    public void OnBtnClose() => root.SetActive(false);
}
