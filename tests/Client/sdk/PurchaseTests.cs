using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class PurchaseTests : WorldTest
{
    readonly ScriptedSdk sdk = new();
    readonly List<string> told = [];

    public PurchaseTests()
    {
        Bridge.Use(sdk);
    }

    protected override void CleanUp()
    {
        Bridge.Use(new StandAloneSdk());
    }

    [Fact]
    public void Without_a_store_every_purchase_is_refused_at_once()
    {
        Bridge.Use(new StandAloneSdk());
        IAP.createIAP(StoreType.GooglePlay, false, result => told.Add($"{result.Response}"));
        IAP.getRemainTransactions((result, open) => told.Add($"{result.Response} {open.Count}"));
        IAP.purchase(
            new PurchaseData("7", "halvorn", "{\"resCode\":0}"),
            (result, bought) => told.Add($"{result.Response} {bought}")
        );
        Assert.Equal(["4", "4 0", "4 "], told);
    }

    [Fact]
    public void A_purchase_comes_as_a_text_within_the_answer()
    {
        IAP.purchase(
            new PurchaseData("7", "Kakao", "{\"resCode\":\"0\",\"productId\":\"ruby\",\"Etc01\":{\"token\":\"t\",\"amount\":5}}"),
            (result, bought) => told.Add($"{result.IsSuccess} {bought?.ProductId} {bought?.Ipaddr}")
        );
        Assert.Contains("\"platformCode\":\"KK\"", sdk.Calls[0]);
        Assert.Contains("\"accessToken\":\"t\"", sdk.Calls[0]);
        Assert.EndsWith(" AndroidQuillet onPurchase", sdk.Calls[0]);

        var bought = new Purchase
        {
            TransactionId = 5_000_000_000,
            ProductId = "ruby",
            Receipt = "r",
        };
        Assert.Equal(bought, Purchase.Read(Json.ReadMap(bought.ToJsonString())!));
        World
            .Find<AndroidQuillet>()!
            .onPurchase(
                Json.Write(
                    new JsonMap
                    {
                        ["code"] = "0",
                        ["msg"] = "",
                        ["purchase"] = bought.ToJsonString(),
                    }
                )
            );
        World.Find<AndroidQuillet>()!.onPurchase("nonsense");
        Assert.Equal(["True ruby 0.0.0.0", "False  "], told);
    }

    [Theory]
    [InlineData(
        true,
        "{\"resCode\":0,\"results\":[{\"transactionId\":1,\"result\":0},{\"transactionId\":2,\"result\":1},{\"transactionId\":3,\"result\":2}]}",
        0,
        "1 3"
    )]
    [InlineData(
        false,
        "{\"resCode\":0,\"results\":[{\"transactionId\":1,\"result\":0},{\"transactionId\":2,\"result\":1}]}",
        0,
        "1 2"
    )]
    [InlineData(true, "{\"resCode\":5,\"results\":[{\"transactionId\":1,\"result\":0}]}", 5, "")]
    [InlineData(true, "", -1, "")]
    [InlineData(false, "nonsense", -999, "")]
    public void Only_what_the_server_handed_out_is_settled(bool isPurchase, string answer, int result, string settled)
    {
        var request = new ConsumeData(isPurchase, answer);
        Assert.Equal((result, settled), (request.Result, string.Join(' ', request.TransactionIds)));
    }
}
