/*
 * Shows the episodes of one hero with a profile, and reports the player's choice to the object
 * given in PostAwake. SettingEpisodeList fills the window from an inclusive range of IDs; an entry
 * sends its ID back by name to OnListItemBtn, which keeps it as the selection until the start
 * button forwards it. The profile is found through the first episode of the range, and its two
 * toggles switch between the normal and the awakened texts and picture. PostAwake has to run
 * before the window is filled, since it wires the buttons and toggles.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Story;

/// <summary>The window with a hero's profile and episodes.</summary>
public sealed class UIChronicleEpisodeList : UIBasePopupCtrl
{
    public UIChronicleEpisodeUnitInform iEpisodeUnitInform;
    public Button iCloseBtn,
        iStartEpisode;
    public ScrollView iEpisodeListScrollView;
    public Grid iEpisodeListGrid;
    public SceneObject iEpisodeListItemPrafab;

    /// <summary>
    /// Owns the entries across openings; activeItemList holds those in use for the current range.
    /// </summary>
    readonly List<UIChronicleEpisodeListItem> pool = [];
    List<UIChronicleEpisodeListItem> activeItemList = [];
    SceneObject? eventSendObject;

    /// <summary>0 for none.</summary>
    public int currentSelectEpisodeID { get; private set; }

    public void PostAwake(SceneObject inEventSendObject)
    {
        iEpisodeUnitInform.PostAwake();
        eventSendObject = inEventSendObject;
        iStartEpisode.Clicked.Set(OnStartEpisode);
        iCloseBtn.Clicked.Set(OnCloseBtn);
    }

    public void SettingEpisodeList(int inMinID, int inMaxID)
    {
        // Taken at each opening and given back in OnDisabled.
        SetActivePopupID();
        // A choice made for the previous hero must not be startable here.
        currentSelectEpisodeID = 0;
        // The first episode's row names the hero, so the start of the range is enough to find the
        // profile.
        iEpisodeUnitInform.SettingUnitInform(inMinID);
        SetEpisodeList(inMinID, inMaxID);
    }

    void SetEpisodeList(int inMinID, int inMaxID)
    {
        // Both ends count: 101 to 105 gives 5 entries. A reversed range gives 0 instead of a
        // negative number.
        activeItemList = WidgetPool.Take(
            pool,
            Math.Max(0, inMaxID - inMinID + 1),
            iEpisodeListGrid.Object,
            iEpisodeListItemPrafab
        );
        foreach (var (i, item) in activeItemList.Index())
        {
            // Entries report to this window's own object. With a range from 101, the third entry
            // gets episode 103 and place 3.
            item.Initialize(Object, inMinID + i, i + 1);
            item.SetItemSelectMark(false);
            item.Object.Name = $"item_{i + 1:000}";
        }
        iEpisodeListGrid.Reposition();
        iEpisodeListScrollView.ResetPosition();
    }

    public void OnListItemBtn(int inEpisodeId)
    {
        currentSelectEpisodeID = inEpisodeId;
        // Goes through the whole list so that the mark of the previous choice disappears.
        foreach (var item in activeItemList)
            item.SetItemSelectMark(item.episodeID == inEpisodeId);
    }

    public void OnCloseBtn()
    {
        // The range from 1 to 0 has no episodes, which empties the list before the window is
        // closed.
        SetEpisodeList(1, 0);
        eventSendObject?.Send(nameof(ULobbyMenu_Chronicle.OnCloseEpisodeList));
    }

    public override void CloseWindow() => OnCloseBtn();

    public override void OnDisabled() => SetReleasePoupID();

    public void OnStartEpisode()
    {
        // Without a choice the player is told to make one, and the window stays open.
        if (currentSelectEpisodeID == 0)
            UISystemDialog.ShowSlideMessage(TextKey.ChooseAnEpisodeFirst);
        else
            OnFinishedEpisodeNetwork();
    }

    public void OnFinishedEpisodeNetwork()
    {
        if (currentSelectEpisodeID != 0)
            eventSendObject?.Send(nameof(ULobbyMenu_Chronicle.OnStartEpisode), currentSelectEpisodeID);
    }
}

public sealed class UIChronicleEpisodeListItem : Component
{
    public Label iEpisodeNum,
        iEpisodeName;
    public SceneObject iSelectItemMark,
        iClearMark;
    public Button iListItemButton;

    public int episodeID { get; private set; }

    /// <summary>Its place in the list, from 1.</summary>
    public int episodeCount { get; private set; }

    /// <summary>
    /// Called again whenever a pooled entry is put to use, so whatever depends on the episode is
    /// set anew here.
    /// </summary>
    public void Initialize(SceneObject inEventSendObject, int inEpisodeID, int inEpisodeCount)
    {
        episodeID = inEpisodeID;
        episodeCount = inEpisodeCount;
        iListItemButton.Clicked.Set(() => inEventSendObject.Send(nameof(UIChronicleEpisodeList.OnListItemBtn), episodeID));
        iClearMark.SetActive(false);
        var row = Tables.GetChronicleTable(inEpisodeID);
        // An episode without a row falls back to text number 0 instead of failing.
        iEpisodeNum.Text = Tables.GetGameStringTableText(row?.ep_number_ui_string ?? 0);
        iEpisodeName.Text = Tables.GetGameStringTableText(row?.ep_name_ui_string ?? 0);
    }

    public void SetItemSelectMark(bool inIsShow) => iSelectItemMark.SetActive(inIsShow);
}

/// <summary>A hero's profile, before and after the awakening.</summary>
public sealed class UIChronicleEpisodeUnitInform : Component
{
    public enum EExplanationType
    {
        Normal,
        UltimateUp,
        Max,
    }

    public TextureWidget unitImg;
    public Label iUnitName,
        iUnitAge,
        iUnitBelong,
        iUnitJob,
        iUnitExplanation;
    public Toggle iNormalToggle,
        iUltimateUpToggle;

    /// <summary>
    /// Kept so that a toggle can redraw the same hero without another lookup.
    /// </summary>
    UTable_ChronicleUnitProfile? unitProfileTable;

    public EExplanationType currentType { get; private set; }

    public void PostAwake()
    {
        iNormalToggle.Changed.Set(OnChangeExplanationType_Normal);
        iUltimateUpToggle.Changed.Set(OnChangeExplanationType_UltimateUp);
        currentType = EExplanationType.Normal;
    }

    public void SettingUnitInform(int inUnitInformID)
    {
        currentType = EExplanationType.Normal;
        iNormalToggle.Value = true;
        if (Tables.GetChronicleTable(inUnitInformID) is not { } episode)
            return;
        unitProfileTable = Tables.GetChronicleUnitProfileTable(episode.condition_unit_category_id);
        // Needed although the toggle was set above: a handler run by that assignment would still
        // see the profile from before the lookup, and a toggle that was on already may not report
        // a change.
        SetUnitInform(EExplanationType.Normal);
    }

    public void SetUnitInform(EExplanationType inExplantionType)
    {
        var isNormal = inExplantionType == EExplanationType.Normal;
        // Nothing is touched unless both the profile and the picture for the chosen form exist, so
        // picture and texts don't end up from different forms.
        if (
            unitProfileTable is not { } row
            || Tables.GetGameImgTable(isNormal ? row.unit_icon : row.ultimate_unit_icon) is not { } image
        )
            return;
        unitImg.Picture = image.GetImgTexture();
        Say(iUnitName, row.name_string, row.ultimate_name_string);
        Say(iUnitAge, row.age_string, row.ultimate_age_string);
        Say(iUnitJob, row.job_string, row.ultimate_job_string);
        Say(iUnitBelong, row.group_string, row.ultimate_group_string);
        Say(iUnitExplanation, row.note_string, row.ultimate_note_string);

        void Say(Label label, int normal, int awakened) =>
            label.Text = Tables.GetGameStringTableText(isNormal ? normal : awakened);
    }

    public void OnChangeExplanationType_Normal() => Change(iNormalToggle, EExplanationType.Normal);

    public void OnChangeExplanationType_UltimateUp() => Change(iUltimateUpToggle, EExplanationType.UltimateUp);

    void Change(Toggle toggle, EExplanationType type)
    {
        // Ignores the toggle that is going off; otherwise its form could overwrite the one just
        // chosen.
        if (!toggle.Value)
            return;
        currentType = type;
        SetUnitInform(type);
    }
}
