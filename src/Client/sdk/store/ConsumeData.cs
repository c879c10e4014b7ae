using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Tells the store which purchases are settled, from what the game's server has answered.</summary>
/// <param name="isPurchase">Right after a purchase: only what the server has handed out counts, now or before.</param>
public sealed class ConsumeData(bool isPurchase, string serverResponse)
{
    const int HandedOut = 0,
        HandedOutBefore = 2;

    readonly JsonMap answer = Json.ReadMap(serverResponse) ?? [];

    public int Result =>
        serverResponse == "" ? PurchaseData.NoAnswer
        : answer.Count == 0 ? PurchaseData.Unreadable
        : answer.GetInt("resCode");

    public List<long> TransactionIds =>
        isPurchase && Result != 0
            ? []
            : (answer.GetList("results", entry => entry) ?? [])
                .Where(entry => !isPurchase || entry.GetInt("result") is HandedOut or HandedOutBefore)
                .Select(entry => long.TryParse(entry.GetString("transactionId"), out var number) ? number : 0)
                .Where(number => number != 0)
                .ToList();

    public string ToJsonString() => Json.Write(new JsonMap { ["isPurchase"] = isPurchase, ["serverResponse"] = serverResponse });
}
