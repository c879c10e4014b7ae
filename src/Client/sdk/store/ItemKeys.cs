/*
 * Holds the member names shared by the JSON texts that PurchaseData, ConsumeData, TransactionData
 * and FacebookQuillet write. The values are what the receiver looks up, so changing one changes
 * the message, while renaming a constant doesn't. SkuData and Purchase spell out their names
 * themselves and don't follow a change made here.
 */
namespace Kestrin.Client.HalvornS;

/// <summary>What the members of a request to the store are called.</summary>
public static class ItemKeys
{
    public const string APP_ID = "applicationId";
    public const string APP_NAME = "applicationName";
    public const string APP_KEY = "applicationKey";
    public const string USER_NAME = "userName";
    public const string USER_ID = "userId";
    public const string ITEM_ID = "itemId";
    public const string PRODUCT_ID = "productId";
    public const string PRODUCT_NAME = "productName";
    public const string AMOUNT = "amount";
    public const string ACCESS_TOKEN = "accessToken";
    public const string URL_INFO = "urlInfo";
    public const string NOTIFY_URL = "notifyUrl";
    public const string SUCC_URL = "succUrl";
    public const string ERROR_URL = "errorUrl";
    public const string BASE_URL = "baseUrl";
    public const string INIT_URL = "initUrl";
    public const string IS_SCREEN_ORIENTATION_LANDSCAPE = "isLandscape";
    public const string DEVICE_ID = "deviceId";
    public const string CHNL_SITE_CD = "channelSiteCode";
    public const string CHNL_SITE_ID = "channelSiteID";
    public const string ACCOUNT_SEQ = "accountSeq";
    public const string LOCALE = "locale";
    public const string IS_FLASHBACK = "isFlashback";
    public const string PLATFORM_CD = "platformCode";
    public const string PLATFORM_ID = "platformId";
    /// <summary>
    /// Case matters in JSON names, and these don't follow the camel case of the others:
    /// TransactionData sends "StoreCD", while SkuData sends "storeCd" for its store.
    /// </summary>
    public const string STORE_CD = "StoreCD";
    public const string NATION_CD = "Nation";
    public const string COUNTRY_CD = "CountryCD";
    public const string STATE_CD = "StateCD";
    public const string LANG_CD = "Language";
    public const string GAME_CD = "gameCode";
    public const string CURRENCY_CD = "currencyCode";
    public const string MODE_FLAG = "modeFlag";
    public const string PAYLOAD = "payload";
    public const string WORLD_ID = "worldId";
    /// <summary>
    /// ConsumeData sends these two together: the flag, and the server's answer as an unparsed text.
    /// </summary>
    public const string IS_PURCHASE = "isPurchase";
    public const string SERVER_RESP = "serverResponse";
}
