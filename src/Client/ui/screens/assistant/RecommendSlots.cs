/*
 * Turns rows of the assistant's table into cards and takes the player where a card points.
 * MakeSlot passes the row to SetLook, which stores it; the other steps read it through Row, so a
 * card must be made before it is locked or pressed. A press first tries the goals that open as
 * windows, then asks Target for a screen, and Leave goes there through the assistant's window if
 * the card has one. TestRecoomend fills a grid with test cards, which share this path but choose
 * the help category themselves.
 */
using Kestrin.Client.Achievements;
using Kestrin.Client.Lobby;
using Kestrin.Client.WorldMap;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Assistant;

/// <summary>A card of the assistant: a picture, a sentence, and a press that leads there.</summary>
public abstract class RecommendSlotBase : UIBaseCtrl
{
    public enum DETAIL_TYPE
    {
        None,
        DoungeonNotice,
        PieceSummon,
    }

    /// <summary>By <see cref="DETAIL_TYPE"/>.</summary>
    public SceneObject[] categoryRoot;
    public Button selectBtn;
    public Sprite normalIconSprite;
    public TextureWidget dungeonNoticeIconTexture,
        pieceSummonIconTexture;
    public Label descLabel,
        testLabel;
    public SceneObject lockMark;

    RiruVivDTO? riruVivDTO;

    /// <summary>The window that closes when the card is followed.</summary>
    public MainCtrl? Window { get; set; }
    public DETAIL_TYPE detailType { get; private set; }

    /// <summary>
    /// Usable only after SetLook has stored a recommendation; before that a read throws.
    /// </summary>
    protected UTable_RiruViv Row => riruVivDTO!.LocalData;
    protected RECOMMEND_GROUP recommendGroup => (RECOMMEND_GROUP)Row.operator_category_id;
    bool isAttendance => Row.operator_short_cut == GoalLinks.Attendance;

    public abstract void MakeSlot(RiruVivDTO dto);

    protected void SetLook(RiruVivDTO dto)
    {
        riruVivDTO = dto;
        // The server's type wins; without server data the row's own condition type decides.
        var type = dto.ServerData?.type ?? (eJarvisType)Row.operator_condition_type;
        // Piece summoning is tested first, so it wins even where the type is one of the stage
        // checks. The result is also an index: DoungeonNotice, for example, shows categoryRoot[1].
        detailType =
            GoalLinks.Detail(Row.operator_short_cut_detail) == MISS_KIM_LINK_SCENE_DETAIL.Scene_Summon_Piece
                ? DETAIL_TYPE.PieceSummon
            : type is eJarvisType.SECRET_STAGE_CHECK or eJarvisType.DYNAMIC_STAGE_CHECK ? DETAIL_TYPE.DoungeonNotice
            : DETAIL_TYPE.None;
        ScreenParts.ShowOnly(categoryRoot, (int)detailType);
        if (Row.operator_icon_id == 0 || Tables.GetGameImgTable(Row.operator_icon_id) is not { } icon)
            return;
        // The plain look draws its icon as a sprite, the other two as a texture.
        if (detailType == DETAIL_TYPE.None)
            icon.SettingSpriteImg(normalIconSprite);
        else
            (detailType == DETAIL_TYPE.PieceSummon ? pieceSummonIconTexture : dungeonNoticeIconTexture).Picture =
                icon.GetImgTexture();
    }

    public void SetContentLock()
    {
        // Clears a mark left by an earlier check, because a row without a lock returns before
        // anything else would.
        lockMark.SetActive(false);
        var guard = GoalLinks.LockOf(Row.operator_short_cut, Row.operator_short_cut_detail);
        // The server sends the event stages' card only once they are open.
        if (guard is CONTENTS_LOCK.None or CONTENTS_LOCK.CrelPasaEvent || !CheckOpenContents(guard, selectBtn, lockMark))
            return;
        // Resource expeditions have a second lock. It is checked only when the first one is open,
        // so a card that is already locked keeps that result.
        if (GoalLinks.Detail(Row.operator_short_cut_detail) == MISS_KIM_LINK_SCENE_DETAIL.Scene_Expedition_Resource)
            CheckOpenContents(CONTENTS_LOCK.ExpeditionResource, selectBtn, lockMark);
    }

