/*
 * Keeps one popup object alive over scene loads and decides which of its windows is visible.
 * Callers reach it through instance and hand what to show to SetPreviewInform, which stores it and
 * lets SettingPreviewByType switch the windows and fill the right one. User, hero and orb exclude
 * each other and share the cover and one popup ID, taken on opening and released on closing. The
 * skill popup and the team and buddy preview are opened by methods of their own, beside that
 * state.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;

namespace Kestrin.Client.Preview;

/// <summary>
/// Popups that explain something above any screen: a hero, an orb, another player, a skill. There is one of each, and it stays
/// over scene loads.
/// </summary>
public sealed partial class UIPreviewPopupManager : UIBasePopupCtrl, IEndsWithSession
{
    /// <summary>
    /// None is 4, not the default 0. A value of 0 would pass the test for None and show the cover
    /// with no window on it, so currentPreviewType needs its initial value.
    /// </summary>
    public enum EPreviewType
    {
        User = 1,
        Unit,
        Orb,
        None,
    }

    const string Template = "ui/previews";

    /// <summary>
    /// Set by OnCreated. The getter takes a destroyed object for a missing one, so the first use
    /// after EndSession places a new one.
    /// </summary>
    static UIPreviewPopupManager? current;

    public UIPopupSkillInfo skillInfoPopup;
    public UIChattingPreview_TypeUnit unitTypeWindow;
    public UIChattingPreview_User userTypeWindow;
    public UIChattingPreview_Orb orbTypeWindow;
    public TeamAndBuddyUnitPreview teamAndBuddyUnitPreview;

    /// <summary>What covers the screen below the first three.</summary>
    public SceneObject cover;

    // What SettingPreviewByType shows.
    public EPreviewType currentPreviewType { get; set; } = EPreviewType.None;

    /// <summary>The hero or the orb, and the orb's option.</summary>
    public int currentItemTableID { get; set; }
    public int orbPrefixTableID { get; set; }

    /// <summary>The player.</summary>
    public long chatUserNo { get; set; }
    public string userNickname { get; set; } = "";

    /// <summary>The single instance, created on first use.</summary>
    public static UIPreviewPopupManager? instance => current.Alive() ?? Templates.Place(Template)?.Below<UIPreviewPopupManager>();

    public override void OnCreated()
    {
        current = this;
        // The whole root is kept, as this component may sit below the top of its template.
        World.KeepOverLoads(Object.Root);
        Show(EPreviewType.None);
        CloseSkillInform();
    }

    public void EndSession() => World.Destroy(Object.Root);

    /// <param name="inItemTableID">The hero or the orb.</param>
    /// <param name="inUserNo">The player, with the name.</param>
    public void SetPreviewInform(
        EPreviewType inPreviewType,
        int inItemTableID,
        int inOrbPrefixTableID = 0,
        long inUserNo = 0,
        string inName = ""
    )
    {
        // All five values are replaced, so what a caller leaves out falls back to 0 or an empty
        // name and nothing of the last preview mixes in.
        currentPreviewType = inPreviewType;
        currentItemTableID = inItemTableID;
        orbPrefixTableID = inOrbPrefixTableID;
        chatUserNo = inUserNo;
        userNickname = inName;
        SettingPreviewByType();
    }

    public void SettingPreviewByType()
    {
        if (currentPreviewType == EPreviewType.None)
        {
            SetReleasePoupID();
            Show(EPreviewType.None);
            return;
        }
        SetActivePopupID();
        Show(currentPreviewType);
        switch (currentPreviewType)
        {
            case EPreviewType.User:
                userTypeWindow.SetUserPreviewWindow(userNickname, chatUserNo);
                break;
            // The guard does the work: SetUnitInform fills the window, and only its false, for an
            // unknown hero, enters this case and closes everything. After true no case matches and
            // the window stays open.
            case EPreviewType.Unit when !unitTypeWindow.SetUnitInform(currentItemTableID):
                CloseWindow();
                break;
            case EPreviewType.Orb:
                orbTypeWindow.SetOrbInform(currentItemTableID, orbPrefixTableID);
                break;
        }
    }

    void Show(EPreviewType type)
    {
        cover.SetActive(type != EPreviewType.None);
        unitTypeWindow.Object.SetActive(type == EPreviewType.Unit);
        userTypeWindow.Object.SetActive(type == EPreviewType.User);
        orbTypeWindow.Object.SetActive(type == EPreviewType.Orb);
    }

    /// <summary>
    /// Closes the team and buddy preview as well, which the close buttons of the single windows
    /// leave alone.
    /// </summary>
    public override void CloseWindow()
    {
        SetReleasePoupID();
        Show(EPreviewType.None);
        teamAndBuddyUnitPreview.CloseWindow();
    }

    public void OnUnitPreviewCloseBtn() => ClosePreview(unitTypeWindow.Object);

    public void OnUserPreviewCloseBtn() => ClosePreview(userTypeWindow.Object);

    public void OnOrbPreviewCloseBtn() => ClosePreview(orbTypeWindow.Object);

    void ClosePreview(SceneObject window)
    {
        // A close call for a window that is not open must not release the popup ID or hide another
        // window that is.
        if (!window.ActiveSelf)
            return;
        SetReleasePoupID();
        Show(EPreviewType.None);
    }

    public void ShowSkillInform(int inSkillTableID, int inSkillLevel, ESkillType inSkillType)
    {
        // Id 0 stands for no skill, and whatever the popup shows then stays as it is.
        if (inSkillTableID == 0)
            return;
        skillInfoPopup.Object.SetActive(true);
        skillInfoPopup.SetSkillInform(inSkillTableID, inSkillLevel, inSkillType);
    }

    public void CloseSkillInform() => skillInfoPopup.Object.SetActive(false);

    public void OpenWindowTeamAndBuddyUnit(
        UNetworkUnitData inUnitData,
        BTN_TYPE inBtnType,
        WINDOW_CALL_TYPE inWindowCallType,
        object? inParam,
        int inSelectSlotType
    ) => teamAndBuddyUnitPreview.OpenWindow(inUnitData, inBtnType, inWindowCallType, inParam, inSelectSlotType);

    public void OpenWindowUnitPreview(int inUnitTableID) => teamAndBuddyUnitPreview.OpenWindow(inUnitTableID, BTN_TYPE.HideAll);
}
