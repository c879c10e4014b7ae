using Kestrin.Engine;

namespace Kestrin.Client.HalvornS;

/// <summary>Tells the store which purchases are settled, from what the game's server has answered.</summary>
public sealed class ConsumeData
{
    const int HandedOut = 0,
        HandedOutBefore = 2;

    readonly bool isPurchase;
    readonly string serverResponse;

    /// <param name="isPurchase">Right after a purchase: only what the server has handed out counts, now or before.</param>
    public ConsumeData(bool isPurchase, string serverResponse)
    {
        this.isPurchase = isPurchase;
        this.serverResponse = serverResponse;
        Result = ReadCode();
        if (isPurchase && Result != 0)
            return;
        try
        {
            JSONParser.Object(serverResponse).List("results", entry => entry).ForEach(ReadEntry);
        }
        catch (FormatException e)
        {
            Log.Warning($"The server's list of settled purchases can't be read: {e.Message}");
            Result = PurchaseData.Unreadable;
        }
    }

    /// <summary>The server's code; 0 is success.</summary>
    public int Result { get; }

    /// <summary>Those that are settled. Only their numbers are known.</summary>
    public List<Purchase> Purchases { get; } = [];

    int ReadCode()
    {
        if (serverResponse == "")
            return PurchaseData.NoAnswer;
        try
        {
            var answer = JSONParser.Object(serverResponse);
            return answer.Text("resCode") == "" ? 0 : answer.Int("resCode");
        }
        catch (FormatException)
        {
            return PurchaseData.Unreadable;
        }
    }

    void ReadEntry(JsonMap entry)
    {
        if (entry.Text("transactionId") == "" || entry.Text("result") == "")
            return;
        var transaction = entry.Long("transactionId");
        if (entry.Int("result") is HandedOut or HandedOutBefore || !isPurchase)
            Purchases.Add(new() { TransactionId = transaction });
    }

    public string toJSONString() =>
        Json.Write(new JsonMap { [ItemKeys.IS_PURCHASE] = isPurchase, [ItemKeys.SERVER_RESP] = serverResponse });
}
