/*
 * Holds both sides of asking a store for its goods. SkuData writes the question as JSON, and
 * IAPSku.Read turns an entry of the answer's "skulist" into a record, which IAP.skuList hands to
 * its listener. ISku gives a shelf the same values without tying it to that record. Prices, rates
 * and names stay texts as the store sent them; nothing here calculates with them.
 */
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>What a shop's shelf shows of a store's goods.</summary>
public interface ISku
{
    string ItemId { get; }
    string ProductId { get; }
    string Amount { get; }
    string CurrencyCd { get; }
    string CurrencySymbol { get; }
    string DispAmount { get; }
    string DispName { get; }
    string DispNote { get; }
    string DsntRate { get; }
    string ImgUrl { get; }
    string Source { get; }
    /// <summary>
    /// Records compare member by member, but a List compares by reference, so two IAPSku read from
    /// the same text aren't equal.
    /// </summary>
    List<IAPSku.Reward> Rewards { get; }
}

/// <summary>Something that a store sells, with the names and prices that it shows.</summary>
public sealed record IAPSku(
    string ItemId,
    string ProductId,
    string Amount,
    string CurrencyCd,
    string CurrencySymbol,
    string DispAmount,
    string DispName,
    string DispNote,
    string DsntRate,
    string ImgUrl,
    string Source,
    List<IAPSku.Reward> Rewards
) : ISku
{
    public sealed record Reward(string ItemId, string ItemName);

    /// <summary>
    /// Where REWARD_ITEM gives no list, Rewards is an empty one, so callers can loop over it
    /// without a null check.
    /// </summary>
    internal static IAPSku Read(JsonMap json) =>
        new(
            json.GetString("PRODUCT_NO"),
            json.GetString("STORE_PRODUCT_NO"),
            json.GetString("AMOUNT"),
            json.GetString("CURRENCY_CD"),
            json.GetString("CURRENCY_SYMBOL"),
            json.GetString("DISP_AMOUNT"),
            json.GetString("PRODUCT_NAME"),
            json.GetString("PRODUCT_NOTE"),
            json.GetString("DISCOUNT_RATE"),
            json.GetString("IMG_URL"),
            json.GetString("SOURCE"),
            json.GetList("REWARD_ITEM", reward => new Reward(reward.GetString("ITEMID"), reward.GetString("ITEMNAME"))) ?? []
        );
}

/// <summary>Asks for what a store sells. What is empty isn't asked for.</summary>
public sealed record SkuData(string StoreType, string GameCode, string PlatformId)
{
    public string NationCode { get; init; } = "";
    public string LanguageCode { get; init; } = "";
    public string KindType { get; init; } = "D";

    /// <summary>"store", or "halvorn" for the publisher's own list.</summary>
    public string Source { get; init; } = "store";

    public string toJSONString()
    {
        var json = new JsonMap
        {
            ["gameCode"] = GameCode,
            ["source"] = Source,
            ["kindType"] = KindType,
        };
        // The three members above are written even when empty, these four only when they hold
        // something. With StoreType "GooglePlay" and the other three empty, the text has gameCode,
        // source, kindType and storeCd.
        foreach (
            var (key, value) in ((string, string)[])
                [("storeCd", StoreType), ("userKey", PlatformId), ("nationCd", NationCode), ("languageCd", LanguageCode)]
        )
            if (value != "")
                json[key] = value;
        return Json.Write(json);
    }
}
