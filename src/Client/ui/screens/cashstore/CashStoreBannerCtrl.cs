/*
 * Builds the strip of banners from the store's answer and loads their pictures.
 * CashStoreBannerCtrl makes a BannerSlot for each banner, and the slot's AddressedPicture fetches
 * the image while the rest is already on show. The store polls AwaitsPictures to hold its opening
 * back for a moment. Titles come from the store's category list, which must therefore be filled
 * before Init.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.CashStore.CashStoreMainCtrl;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.CashStore;

/// <summary>The server's banners above the list. A press on one opens the tab of its category.</summary>
public sealed class CashStoreBannerCtrl : UIBaseCtrl
{
    public CashStoreMainCtrl store;
    public RollingBanner strip;
    public SceneObject preBannerSlot;

    readonly List<BannerSlot> bannerSlotList = [];

    public bool AwaitsPictures => bannerSlotList.Exists(slot => slot.bgTexture.IsAwaited);

    public void Init(List<_SHOP_BANNER> banners)
    {
        bannerSlotList.DestroyCells();
        foreach (var banner in banners)
        {
            var slot = bannerSlotList.AddSlot(strip.bannerGrid, preBannerSlot);
            slot.MakeSlot(banner);
            // A category that the server didn't list leaves the title empty.
            slot.titleLabel.Text = store.GetCategoryToggleData(banner.CateId) is { } category ? Text(category.StringId) : "";
            slot.selectBtn.Clicked.Set(() => OnBtnSelectBanner(slot));
        }
        strip.Begin();
    }

    public void RemoveBanner() => Init([]);

    public void OnBtnSelectBanner(BannerSlot slot)
    {
        // Categories count from 1 and tabs from 0, so RegionRaid, 7, opens tab 6. Special, 10,
        // lies outside that row and goes to the recommended tab; a press on any other category
        // does nothing.
        var category = (PRODUCT_CATEGORY)slot.ServerData.CateId;
        if (category == PRODUCT_CATEGORY.Special)
            store.SetToggleFocus((int)CATEGORY_TOGGLE.Recommend);
        else if (category is >= PRODUCT_CATEGORY.Recommend and <= PRODUCT_CATEGORY.RegionRaid)
            store.SetToggleFocus(category - PRODUCT_CATEGORY.Recommend);
    }

    public override void OnDisabled() => bannerSlotList.DestroyCells();
}

/// <summary>A banner. Its picture holds no words, so that it serves every language.</summary>
public sealed class BannerSlot : UIBaseCtrl
{
    public Button selectBtn;
    public AddressedPicture bgTexture;
    public Label titleLabel,
        descLabel;

    public _SHOP_BANNER ServerData { get; private set; } = new();

    public void MakeSlot(_SHOP_BANNER banner)
    {
        ServerData = banner;
        bgTexture.Show(banner.BannerUrl);
        descLabel.Text = (PRODUCT_CATEGORY)banner.CateId switch
        {
            PRODUCT_CATEGORY.Package => Text(TextKey.ShopBannerParcels),
            PRODUCT_CATEGORY.Summon => Text(TextKey.ShopBannerSummoning),
            PRODUCT_CATEGORY.Ruby => Text(TextKey.ShopBannerRubies),
            _ => "",
        };
    }
}

/// <summary>A picture from the server. The scene's own shows until it is there, and when it can't be had.</summary>
public sealed class AddressedPicture : Component
{
    public TextureWidget texture;

    /// <summary>
    /// The scene's picture is noted when a fetched one replaces it. The fetched one belongs to this
    /// component, which disposes of it.
    /// </summary>
    Picture? own,
        fetched;

    public bool IsAwaited { get; private set; }

    public void Show(string address)
    {
        // Stops an earlier fetch, so that a late answer can't put the former banner's picture
        // here.
        StopAllTasks();
        Release();
        IsAwaited = true;
        StartTask(PictureByAddress.Fetch(address, Take));
    }

    void Take(Picture? picture)
    {
        // Cleared on failure too, or the store would wait its full time for a picture that won't
        // come.
        IsAwaited = false;
        if (picture == null)
            return;
        own = texture.Picture;
        fetched = picture;
        texture.Picture = picture;
    }

    void Release()
    {
        if (fetched == null)
            return;
        // The scene's picture goes back before the fetched one is disposed of, so the widget isn't
        // left with a dead picture. Clearing the field makes a second call harmless.
        texture.Picture = own;
        fetched.Dispose();
        fetched = null;
    }

    public override void OnDisabled() => Release();
}
