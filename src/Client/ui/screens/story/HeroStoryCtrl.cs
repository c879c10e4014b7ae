/*
 * Lets the player pick a hero's portrait, then an episode, and starts that episode's talk scene. A
 * press travels upwards by name: UIChronicleEpisodeItem sends its range to UIChronicleEpisode,
 * which passes it on to ULobbyMenu_Chronicle, which opens the list window. The list answers the
 * same way through OnStartEpisode and OnCloseEpisodeList. The receivers are handed down in
 * PostAwake, so Init has to run before a press can have any effect.
 */
using System.Collections;
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Story;

/// <summary>The screen on which the player chooses a hero's story.</summary>
public sealed class HeroStoryCtrl : UIScreenCtrl
{
    public ULobbyMenu_Chronicle chronicle;

    protected internal override int TitleKey => TextKey.HeroStories;

    protected override IEnumerator SetUp()
    {
        chronicle.Init(this);
        yield break;
    }
}

/// <summary>Joins the board of portraits and the list of episodes, which tell it by name what the player has chosen.</summary>
public sealed class ULobbyMenu_Chronicle : ULobbyMenu_Base
{
    public UIChronicleEpisode iChronicleEpsode;
    public UIChronicleEpisodeList iEpisodeListWindow;

    public UIBaseCtrl? baseCtrl { get; private set; }

    public void Init(UIBaseCtrl inUIBaseCtrl)
    {
        baseCtrl = inUIBaseCtrl;
        PostAwake();
        OnPreEnable(ELobbyMenuMode.Max);
        // Comes after PostAwake, so the window is wired before it is hidden to wait for a
        // portrait.
        OnCloseEpisodeList();
    }

    public override void PostAwake()
    {
        base.PostAwake();
        iEpisodeListWindow.PostAwake(Object);
        iChronicleEpsode.PostAwake(Object);
    }

    /// <summary>
    /// Called by name from the board, with the range as its one argument.
    /// </summary>
    public void OnHeroEpisodeBtn(UChronicleSendMessageStruct range)
    {
        // The window is switched on before it is filled, because its OnDisabled gives up the popup
        // ID that SettingEpisodeList takes.
        iEpisodeListWindow.Object.SetActive(true);
        iEpisodeListWindow.Transform.LocalPosition = Vector3.Zero;
        iEpisodeListWindow.SettingEpisodeList(range.minStageID, range.maxStageID);
    }

    public void OnCloseEpisodeList() => iEpisodeListWindow.Object.SetActive(false);

    public void OnStartEpisode(int inStartEpisodeID)
    {
        // An ID without a row leaves the window open and the scene as it is.
        if (Tables.GetChronicleTable(inStartEpisodeID) is not { } episode)
            return;
        DestroyDontDestroyObject();
        OnCloseEpisodeList();
        // The chosen episode is handed to the next scene through the player's scene data, so it is
        // stored before loading starts.
        Player.playerSceneData.startChronicleEpisodeTableID = episode.chronicle_ep_table_id;
        Player.SetLoadingToNextScene(ESceneModeType.Scene_ChronicleTalk, UGameStatices.CONST_ChronicleTalkSceneName);
    }
}

/// <summary>The first and the last of a hero's episodes.</summary>
public sealed record UChronicleSendMessageStruct(int minStageID, int maxStageID);

/// <summary>The board of portraits.</summary>
public sealed class UIChronicleEpisode : Component
{
    public UIChronicleEpisodeItem[] iSelvasItems,
        iMyersItems;

    /// <summary>
    /// Null until PostAwake; a press before that is dropped.
    /// </summary>
    SceneObject? eventSendObject;

    public void PostAwake(SceneObject inEventSendObject)
    {
        eventSendObject = inEventSendObject;
        foreach (var item in iSelvasItems.Concat(iMyersItems))
            item.PostAwake(Object);
    }

    public void OnEpisodeItemBtn(UChronicleSendMessageStruct range) =>
        eventSendObject?.Send(nameof(ULobbyMenu_Chronicle.OnHeroEpisodeBtn), range);
}

/// <summary>
/// A portrait with the inclusive range of its hero's episodes, both ends set on the component.
/// </summary>
public sealed class UIChronicleEpisodeItem : Component
{
    public Button? iSlotItemBtn;
    public TextureWidget iconTexture;
    public Label? nameLabel;
    public int iUnitTableID,
        iMinEpisodeID,
        iMaxEpisodeID;

    SceneObject? eventSendObject;

    public void PostAwake(SceneObject inEventSendObject)
    {
        eventSendObject = inEventSendObject;
        iSlotItemBtn?.Clicked.Set(OnSlotItemBtn);
        SetIconImage();
    }

    /// <summary>
    /// A unit ID without a row hides the picture and leaves the name empty.
    /// </summary>
    void SetIconImage()
    {
        var hero = Tables.GetUnitTable(iUnitTableID);
        iconTexture.Object.SetActive(hero != null);
        iconTexture.Picture = hero?.GetUnitIconTexture();
        nameLabel?.Text = hero?.GetUnitName() ?? "";
    }

    public void OnSlotItemBtn()
    {
        // A first episode of 0 marks a hero without a story, whose portrait doesn't react.
        if (iMinEpisodeID != 0)
            eventSendObject?.Send(
                nameof(UIChronicleEpisode.OnEpisodeItemBtn),
                new UChronicleSendMessageStruct(iMinEpisodeID, iMaxEpisodeID)
            );
    }
}
