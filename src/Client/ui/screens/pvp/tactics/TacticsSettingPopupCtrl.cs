/*
 * Runs the tactics editor of one team, from opening to saving. OpenWindow keeps the caller's data
 * as the saved state and fills editedTacticsData from it; the pages, the reset and the load then
 * work on that copy. MakeContent binds the buttons and chooses a page toggle, which leads through
 * OnSelectPage to MakePage. OnSaveAll sends the copy as text, and OnSaved writes the text back
 * into the saved state and the lobby. CloseWindow asks first when there are changes, and then
 * either saves and leaves or just leaves.
 */
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Pvp.PvpParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Pvp;

/// <summary>
/// The editor of a team's tactics: whose skill comes first, or a fixed order of skills. It works on a copy until that is saved.
/// </summary>
public sealed partial class TacticsSettingPopupCtrl : UIPopupCtrl
{
    /// <summary>The leader and two partners; the tag hero has no place in an order.</summary>
    public const int OrderedHeroes = 3;

    /// <summary>A league's teams, as the normal league calls them, with the titles of their tactics.</summary>
    static readonly (eTeamType Team, int Title)[] teamGroup =
    [
        (eTeamType.PVP, TextKey.Tactics_1),
        (eTeamType.PVP_2, TextKey.Tactics_2),
        (eTeamType.PVP_3, TextKey.Tactics_3),
        (eTeamType.PVP_DEFENSE, TextKey.Tactics_Defense),
    ];

    /// <summary>By <see cref="EditMenu"/>.</summary>
    public SceneObject[] pageRoot;
    public TacticsCategoryItem category;
    public Label resetLabel,
        editSequenceLabel;
    public SceneObject loadListRoot;
    public TacticsLoadItem[] loadItems;
    public TacticsCustomAIPopupCtrl customAIPopup;
    public TacticsInformCtrl informPopup;

    readonly PVP_TacticsData editedTacticsData = new();
    PVP_TacticsData tacticsData = new();
    UNetworkTeamData teamData = new();

    /// <summary>The player wants to leave, and does so with the next save that succeeds.</summary>
    bool isSaveToClose;

    /// <summary>
    /// Kept on Player and not in the window, so the editor opens on the page last chosen.
    /// </summary>
    static EditMenu currentEditMenu => Player.selectedPVPTacticsEditMenu;
    static bool IsBasicAI => currentEditMenu == EditMenu.BasicAI;

    /// <summary>
    /// Read as "there is something to save": OnSaveAll sends nothing without it, and CloseWindow
    /// asks only with it.
    /// </summary>
    bool isUpdateTacticsData => editedTacticsData.IsExistsData(tacticsData);

    /// <summary>0 in the normal league. A league's teams are those of the normal one plus its number.</summary>
    byte LeagueNumber => (byte)(editedTacticsData.id % 10);

    public void OpenWindow(UNetworkTeamData inTeamData, PVP_TacticsData inTacticsData)
    {
        if (IsActivePopup())
            return;
        teamData = inTeamData;
        tacticsData = inTacticsData;
        editedTacticsData.SetData(inTacticsData);
        // A save that failed or closed the window leaves this set, and the next save would then
        // close the window unasked.
        isSaveToClose = false;
        Open();
        loadListRoot.SetActive(false);
        MakeContent();
    }

    void MakeContent()
    {
        BindPages();
        // An id ending in 2 belongs to league 2, so the title is that of the team whose normal id
        // is 2 lower.
        category.teamNameLabel.Text = Text(
            Array.Find(teamGroup, entry => (byte)entry.Team + LeagueNumber == editedTacticsData.id).Title
        );
        // The handlers must be in place before Choose, since the page is drawn by OnSelectPage and
        // not from here.
        Bind(category.pageToggles, page => OnSelectPage((EditMenu)page));
        Choose(category.pageToggles[(int)currentEditMenu]);
    }

    void OnSelectPage(EditMenu page)
    {
        // Edit mode has to end before the page changes, because OrderedCards follows the current
        // page and the old cards would stay editable.
        SetDisableEditSequence();
        Player.selectedPVPTacticsEditMenu = page;
        MakePage();
    }

    void MakePage()
    {
        ShowOnly(pageRoot, (int)currentEditMenu);
        resetLabel.Text = Text(IsBasicAI ? TextKey.Tactics_Reset_BasicAI : TextKey.Tactics_Reset_SkillSequence);
        ShowEditMode();
        if (IsBasicAI)
        {
            MakeBasicAI();
            return;
        }
        MakeSkillSequence();
        // Choosing the toggle also sets the description, through OnChangeSkillSequenceApplyType.
        Choose(applyTypeToggles[(int)editedTacticsData.skillSequenceData.applyType]);
    }

