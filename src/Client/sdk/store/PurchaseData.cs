using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Orders a purchase, from what the game's server has answered when it began.</summary>
public sealed class PurchaseData
{
    /// <summary>Results beside the server's own codes.</summary>
    public const int NoAnswer = -1,
        Unreadable = -999;

    static readonly Dictionary<string, string> platforms = new(StringComparer.OrdinalIgnoreCase)
    {
        ["kakao"] = "KK",
        ["halvorn"] = "HV",
        ["facebook"] = "FB",
        ["band"] = "BA",
        ["afreeca"] = "AF",
    };

    readonly string platformId,
        platformCode,
        serverResponse;
    readonly JsonMap answer;

    public PurchaseData(string platformId, string platformCode, string serverResponse)
    {
        this.platformId = platformId;
        this.platformCode = platforms.GetValueOrDefault(platformCode, platformCode);
        this.serverResponse = serverResponse;
        answer = Json.ReadMap(serverResponse) ?? [];
        Result =
            serverResponse == "" ? NoAnswer
            : answer.ContainsKey("resCode") ? answer.GetInt("resCode")
            : Unreadable;
    }

    /// <summary>0 when the purchase may go on.</summary>
    public int Result { get; }

    public string CountryCode { get; set; } = "KR";

    /// <summary>Nothing for a purchase that the server has refused.</summary>
    public string? ToJsonString()
    {
        if (Result != 0)
            return null;
        var more = answer.GetDictionary("Etc01");
        return Json.Write(
            new JsonMap
            {
                ["applicationId"] = answer.GetString("applicationId"),
                ["productId"] = answer.GetString("productId"),
                ["accountSeq"] = platformId,
                ["userId"] = platformId,
                ["amount"] = (more ?? answer).GetInt("amount"),
                ["applicationKey"] = answer.GetString("applicationKey"),
                ["accessToken"] = more?.GetString(more.ContainsKey("strMac") ? "strMac" : "token") ?? "",
                ["platformCode"] = platformCode,
                ["platformId"] = platformId,
                ["serverResponse"] = serverResponse,
                ["CountryCD"] = CountryCode,
                ["urlInfo"] = "",
            }
        );
    }
}
