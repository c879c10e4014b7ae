using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>What those who look for fraud get to know of a transaction.</summary>
public sealed record TransactionData(string StoreType, string GameCode, string PlatformId, string PlatformCode)
{
    public string ItemId { get; init; } = "";
    public string WorldId { get; init; } = "";

    /// <summary>More about it, in this order.</summary>
    public List<(string Key, string Value)> Params { get; init; } = [];

    public string ToJsonString()
    {
        var json = new JsonMap
        {
            ["StoreCD"] = StoreType,
            ["gameCode"] = GameCode,
            ["platformId"] = PlatformId,
            ["platformCode"] = PlatformCode,
            ["itemId"] = ItemId,
            ["worldId"] = WorldId,
            ["modeFlag"] = "FR",
        };
        if (Params.Count > 0)
            json["payload"] = Params.ConvertAll(param => new JsonMap { [param.Key] = param.Value });
        return Json.Write(json);
    }
}