    public virtual void GoToRecommendScene()
    {
        if (OpenWindowInstead() || Target() is not { } screen)
            return;
        if (screen == SceneName.InfinityTowerInterMission)
            Player.playerSceneData.stageReturnType = UPlayerSceneData.EReturnLobbyType.None;
        // Reached only with a screen to go to, so goals that open a window and rows that name no
        // screen enter neither the history nor the game events. A group without a history is
        // passed over.
        GroupBaseCtrl.HistoryOf(recommendGroup)?.Add(Row.id);
        KestrinLogAPI.DiceGuideSelect(AssistantWindow.TopClear, Row.id);
        Leave(screen);
    }

    /// <summary>Attendance and event goals are no screens; true when the row leads to one of them.</summary>
    protected bool OpenWindowInstead()
    {
        if (isAttendance)
        {
            World.Find<UISystemMessage_Attendance>()?.OpenMonthAttendance();
            Window?.OnCloseNow();
            return true;
        }
        if (GoalLinks.Mode(Row.operator_short_cut) != ESceneModeType.Scene_EventAchievement)
            return false;
        Window?.LeaveForEvents();
        return true;
    }

    /// <summary>The row's screen, which is told the page to open. Nothing when the row names none.</summary>
    protected SceneName? Target()
    {
        var screen = CommonSceneManager.TransSceneName(GoalLinks.Mode(Row.operator_short_cut));
        if (screen == SceneName.None)
            return null;
        // The link comes before ChooseWorld, which is handed linkToSceneDetail. Asking for the
        // target thus already changes what the next screen opens, so call this only when the
        // player is about to leave.
        SetLinkToScene(Row.operator_short_cut, Row.operator_short_cut_detail);
        SetLinkToSceneDetail();
        GoalLinks.ChooseWorld(screen, linkToSceneDetail);
        return screen;
    }

    protected void Leave(SceneName screen)
    {
        // A card that stands outside the assistant has no window to close and changes the screen
        // directly.
        if (Window != null)
            Window.LeaveFor(screen);
        else
            Menus.GoTo(screen);
    }
}

public sealed class RecommendSlot : RecommendSlotBase
{
    public override void MakeSlot(RiruVivDTO dto)
    {
        SetLook(dto);
        testLabel.Text = "";
        descLabel.Text = dto.Sentence;
    }
}

/// <summary>A row of the assistant's table as it would look, to try its target. It keeps no history and reports nothing.</summary>
public sealed class RecommendTestSlot : RecommendSlotBase
{
    public void MakeSlot(UTable_RiruViv row) => MakeSlot(new RiruVivDTO(row));

    public override void MakeSlot(RiruVivDTO dto)
    {
        SetLook(dto);
        descLabel.Text = Tables.GetGameStringTableText(Row.operator_string_id);
        testLabel.Text = $"Table ID : {Row.id}";
    }

    public override void GoToRecommendScene()
    {
        if (OpenWindowInstead())
            return;
        // In a help row the detail is read as a scene mode and turned into a help category, which
        // is set before the help screen opens.
        if (recommendGroup == RECOMMEND_GROUP.Help)
        {
            Player.selectHelpCategory = CategoryOf(GoalLinks.Mode(Row.operator_short_cut_detail));
            Leave(SceneName.Help);
        }
        else if (Target() is { } screen)
            Leave(screen);
    }

    /// <summary>
    /// Two modes are mapped by hand; the others become a screen name first and use the mapping of
    /// the help cards.
    /// </summary>
    static HELP_CATEGORY CategoryOf(ESceneModeType mode) =>
        mode switch
        {
            ESceneModeType.Scene_Evaluate => HELP_CATEGORY.UnitVote,
            ESceneModeType.Scene_InfinityTowerInterMission => HELP_CATEGORY.WorldMap,
            _ => HelpCtrl.CategoryOf(CommonSceneManager.TransSceneName(mode)),
        };
}

/// <summary>A card for every row of the assistant's table.</summary>
public sealed class TestRecoomend : UIBaseCtrl
{
    public SceneObject rootWindow,
        preTestSlot;
    public Grid grid;
    public Button closeBtn;

    readonly List<RecommendTestSlot> testSlotList = [];

    public void OpenWindow()
    {
        rootWindow.SetActive(true);
        closeBtn.Clicked.Set(OnBtnClose);
        // Without this, each opening would add the whole table once more.
        testSlotList.DestroyCells();
        foreach (var row in Tables.GetRiruVivTableList())
        {
            var slot = testSlotList.AddCell(grid.Object, preTestSlot);
            slot.Window = World.Find<MainCtrl>();
            slot.MakeSlot(row);
            slot.selectBtn.Clicked.Set(slot.GoToRecommendScene);
        }
        grid.Reposition();
    }

    public void OnBtnClose() => rootWindow.SetActive(false);
}
