/*
 * Runs the summon screen: it loads the offers, fills the tabs and sends the player's draws. SetUp
 * waits for the server's list before it builds anything, since tabs and marks read
 * ServerSummonList. Afterwards WatchDraws checks each second whether an event draw has ended, and
 * restarts the screen if so. Draws pass through Summon, which either sends them or first opens the
 * choice of a hero; that choice returns through SelectSummonRequest. All requests go through one
 * SummonRequest, whose IsUnderWay holds back further draws and restarts.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The summon screen: the server's offers in three lists and the ruby panel.</summary>
public sealed class MainCtrl : UIScreenCtrl, ITakesAnswer<SummonListRes>
{
    public enum LIST_TYPE
    {
        SummonList,
        Piece,
        Item,
    }

    const string GoBack = nameof(SceneName.HeroSummon);

    /// <summary>The game's clock may be a little ahead of the server's, which would still offer the same draws.</summary>
    static readonly TimeSpan clockMargin = TimeSpan.FromSeconds(5);

    public SceneObject[] listRoot;
    public Toggle[] listToggle;
    public SummonTabCtrl[] tabs;
    public SceneObject pieceNewMark,
        itemNewMark;
    public SceneObject? taiwanRuleDesc;
    public SummonRubyAndEventCtrl rubyAndEventCtrl;
    public SummonMileageCtrl mileageCtrl;
    public HeroSummonPopupCtrl popupCtrl;

    SummonSlotBase? selectSummonSlot;

    public List<_SUMMON> ServerSummonList { get; private set; } = [];

    /// <summary>
    /// Made at first use and then kept, so IsUnderWay is asked of the same object that sent the
    /// draw.
    /// </summary>
    SummonRequest Request => field ??= new(this);

    protected internal override int TitleKey => TextKey.Summon;

    protected override IEnumerator SetUp()
    {
        Player.isContinueSummon = false;
        Progress.summonHaveItemCount = 0;
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.lobbyBGM_ID);
        taiwanRuleDesc?.SetActive(false);

        // Resumes after the request is done; the steps below read the list that its answer has
        // stored.
        yield return UGameProtocol.instance.RequestSummonList(ResponseSummonListSuccess, null);

        ListToggleSet();
        rubyAndEventCtrl.rubyCtrl.Init();
        mileageCtrl.Init();
        rubyAndEventCtrl.MakeContents();
        // Marks the tab if the pieces of at least one hero suffice for its recipe.
        pieceNewMark.SetActive(SummonPieceCtrl.HeldPieces().Any(held => held.Piece.Qty >= held.Recipe.require_qty));
        itemNewMark.SetActive(ServerSummonList.Exists(offer => SummonItemCtrl.IsItemOffer(offer) && offer.haveAmount > 0));
        mileageCtrl.CheckMileage();
    }

    protected override void Run()
    {
        base.Run();
        RestartTask(nameof(WatchDraws));
    }

    /// <summary>The next draws take the place of those that end while the screen is shown; the server would refuse them.</summary>
    IEnumerator WatchDraws()
    {
        // Waits on while no draw has ended, a request is under way or a popup is open, so a
        // restart cannot interrupt either. An ended draw is still found a second later, once they
        // are done.
        do yield return Wait.Seconds(1);
        while (!HasEndedDraw() || Request.IsUnderWay || GetActivePopup() != null);
        Restart();
    }

    bool HasEndedDraw()
    {
        // Taking the margin off delays the end: a draw that ends at 12:00:00 counts as ended from
        // 12:00:05 on the game's clock.
        var now = Player.GetServerTime() - clockMargin;
        return ServerSummonList.Exists(offer =>
            (SummonSlotBase.SUMMON_TYPE)offer.summonType == SummonSlotBase.SUMMON_TYPE.Event && offer.endDateTime <= now
        );
    }

    public override void ReDrawRunningPlayerResource()
    {
        if (IsActiveScene() && !Request.IsUnderWay)
            Restart();
    }

    void ITakesAnswer<SummonListRes>.Take(SummonListRes answer) => ResponseSummonListSuccess(answer);

    public void ResponseSummonListSuccess(object answer)
    {
        // Copies the offers into a new list, replacing the old one whole. An answer of another
        // type leaves the present offers in place.
        if (answer is SummonListRes list)
            ServerSummonList = [.. list.listSummon];
    }

    void ListToggleSet()
    {
        var isTaught =
            (TUTORIAL_ID)Player.currentTutorialID is TUTORIAL_ID.SummonAndTeamSetting or TUTORIAL_ID.ConditionTutoFirstDie;
        var stored = (LIST_TYPE)Settings.summonListType;
        // The two tutorials force the first list. Otherwise the stored tab opens, and a stored
        // number outside the enum, such as 7, falls back to Item.
        var open =
            isTaught ? LIST_TYPE.SummonList
            : Enum.IsDefined(stored) ? stored
            : LIST_TYPE.Item;
        // Pairs toggles and tabs by position, so both arrays must follow the order of LIST_TYPE.
        foreach (var (toggle, tab) in listToggle.Zip(tabs))
            toggle.Changed.Set(() => tab.MakeSlot());
        listToggle[(int)open].Value = true;
        tabs[(int)open].MakeSlot(true);
    }

    public void SetViewSwap(LIST_TYPE type)
    {
        ShowOnly(listRoot, (int)type);
        Settings.summonListType = (int)type;
        UClientGameDataUtil.SaveClientData();
    }

    public void RequestSummon(SummonSlotBase slot) => Summon(slot, slot.GetSummonServerData());

    /// <summary>
    /// A slot without an offer for ten draws sends its single offer instead.
    /// </summary>
    public void RequestSummonTen(SummonSlotBase slot) => Summon(slot, slot.GetSummonServerData10() ?? slot.GetSummonServerData());

    void Summon(SummonSlotBase slot, _SUMMON offer)
    {
        if (Request.IsUnderWay)
            return;
        // Remembered before the branch, because SelectSummonRequest later needs the slot from
        // which the choice began.
        selectSummonSlot = slot;
        if (slot.summonType == SummonSlotBase.SUMMON_TYPE.Select)
        {
            popupCtrl.OpenWindow(HeroSummonPopupCtrl.POPUP_TYPE.SelectSummon, offer);
            return;
        }
        Player.currentSummonType = SUMMON_TYPE.Default;
        // Records the mileage before the request goes out, so it is the balance from before this
        // draw.
        GetLobbyMenuData().CurrentMileage = Player.playerWallet.GetUserReource(EWalletType.Mileage);
        Request.Send(slot.Choose(offer), false, GoBack, failed: FailConnectSever);
    }

    public void SelectSummonRequest(SelectSummonSlotSpec hero)
    {
        // Without a preceding Summon there is no slot to charge, and without room in the inventory
        // nothing is sent.
        if (selectSummonSlot == null || !IsValidUnitInventoryCount())
            return;
        Player.currentSummonType = SUMMON_TYPE.Select;
        Request.Send(selectSummonSlot.Choose(hero.ServerData), false, GoBack, hero.UnitNo, FailConnectSever);
    }

    public void RequestSummonPiece(int piece) => Request.SendPiece(piece, GoBack);

    /// <summary>
    /// Undoes what was prepared for the cinematic, so a failed draw leaves neither a result nor a
    /// summon type behind.
    /// </summary>
    static void FailConnectSever()
    {
        Player.summonCinematicResult.Clear();
        Player.currentSummonType = SUMMON_TYPE.None;
    }
}
