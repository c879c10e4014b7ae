/*
 * Builds the tabs for the ruby draw and the event draws, and fills the two ruby buttons from the
 * chosen one. MakeContents clears the old state, makes the tabs and selects one; after that
 * OnToggleEvent follows the player's clicks. All changes of draw go through SetRubySummonState,
 * which sets slots, texts and banner and restarts the daily countdown. The chosen offer's id is
 * kept in the lobby menu data, so the choice is found again when the contents are rebuilt.
 * Downloaded banners are held here by offer id and disposed on a rebuild.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>The standing ruby draw and the event draws, each behind a tab, and the countdown to the free summon.</summary>
public sealed class SummonRubyAndEventCtrl : UIBaseCtrl
{
    const int SUMMON_GROUP_ID_RUBY = 1,
        EVENT_MAX = 5;

    public MainCtrl mainCtrl;
    public SummonRubyCtrl rubyCtrl;
    public SceneObject defaultBG,
        preEventToggleSlot,
        summonRubyObj,
        summonDailyObj,
        summonFirstObj,
        summonTenObj;
    public SceneObject[] eventToggleAttachPoint;
    public ClipPlayer IntroAnim;
    public Label descLabel,
        descDayLabel,
        descTenLabel;
    public Label? dailySummonDescLabel;
    public TextureWidget downloadBG;

    readonly List<EventToggleSlot> toggleList = [];
    readonly Dictionary<int, Picture> downloadedBGList = [];

    List<_SUMMON> Offers => mainCtrl.ServerSummonList;

    _SUMMON? OfferOf(SummonSlotBase.SUMMON_TYPE type) => Offers.Find(offer => offer.summonType == (byte)type);

    /// <summary>
    /// Compares with the offer now in TenSlot, so the result follows the chosen tab.
    /// </summary>
    public bool IsSummonTen(_SUMMON offer) => offer.summonId == rubyCtrl.TenSlot.GetSummonServerData().summonId;

    public void MakeContents()
    {
        Init();
        MakeEventToggle();
        SetEventToggle();
    }

    void Init()
    {
        summonRubyObj.SetActive(true);
        summonTenObj.SetActive(true);
        summonDailyObj.SetActive(false);
        summonFirstObj.SetActive(false);
        rubyCtrl.summonRubyBtn.Object.SetActive(Offers.Count > 0);
        rubyCtrl.summonRubyTenBtn.Object.SetActive(Offers.Count > 0);
        Write(dailySummonDescLabel, "");
        toggleList.DestroyCells();
        // The widget lets go of its picture before the banners are disposed, or it would be left
        // holding a disposed one.
        downloadBG.Picture = null;
        foreach (var banner in downloadedBGList.Values)
            banner.Dispose();
        downloadedBGList.Clear();
    }

    void MakeEventToggle()
    {
        // The first offer of a group in list order stands for the group, so a single summon has to
        // precede its ten. At most five groups are taken, and fewer if there are fewer attach
        // points.
        var draws = Offers
            .Where(offer =>
                offer
                    is { summonType: (byte)SummonSlotBase.SUMMON_TYPE.Event }
                        or { summonType: (byte)SummonSlotBase.SUMMON_TYPE.Default, summonGroup: SUMMON_GROUP_ID_RUBY }
            )
            .DistinctBy(offer => offer.summonGroup)
            .Take(EVENT_MAX);
        foreach (var (one, point) in draws.Zip(eventToggleAttachPoint))
        {
            var tab = UGameStatices.AddWidgetChild<EventToggleSlot>(point, preEventToggleSlot)!;
            tab.Object.Name = $"draw{toggleList.Count + 1}";
            // The next offer of the same group becomes the ten summon, or null if the group has no
            // other.
            tab.MakeSlot(one, Offers.Find(other => other != one && other.summonGroup == one.summonGroup));
            toggleList.Add(tab);
        }
        // A lone standing draw needs no tab: its state is applied and the tab removed. A lone
        // event keeps its tab.
        if (toggleList is [{ ServerSummonOneData.summonType: (byte)SummonSlotBase.SUMMON_TYPE.Default } only])
        {
            SetRubySummonState(only);
            toggleList.DestroyCells();
        }
    }

    void SetEventToggle()
    {
        // Either there are no draws, or the lone standing draw has already been applied.
        if (toggleList.Count == 0)
            return;
        var chosen =
            toggleList.Find(tab => tab.ServerSummonOneData.summonId == GetLobbyMenuData().SelectSummonEventID) ?? toggleList[0];
        // Set before the handlers are attached below, so this assignment doesn't run
        // OnToggleEvent, and the state is applied once by the next call.
        chosen.toggle.Value = true;
        SetRubySummonState(chosen);
        foreach (var tab in toggleList)
            tab.toggle.Changed.Set(() => OnToggleEvent(tab));
    }

    public void OnToggleEvent(EventToggleSlot tab)
    {
        // A tab that is being switched off has a false value and is passed over, as is the tab
        // already chosen.
        if (tab.toggle.Value && tab.ServerSummonOneData.summonId != GetLobbyMenuData().SelectSummonEventID)
            SetRubySummonState(tab);
    }

    void SetRubySummonState(EventToggleSlot tab)
    {
        var one = tab.ServerSummonOneData;
        var firstTen = OfferOf(SummonSlotBase.SUMMON_TYPE.FirstRubyTen);
        // A first ten offer takes the place of the ten summon on whichever tab is chosen.
        var ten = firstTen ?? tab.ServerSummonTenData;
        rubyCtrl.OneSlot.MakeSlot(one, mainCtrl);
        rubyCtrl.summonRubyTenBtn.Object.SetActive(ten != null);
        rubyCtrl.summonTenBtnBG.Object.SetActive(ten != null);
        if (ten != null)
            rubyCtrl.TenSlot.MakeSlot(ten, mainCtrl);
        summonFirstObj.SetActive(firstTen != null);
        summonTenObj.SetActive(firstTen == null);

        var data = GetLobbyMenuData();
        // An id of 0 means that no draw has been chosen yet, so the intro plays then. The test
        // must come before the id is stored.
        if (data.SelectSummonEventID == 0)
            IntroAnim.Replay();
        data.SelectSummonEventID = one.summonId;

        var isStanding = one.summonGroup == SUMMON_GROUP_ID_RUBY;
        // An event whose banner isn't here yet shows the default background until KeepBanner
        // replaces it.
        ShowBanner(isStanding ? null : downloadedBGList.GetValueOrDefault(one.summonId));
        if (!isStanding && !downloadedBGList.ContainsKey(one.summonId))
            StartTask(PictureByAddress.Fetch(one.eventUrl, banner => KeepBanner(one.summonId, banner)));

        descLabel.Text = Text(one.explainStringId);
        descDayLabel.Text = $"{one.beginDateTime:MM-dd hh:mm tt} ~ {one.endDateTime:MM-dd hh:mm tt}";
        descDayLabel.Object.SetActive(!isStanding);
        descTenLabel.Text = ten is { guideUiString: not 0 } ? Text(ten.guideUiString) : "";
        rubyCtrl.summonBtnBG.Color = rubyCtrl.summonTenBtnBG.Color = ButtonColor(one.buttonColor);
        // OneSlot has just been given the tab's offer, so the countdown must run again to put a
        // free daily summon back. Restarting also keeps a second countdown from taking off seconds
        // twice.
        RestartTask(nameof(Cor_CheckDailySummon));
    }

    /// <summary>
    /// Reads red/green/blue as bytes and ignores further parts. "255/128/0" gives that colour,
    /// while "300/0/0" or a text with fewer than three parts gives BrassLight.
    /// </summary>
    static Color ButtonColor(string text) =>
        text.Split('/') is [var r, var g, var b, ..]
        && byte.TryParse(r, out var red)
        && byte.TryParse(g, out var green)
        && byte.TryParse(b, out var blue)
            ? Color.FromBytes(red, green, blue)
            : Palette.BrassLight;

    /// <summary>
    /// Takes over the picture. A failed download gives null and leaves the background as it is.
    /// </summary>
    void KeepBanner(int offer, Picture? banner)
    {
        if (banner == null)
            return;
        // Who comes back to a tab before its banner is there asks for it twice.
        var earlier = downloadedBGList.GetValueOrDefault(offer);
        downloadedBGList[offer] = banner;
        // The player may have changed tabs during the download, so the banner is shown only if its
        // offer is still chosen.
        if (GetLobbyMenuData().SelectSummonEventID == offer)
            ShowBanner(banner);
        // Disposed last, because the widget may hold the earlier picture until ShowBanner has
        // replaced it.
        earlier?.Dispose();
    }

    void ShowBanner(Picture? banner)
    {
        defaultBG.SetActive(banner == null);
        downloadBG.Object.SetActive(banner != null);
        downloadBG.Picture = banner;
    }

    /// <summary>
    /// Counts down on the offer itself, so a restart goes on from the seconds left. At zero, or at
    /// once if none are left, the single button becomes the free summon. Without a daily offer it
    /// ends and the label stays empty.
    /// </summary>
    IEnumerator Cor_CheckDailySummon()
    {
        if (OfferOf(SummonSlotBase.SUMMON_TYPE.Daily) is not { } daily)
            yield break;
        while (daily.freeSummonRemainSeconds > 0)
        {
            var left = MakeTimeStrFromSeconds(daily.freeSummonRemainSeconds, false, true, true, true);
            Write(dailySummonDescLabel, Text(TextKey.Daily_Summon_Remain_Time_With_Colon) + left);
            yield return Wait.Seconds(1);
            daily.freeSummonRemainSeconds--;
        }
        summonRubyObj.SetActive(false);
        summonDailyObj.SetActive(true);
        Write(dailySummonDescLabel, Text(TextKey.Daily_Summon_Is_Possible));
        rubyCtrl.OneSlot.MakeSlot(daily, mainCtrl);
        // A confirmation still open could be about the paid offer that the free one has just
        // replaced.
        mainCtrl.popupCtrl.summonConfirmCtrl.CloseWindow();
    }
}

/// <summary>The tab of a draw.</summary>
public sealed class EventToggleSlot : UIBaseCtrl
{
    public Toggle toggle;
    public Label descLabel;
    public TextureWidget[] bgTexture;

    /// <summary>
    /// Owned by the tab: disposed when another picture replaces it and when the tab is destroyed.
    /// </summary>
    Picture? downloaded;

    public _SUMMON ServerSummonOneData { get; private set; } = new();
    public _SUMMON? ServerSummonTenData { get; private set; }

    public void MakeSlot(_SUMMON one, _SUMMON? ten)
    {
        ServerSummonOneData = one;
        ServerSummonTenData = ten;
        descLabel.Text = Text(one.tabStringId);
        SetBG();
    }

    public void SetBG() => StartTask(PictureByAddress.Fetch(ServerSummonOneData.tabUrl, Show));

    void Show(Picture? picture)
    {
        // A failed download leaves the textures as they are.
        if (picture == null)
            return;
        downloaded?.Dispose();
        downloaded = picture;
        foreach (var texture in bgTexture)
        {
            texture.Picture = picture;
            texture.Object.SetActive(true);
        }
    }

    public override void OnDestroyed()
    {
        base.OnDestroyed();
        downloaded?.Dispose();
    }
}

/// <summary>The two ruby buttons.</summary>
public sealed class SummonRubyCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public Button summonRubyBtn,
        summonRubyTenBtn;
    public SummonRubySlot OneSlot,
        TenSlot;
    public Sprite summonBtnBG,
        summonTenBtnBG;

    public void Init()
    {
        // The slot's offer is read at the click, so the handlers stay valid when a tab or the
        // daily summon refills the slot.
        summonRubyBtn.Clicked.Set(() => OnBtnSummon(OneSlot));
        summonRubyTenBtn.Clicked.Set(() => OnBtnSummon(TenSlot));
    }

    /// <summary>Only the free summon goes ahead without a question.</summary>
    void OnBtnSummon(SummonRubySlot slot)
    {
        // Each ruby slot holds its own offer, ten summons included, so false is passed for both
        // buttons. The balance is checked first, so a player short of rubies gets that hint before
        // any word about the inventory.
        if (!slot.isEnableSummon(false) || !IsValidUnitInventoryCount(1 - slot.GetSummonServerData().tryCount))
            return;
        if (slot.IsDailySummon())
            mainCtrl.RequestSummon(slot);
        else
            mainCtrl.popupCtrl.OpenWindow(HeroSummonPopupCtrl.POPUP_TYPE.SummonConfirm, slot);
    }
}
