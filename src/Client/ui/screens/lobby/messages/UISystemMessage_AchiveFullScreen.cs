using System.Collections;
using Kestrin.Client.Achievements;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Lobby;

/// <summary>
/// Claims an achievement's reward, with a hero's comment on it. Some achievements ask for this themselves; the lists of guide
/// missions ask for theirs.
/// </summary>
public sealed class UISystemMessage_AchiveFullScreen : UISystemMessage
{
    /// <summary>Condition of an achievement that is claimed together with the one before it.</summary>
    const int WithPredecessor = 65;

    /// <summary>A page depth above all windows and their popups.</summary>
    const int AboveWindows = 38;

    public Button goToAchieveBtn,
        goToSequenceMission;
    public TextureWidget npcPicture,
        itemTexture;
    public Sprite itemSprite;
    public Label itemDesc,
        npcName,
        npcTalk;

    /// <summary>Refused ones; they are tried again after the next visit of the lobby.</summary>
    readonly HashSet<int> refused = [];
    TaskHandle? watching;
    float? usualDepth;

    // The claim that is under way.
    bool isClaiming,
        isGuideMissionSimpleCall;
    List<int> claimed = [];
    ClaimReport? report;

    /// <summary>What is claimed, and then shown.</summary>
    public UTable_Achieve? AchieveTable { get; private set; }

    public void StartCheckFullScreenAchieve()
    {
        refused.Clear();
        if (watching is not { IsDone: false })
            watching = StartTask(Watch());
    }

    IEnumerator Watch()
    {
        while (true)
        {
            if (
                !isClaiming
                && UISystemMessage_AchieveHeroBook.IsQuiet
                && !Player.isInfiniTowerEnterTutorial
                && Player.loadingToNextSceneMode != ESceneModeType.Scene_SequenceMission
                && Next() is { } row
                // What is on its way may be the claim of the same achievement.
                && !UGameProtocol.instance.IsUsingDelegate
            )
                ShowFullScreen(row);
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>What waits to be claimed. Other guide missions wait for the player to press their button.</summary>
    internal UTable_Achieve? Next() =>
        Player
            .achieveManager.noticeAchieveIDs.Prepend(Player.achieveManager.noticeGuideMissionTableId)
            .Where(id => !refused.Contains(id))
            .Select(Tables.GetAchieveTable)
            .FirstOrDefault(row => row?.achieve_direction_type == UISystemMessage_Achieve.FullScreen);

    /// <param name="inIsGuideMissionSimpleCall">The small panel has asked, so no window of the guide is open.</param>
    public void ShowFullScreen(UTable_Achieve row, bool inIsGuideMissionSimpleCall = false)
    {
        if (isClaiming)
            return;
        isClaiming = true;
        isGuideMissionSimpleCall = inIsGuideMissionSimpleCall;
        AchieveTable = row;
        claimed = [row.id];
        if (Tables.GetAchieveTable(row.id + 1) is { achieve_condition_type: WithPredecessor } second)
            claimed.Add(second.id);
        report = new ClaimReport();
        UGameProtocol.instance.Req_AchieveReward(claimed, ResponseAchieveRewardSuccess, ResponseAchieveRewardFail);
    }

    public void ResponseAchieveRewardSuccess(object answer)
    {
        isClaiming = false;
        report?.Send((AchieveRewardRes)answer);
        Player.achieveManager.noticeAchieveIDs.RemoveAll(claimed.Contains);
        Player.achieveManager.noticeGuideMissionTableId = 0;
        // A battle may have begun meanwhile. Nobody could close the message then, and it would hold back all others.
        if (!this.Lives())
            return;
        GetUIBaseChildComponent<CommonTopMenuCtrl>()?.ReDrawRunningPlayerResource();
        ShowAchieve();
        if (!isGuideMissionSimpleCall && World.Find<Missions.MainCtrl>() is { } window)
            window.Active();
        else if (AchieveTable?.achieve_group_id == (int)eAchieveGroupType.GUIDE)
            GuideMissionSimpleCtrl.RefreshPanels();
    }

    public void ResponseAchieveRewardFail()
    {
        isClaiming = false;
        refused.UnionWith(claimed);
    }

    public void ShowAchieve()
    {
        if (AchieveTable is not { } row)
            return;
        Open();
        RaisePage();
        UIFullScreenAchieve.ShowImage(row.direction_reward_icon, itemSprite, itemTexture);
        npcPicture.Picture = Tables.GetGameImgTable(row.unit_img)?.GetImgTexture();
        WriteText(itemDesc, row.direction_reward_string);
        WriteText(npcName, row.name_string);
        WriteText(npcTalk, row.dialogue_string, Tables.GetGameStringTableText(row.achieve_name));
        var isGuide = row.achieve_group_id == (int)eAchieveGroupType.GUIDE;
        goToSequenceMission.Object.SetActive(isGuide);
        goToAchieveBtn.Object.SetActive(!isGuide);
    }

    /// <summary>The message stands on the top bar's page, which lies below the window of the guide missions.</summary>
    void RaisePage()
    {
        if (Object.Root.Below<Camera>() is not { } page)
            return;
        usualDepth ??= page.Depth;
        page.Depth = AboveWindows;
    }

    protected override void OnClosed()
    {
        if (usualDepth is { } depth)
            Object.Root.Below<Camera>()?.Depth = depth;
        usualDepth = null;
    }

    public void HideAchieve() => CloseWindow();

    /// <summary>Leads to the achievements, or to the guide missions.</summary>
    public void OnBtnGoToAchieve()
    {
        HideAchieve();
        if (AchieveTable != null)
            AchieveLinks.Go(this, AchieveTable);
    }

    static void WriteText(Label? label, int text, params object[] values)
    {
        if (label.Lives())
            label.Text = string.Format(Tables.GetGameStringTableText(text), values);
    }
}