    static void Ask(GameText title, GameText text, Action confirmed, Action? cancelled = null) =>
        UISystemDialog.ShowPopupDialog_Two(title, text, TextKey.Confirm, TextKey.Cancel, confirmed, cancelled);

    public void OnResetDefault()
    {
        SetDisableEditSequence();
        if (IsBasicAI)
            Ask(TextKey.Tactics_BasicAI_Guide_Title, TextKey.Tactics_BasicAI_Reset_Message, ResetPage);
        else
            Ask(TextKey.Tactics_SkillSequence_Guide_Title, TextKey.Tactics_SkillSequence_Reset_Message, ResetPage);
    }

    void ResetPage()
    {
        // Only the half of the copy that the shown page edits is reset, and it still has to be
        // saved.
        if (IsBasicAI)
            editedTacticsData.basicAIData.SetDefault();
        else
            editedTacticsData.skillSequenceData.SetDefault();
        MakePage();
        UISystemDialog.ShowSlideMessage(TextKey.Msg_ResetDefaultTactics);
    }

    public void OnSaveAll()
    {
        SetDisableEditSequence();
        if (!isUpdateTacticsData)
        {
            UISystemDialog.ShowSlideMessage(TextKey.Msg_SaveTacticsComplete);
            return;
        }
        // The text is kept for OnSaved, so that what is stored is what was sent, even if the copy
        // changes before the reply.
        var text = editedTacticsData.OutData();
        Server.RequestSaveTactics(() => OnSaved(text), null, editedTacticsData.id, text);
    }

    void OnSaved(string text)
    {
        tacticsData.SetData(text);
        PvpLobby.SaveHaveTacticsData(tacticsData.id, text);
        PvpLobby.pvpTeamSetting.SetCurrentTactics();
        UISystemDialog.ShowSlideMessage(TextKey.Msg_SaveTacticsComplete);
        // The base method is used because the override could ask about changes again.
        if (isSaveToClose)
            base.CloseWindow();
    }

    /// <summary>An open list closes first; unsaved changes are asked about.</summary>
    public override void CloseWindow()
    {
        SetDisableEditSequence();
        // Cancelling the question runs base.CloseWindow, so the window closes and the changes are
        // dropped.
        if (loadListRoot.ActiveInHierarchy)
            OnCloseTacticsList();
        else if (IsActivePopup() && isUpdateTacticsData)
            Ask(TextKey.Tactics_Save_Title, TextKey.Tactics_Save_Message, SaveAndClose, base.CloseWindow);
        else
            base.CloseWindow();
    }

    void SaveAndClose()
    {
        isSaveToClose = true;
        OnSaveAll();
    }

    // --- another team's tactics ---

    public void OnLoadTacticsList()
    {
        SetDisableEditSequence();
        loadListRoot.SetActive(true);
        // The four teams of the same league without the edited one leave three to offer; Zip stops
        // at the shorter side.
        var others = teamGroup.Select(entry => entry.Team + LeagueNumber).Where(team => (byte)team != editedTacticsData.id);
        foreach (var (item, team) in loadItems.Zip(others))
        {
            item.SetData(team);
            item.button.Clicked.Set(() => OnLoadTacticsItem(item));
        }
    }

    public void OnCloseTacticsList() => loadListRoot.SetActive(false);

    void OnLoadTacticsItem(TacticsLoadItem item)
    {
        OnCloseTacticsList();
        Ask(TextKey.Tactics_Load, Text(TextKey.Tactics_Load_Message, item.TacticsName), () => Load(item.TacticsID));
    }

    void Load(eTeamType loadTacticsID)
    {
        // The title, the league number and the save request go by the copy's id, so the loaded
        // data must not bring its own.
        if (PvpLobby.GetHaveTacticsData((byte)loadTacticsID) is { } other)
            editedTacticsData.SetData(other, inIgnoreUpdateTacticsID: true);
        MakePage();
        UISystemDialog.ShowSlideMessage(TextKey.Tactics_Load_Complete);
    }

    // --- guides ---

    public void OnBasicAIGuide()
    {
        SetDisableEditSequence();
        informPopup.OpenWindow(
            TextKey.Tactics_BasicAI_Guide_Title,
            TextKey.Tactics_BasicAI_Guide_SubTitle,
            TextKey.Tactics_BasicAI_Guide_Desc
        );
    }

    /// <summary>
    /// Drops a held card before the guide opens; the tactics themselves stay unchanged.
    /// </summary>
    public void OnSkillSequenceGuide()
    {
        SetDisableEditSequence();
        informPopup.OpenWindow(
            TextKey.Tactics_SkillSequence_Guide_Title,
            TextKey.Tactics_SkillSequence_Guide_SubTitle,
            TextKey.Tactics_SkillSequence_Guide_Desc
        );
    }
}
