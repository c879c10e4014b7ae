using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>The data of a transaction that the fraud detection gets.</summary>
public sealed record TransactionData(string StoreType, string GameCode, string PlatformId, string PlatformCode)
{
    /// <summary>For the usual store and the publisher's own accounts.</summary>
    public TransactionData(string gameCode)
        : this(nameof(Data.StoreType.GooglePlay), gameCode, "", "halvorn") { }

    public string ModeFlag { get; init; } = "FR";
    public string ItemId { get; init; } = "";
    public string WorldId { get; init; } = "";

    /// <summary>More about it, in this order. A key can be added once.</summary>
    public OrderedDictionary<string, string> Params { get; init; } = [];

    public string toJSONString()
    {
        var json = new JsonMap
        {
            [ItemKeys.STORE_CD] = StoreType,
            [ItemKeys.GAME_CD] = GameCode,
            [ItemKeys.PLATFORM_ID] = PlatformId,
            [ItemKeys.PLATFORM_CD] = PlatformCode,
            [ItemKeys.ITEM_ID] = ItemId,
            [ItemKeys.WORLD_ID] = WorldId,
            [ItemKeys.MODE_FLAG] = ModeFlag,
        };
        if (Params.Count > 0)
            json[ItemKeys.PAYLOAD] = Params.Select(param => new JsonMap { [param.Key] = param.Value });
        return Json.Write(json);
    }
}
