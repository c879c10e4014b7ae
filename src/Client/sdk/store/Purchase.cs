/*
 * Carries one bought item between the store's JSON and the game. Read builds a Purchase from the
 * store's answer, for a new purchase as well as for those still open, and Members lists the same
 * values again for both ways of writing. The names in Read and Members have to agree, or a value
 * is lost when a written purchase is read back. ConsumeData also makes purchases with nothing but
 * a TransactionId, so the other members need defaults that can be written.
 */
using System.Text.Json;
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Something bought in a store, as far as a server must know it to hand out the goods.</summary>
public interface IPurchase
{
    long TransactionId { get; }
    string ProductId { get; }
    string TransactionIdOnMarket { get; }
    string CurrencyCodeOnMarket { get; }
    string AmountMicrosOnMarket { get; }
    string Ipaddr { get; }
    string PurchaseData { get; }
    string Signature { get; }
    string Receipt { get; }
    string PromoFlag { get; }
    string Adid { get; }
    string SdkVersion { get; }
    string PlatformId { get; }
    string HVDeviceKey { get; }
    string toJSONString();
}

/// <summary>Something bought in a store, with what proves it.</summary>
public sealed record Purchase : IPurchase
{
    /// <summary>
    /// 0 stands for no usable number; FacebookQuillet refuses an order that has it.
    /// </summary>
    public long TransactionId { get; init; }
    public string StoreType { get; init; } = "";
    public string ApplicationId { get; init; } = "";
    public string ProductId { get; init; } = "";

    /// <summary>The store's own number.</summary>
    public string TransactionIdOnMarket { get; init; } = "";
    public string CurrencyCodeOnMarket { get; init; } = "";

    /// <summary>In millionths of the currency.</summary>
    public string AmountMicrosOnMarket { get; init; } = "";
    public string Ipaddr { get; init; } = "0.0.0.0";
    public string PurchaseData { get; init; } = "";
    public string Receipt { get; init; } = "";
    public string Signature { get; init; } = "";

    /// <summary>"Y" for a gift of the store.</summary>
    public string PromoFlag { get; init; } = "N";
    public string Adid { get; init; } = "";
    /// <summary>
    /// Computed, not stored: it is written as "sdkVer", but Read takes no version from the JSON, so
    /// a purchase that is read back reports this SDK's version.
    /// </summary>
    public string SdkVersion => IAP.VERSION;
    public string PlatformId { get; init; } = "";
    public string HVDeviceKey { get; init; } = "";

    public static Purchase Read(JsonMap json)
    {
        // Lenient, unlike JSONParser.Long: a text such as "12a", or one too large for a long,
        // gives 0 and throws nothing, so one bad number doesn't make IAP reject a whole list. For
        // the product, "productId" wins, and "itemId" is used when that is empty.
        return new()
        {
            TransactionId = long.TryParse(json.GetString("transactionId"), out var number) ? number : 0,
            StoreType = json.GetString("storeType"),
            ApplicationId = json.GetString("applicationId"),
            ProductId = Or("productId", json.GetString("itemId")),
            TransactionIdOnMarket = json.GetString("marketTID"),
            CurrencyCodeOnMarket = json.GetString("currencyCodeOnMarket"),
            AmountMicrosOnMarket = json.GetString("amountMicrosOnMarket"),
            Ipaddr = Or("ipaddr", "0.0.0.0"),
            PurchaseData = json.GetString("purchaseData"),
            Receipt = json.GetString("receiptData"),
            Signature = json.GetString("signature"),
            PromoFlag = Or("promoFlag", "N"),
            Adid = json.GetString("adid"),
            PlatformId = json.GetString("platformId"),
            HVDeviceKey = json.GetString("hvDeviceKey"),
        };

        // Treats an empty text like a missing one, so "promoFlag": "" still ends as "N".
        string Or(string key, string other) => json.GetString(key) is { Length: > 0 } text ? text : other;
    }

    public string toJSONString() => Json.Write(Members());

    /// <summary>Writes it as an object where the writer stands.</summary>
    public void toJSONWriter(Utf8JsonWriter writer) => JsonSerializer.Serialize(writer, Members());

    /// <summary>
    /// Written in this order, and all as text: TransactionId 42 appears as "42" under both
    /// "transactionId" and "tId". The product is doubled too, as "itemId" and "productId", so a
    /// reader that knows either name finds it.
    /// </summary>
    OrderedDictionary<string, string> Members() =>
        new()
        {
            ["transactionId"] = $"{TransactionId}",
            ["tId"] = $"{TransactionId}",
            ["storeType"] = StoreType,
            ["applicationId"] = ApplicationId,
            ["itemId"] = ProductId,
            ["productId"] = ProductId,
            ["marketTID"] = TransactionIdOnMarket,
            ["currencyCodeOnMarket"] = CurrencyCodeOnMarket,
            ["amountMicrosOnMarket"] = AmountMicrosOnMarket,
            ["ipaddr"] = Ipaddr,
            ["purchaseData"] = PurchaseData,
            ["signature"] = Signature,
            ["receiptData"] = Receipt,
            ["promoFlag"] = PromoFlag,
            ["adid"] = Adid,
            ["sdkVer"] = SdkVersion,
            ["platformId"] = PlatformId,
            ["hvDeviceKey"] = HVDeviceKey,
        };
}
