/*
 * Turns the server's answer to a purchase request into the order that a store gets. The
 * constructor parses at once and doesn't let a FormatException out, so callers have to look at
 * Result before they use the rest. Read fills the members one after another, and toJSONString
 * writes them together with the untouched answer. The members with a public setter can still be
 * changed between the two.
 */
using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Orders a purchase, from what the game's server has answered when it began.</summary>
public sealed class PurchaseData
{
    /// <summary>Results beside the server's own codes.</summary>
    public const int NoAnswer = -1,
        Unreadable = -999;

    /// <summary>
    /// Compared without regard to case, so "Facebook" gives "FB". A code that isn't listed, such as
    /// "XX", is passed on as it is.
    /// </summary>
    static readonly Dictionary<string, string> platforms = new(StringComparer.OrdinalIgnoreCase)
    {
        ["kakao"] = "KK",
        ["halvorn"] = "HV",
        ["facebook"] = "FB",
        ["band"] = "BA",
        ["afreeca"] = "AF",
    };

    readonly string serverResponse;
    string applicationKey = "";
    int amount;

    public PurchaseData(string platformId, string platformCode, string serverResponse)
    {
        // Both start the same, but AccountSeq can be replaced later, while PlatformId stays.
        PlatformId = AccountSeq = platformId;
        PlatformCode = platforms.GetValueOrDefault(platformCode, platformCode);
        this.serverResponse = serverResponse;
        try
        {
            Result = serverResponse == "" ? NoAnswer : Read(JSONParser.Object(serverResponse));
        }
        catch (FormatException e)
        {
            Log.Warning($"The server's answer to a purchase can't be read: {e.Message}");
            // Members that Read set before it threw keep their values, so a filled TransactionId
            // alone doesn't prove a readable answer.
            Result = Unreadable;
        }
    }

    /// <summary>0 when the purchase may go on.</summary>
    public int Result { get; }

    public string PlatformId { get; }
    public string PlatformCode { get; }
    public long TransactionId { get; private set; }
    public string ProductId { get; private set; } = "";
    public string ApplicationId { get; set; } = "";
    public string AccountSeq { get; set; }
    public string AccessToken { get; set; } = "";
    public string CountryCode { get; set; } = "KR";

    /// <returns>The server's code.</returns>
    int Read(JsonMap answer)
    {
        // A refusal stops here, before the other members are asked for, since they would throw if
        // missing. With resCode 7, Result is 7 and TransactionId stays 0.
        if (answer.Int("resCode") is not 0 and var refusal)
            return refusal;
        TransactionId = answer.Long("transactionId");
        ApplicationId = answer.Text("applicationId");
        // A missing amount counts as 0, but one that is present and no number throws.
        amount = answer.hasKey("amount") ? answer.Int("amount") : 0;
        ProductId = answer.GetString("productId");
        applicationKey = answer.GetString("applicationKey");
        // When Etc01 is there, its amount replaces the one above and must be a number: 500 outside
        // and 450 inside gives 450. The token comes from "strMac" if that key exists, otherwise
        // from "token".
        if (answer.hasKey("Etc01") && answer.GetDictionary("Etc01") is { } more)
        {
            AccessToken = more.GetString(more.hasKey("strMac") ? "strMac" : "token");
            amount = more.Int("amount");
        }
        return 0;
    }

    /// <summary>Nothing for a purchase that the server has refused.</summary>
    public string? toJSONString() =>
        Result != 0
            ? null
            : Json.Write(
                new JsonMap
                {
                    [ItemKeys.APP_ID] = ApplicationId,
                    [ItemKeys.PRODUCT_ID] = ProductId,
                    [ItemKeys.ACCOUNT_SEQ] = AccountSeq,
                    [ItemKeys.USER_ID] = PlatformId,
                    [ItemKeys.AMOUNT] = amount,
                    [ItemKeys.APP_KEY] = applicationKey,
                    [ItemKeys.ACCESS_TOKEN] = AccessToken,
                    [ItemKeys.PLATFORM_CD] = PlatformCode,
                    [ItemKeys.PLATFORM_ID] = PlatformId,
                    [ItemKeys.SERVER_RESP] = serverResponse,
                    [ItemKeys.COUNTRY_CD] = CountryCode,
                    [ItemKeys.URL_INFO] = "",
                }
            );
}
