/*
 * Runs the expedition's screen around a single list of the player's cards. SetUp fetches the
 * cards, waits for them and then opens one of the two sides, whose toggle, category root and
 * content belong together. Each new set of cards goes through ServerCardListReset, which replaces
 * the list, saves the end times and redraws the marks. The shared Request keeps two such answers
 * from crossing.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Expedition.ExpeditionCards;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Expedition.Ctrl;

/// <summary>The expedition's screen. It keeps the player's cards for all its panels and popups.</summary>
public sealed class MainCtrl : UIScreenCtrl
{
    /// <summary>
    /// The values are indexes into mainToggle and mainCategoryRoot, so their order must match the
    /// arrays set in the scene. None stands for neither side, and the talking hero treats it as the
    /// lobby.
    /// </summary>
    public enum MAIN_TOGGLE_TYPE
    {
        AirShip,
        Resource,
        None,
    }

    /// <summary>
    /// Indexes airshipAndResourceNewMark.
    /// </summary>
    public enum NEW_MARK
    {
        AirShip,
        Resource,
    }

    public string airShipCameraAni = "Airship_Camera_Expedition_Loop";
    public SceneObject? preAirShipCamera;

    /// <summary>Both by <see cref="MAIN_TOGGLE_TYPE"/>.</summary>
    public Toggle[] mainToggle;
    public SceneObject[] mainCategoryRoot;
    public SceneObject[] airshipAndResourceNewMark;
    public AirShipCtrl airShipCtrl;
    public ResourceCtrl resourceCtrl;
    public ExpeditionCtrl expeditionAdventureCtrl;
    public NPCTalkCtrl npcTalkCtrl;
    public Popup.MainCtrl popupCtrl;

    public List<_EXPEDITION_CARD> ServerCardList { get; } = [];

    /// <summary>Every answer brings all cards, so the whole screen asks one thing at a time.</summary>
    public SingleRequest Request { get; } = new();

    protected internal override int TitleKey => TextKey.Expedition;

    protected override IEnumerator SetUp()
    {
        popupCtrl.expeditionUnitRegCtrl.ShowScreenBehind(true);
        // A request sent earlier must be over before this one can go out.
        yield return Wait.Until(() => !Request.IsPending);
        Request.Send<ExpeditionCardRes>(Requests.RequestExpeditionCard, answer => ServerCardListReset(answer.Card));
        // Holds back the toggles and their content while the cards are still on their way.
        yield return Wait.Until(() => !Request.IsPending);
        npcTalkCtrl.SetTalkState(MAIN_TOGGLE_TYPE.None);
        if (ABGMModuleComponent.instance is { expeditionBGM_ID: > 0 } music)
            music.OnPlayBGM(music.expeditionBGM_ID);
        SetMainToggleEvent();
    }

    /// <summary>After a refusal: the machine's clock may have been set, and what the screen has counted down isn't over.</summary>
    public void Reload() =>
        Request.Send<ExpeditionCardRes>(
            Requests.RequestExpeditionCard,
            answer =>
            {
                ServerCardListReset(answer.Card);
                RunningSceneInPlayerResourceUpdate();
            }
        );

    /// <summary>Opens the houses, unless a link has asked for the airship's side.</summary>
    public void SetMainToggleEvent()
    {
        if (
            Player.currentRiruVivSceneDetail
            is MISS_KIM_LINK_SCENE_DETAIL.Scene_Expedition_Search
                or MISS_KIM_LINK_SCENE_DETAIL.Scene_Expedition_Area
        )
        {
            mainToggle[(int)MAIN_TOGGLE_TYPE.AirShip].Value = true;
            airShipCtrl.MakeContent();
        }
        else
        {
            mainToggle[(int)MAIN_TOGGLE_TYPE.Resource].Value = true;
            resourceCtrl.MakeContent();
        }
    }

    /// <summary>
    /// ShowOnly hides each root with another index, and the hero changes words and figure along
    /// with the side.
    /// </summary>
    public void SetMainCategoryView(MAIN_TOGGLE_TYPE type)
    {
        ShowOnly(mainCategoryRoot, (int)type);
        npcTalkCtrl.SetTalkState(type);
    }

    /// <summary>
    /// The list object stays the same and only its content changes, so whoever holds it sees the
    /// new cards. The argument must be a different list, as Clear would empty it before the copy.
    /// The marks come last because they read ServerCardList.
    /// </summary>
    public void ServerCardListReset(List<_EXPEDITION_CARD> cards)
    {
        ServerCardList.Clear();
        ServerCardList.AddRange(cards);
        SaveEndTimes(cards);
        CheckAirShipAndResourceBtnNewMark();
    }

    /// <summary>
    /// Takes over the amounts from a server answer. Cash is set from two numbers, Ruby and
    /// FreeRuby, and stamina together with its time. The display is refreshed last, so that it
    /// shows the new amounts.
    /// </summary>
    public void UserResourceUpdate(_USER_BASE_INFO user)
    {
        var wallet = Player.playerWallet;
        wallet.SetUserResource(EWalletType.Gold, user.Gold);
        wallet.SetUserResource(EWalletType.Cash, user.Ruby, user.FreeRuby);
        wallet.SetUserResource(EWalletType.DragonCrystal, user.DragonCrystal);
        wallet.SetStamina(EStaminaType.Stamina_Stage, user.StageStamina, user.StageStaminaDateTime);
        RunningSceneInPlayerResourceUpdate();
    }

    public void CheckAirShipAndResourceBtnNewMark()
    {
        // One mark stands for both kinds of exploration, so a finished voyage or a finished area
        // lights it.
        airshipAndResourceNewMark[(int)NEW_MARK.AirShip]
            .SetActive(HasComplete(eCardType.AIRSHIP) || HasComplete(eCardType.EXPLORE));
        airshipAndResourceNewMark[(int)NEW_MARK.Resource].SetActive(ServerCardList.Exists(CanBeGathered));
    }

    public bool HasComplete(eCardType type) =>
        ServerCardList.Exists(card => card.CardType == type && card.CardStatusType == eCardStatusType.EXPLORE_COMPLETE);

    /// <summary>
    /// A resource card counts once its production is complete or its stock has reached the row's
    /// limit: with a limit of 50, 50 counts and 49 doesn't. Without a row the limit is null and the
    /// comparison false, which leaves only the status to decide.
    /// </summary>
    static bool CanBeGathered(_EXPEDITION_CARD card) =>
        card.CardType == eCardType.RESOURCE
        && (
            card.CardStatusType == eCardStatusType.CREATE_COMPLETE
            || card.ResourceQty >= Tables.GetExpeditionResourceTable(card.CardId)?.acquire_limit_qty
        );

    public void OpenHelpLink() => OpenHelp(HELP_CATEGORY.Expedition, UGameStatices.CONST_Expedition);

    /// <summary>
    /// As an iterator it does nothing until it is run as a task, and then goes through in one step.
    /// Without a camera, or without the ship's actor on it, it ends at once.
    /// </summary>
    public IEnumerator AirShipAnimation()
    {
        if (preAirShipCamera?.Get<Battle.AAirshipWorldActor>() is not { } ship)
            yield break;
        ship.StartLobbyCinema(true, false);
        ship.AddCinema(airShipCameraAni, 1);
        ship.StartExpeditionCinema();
    }
}
