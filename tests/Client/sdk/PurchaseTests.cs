/*
 * Drives the purchase calls of IAP and the request classes behind them with scripted answers, and
 * checks the JSON that goes out and the results that come back. The constructor puts the scripted
 * SDK behind the static Bridge and CleanUp takes it away again. Where a store has to answer, the
 * test makes the call first and then plays the store by calling onPurchase or onSkuList on the
 * AndroidQuillet object. The callback writes a line into told, which is compared as a whole.
 * PurchaseData, ConsumeData and RemainData are also built straight from their input, with no
 * callback.
 */
using System.Text;
using System.Text.Json;
using Kestrin.Client.HalvornS;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class PurchaseTests : WorldTest
{
    /// <summary>
    /// xUnit makes a new instance for each test, so the noted calls and the told lines start empty.
    /// </summary>
    readonly ScriptedSdk sdk = new();
    readonly List<string> told = [];

    public PurchaseTests()
    {
        Bridge.Use(sdk);
    }

    protected override void CleanUp()
    {
        Bridge.Use(null);
    }

    [Fact]
    public void Without_a_store_every_purchase_is_refused_at_once()
    {
        // With no SDK the callbacks have to run inside the calls, because the comparison follows
        // without a single World.Step.
        Bridge.Use(null);
        IAP.createIAP(StoreType.GooglePlay, false, result => told.Add($"{result.Response}"));
        IAP.getRemainTransactions((result, open) => told.Add($"{result.Response} {open?.Count}"));
        IAP.purchase(
            new PurchaseData("7", "halvorn", "{\"resCode\":0}"),
            (result, bought) => told.Add($"{result.Response} {bought}")
        );
        // The open transactions come as an empty list, hence the 0, while the refused purchase is
        // null and leaves only the blank.
        Assert.Equal(["4", "4 0", "4 "], told);
    }

    [Fact]
    public void A_purchase_comes_as_a_text_within_the_answer()
    {
        IAP.purchase(
            new PurchaseData(
                "7",
                "Kakao",
                "{\"resCode\":\"0\",\"transactionId\":4,\"applicationId\":\"a\",\"productId\":\"ruby\",\"Etc01\":{\"token\":\"t\",\"amount\":5}}"
            ),
            (result, bought) => told.Add($"{result.IsSuccess} {bought?.ProductId} {bought?.Ipaddr}")
        );
        // "Kakao" is shortened to KK, and the token inside Etc01 goes out as accessToken.
        Assert.Contains("\"platformCode\":\"KK\"", sdk.Calls[^1]);
        Assert.Contains("\"accessToken\":\"t\"", sdk.Calls[^1]);
        // The last two arguments name the object and the method that receive the answer, the same
        // ones the test calls below.
        Assert.EndsWith(" AndroidQuillet onPurchase", sdk.Calls[^1]);

        // The number is larger than an int can hold, so it shows that the id stays 64 bits wide
        // through the text and back.
        var bought = new Purchase
        {
            TransactionId = 5_000_000_000,
            ProductId = "ruby",
            Receipt = "r",
        };
        Assert.Equal(bought, Purchase.Read(Json.ReadMap(bought.toJSONString())!));
        // The writer has to be disposed before the bytes are read, since it holds text back until
        // then.
        using var file = new MemoryStream();
        using (var writer = new Utf8JsonWriter(file))
            bought.toJSONWriter(writer);
        Assert.Equal(bought.toJSONString(), Encoding.UTF8.GetString(file.ToArray()));
        World
            .Find<AndroidQuillet>()!
            .onPurchase(
                Json.Write(
                    new JsonMap
                    {
                        ["code"] = "0",
                        ["msg"] = "",
                        ["purchase"] = bought.toJSONString(),
                    }
                )
            );
        // The callback of the one purchase call hears this second answer too: no success, and null
        // in place of the purchase.
        World.Find<AndroidQuillet>()!.onPurchase("nonsense");
        Assert.Equal(["True ruby 0.0.0.0", "False  "], told);
    }

    /// <summary>
    /// A purchase keeps entries with result 0 or 2, so ids 1, 2, 3 with results 0, 1, 2 give "1 3";
    /// otherwise result 1 is kept as well. A resCode other than 0 leaves the list empty. An entry
    /// without a result turns the whole into -999, but what was read before it stays.
    /// </summary>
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
    [InlineData(true, """{"results":[{"transactionId":1,"result":0}]}""", -999, "")]
    [InlineData(true, """{"resCode":"","results":[{"transactionId":1,"result":""},{"transactionId":2,"result":0}]}""", 0, "2")]
    [InlineData(true, """{"resCode":0,"results":[{"transactionId":1,"result":0},{"transactionId":2}]}""", -999, "1")]
    [InlineData(false, "", -999, "")]
    [InlineData(true, "", -1, "")]
    [InlineData(false, "nonsense", -999, "")]
    public void Only_what_the_server_handed_out_is_settled(bool isPurchase, string answer, int result, string settled)
    {
        var request = new ConsumeData(isPurchase, answer);
        Assert.Equal(
            (result, settled),
            (request.Result, string.Join(' ', request.Purchases.Select(purchase => purchase.TransactionId)))
        );
    }

    /// <summary>
    /// Code 0 counts only with a skulist: without one the answer becomes 6 and the list null. A
    /// code that is no number also becomes 6, but with an empty list.
    /// </summary>
    [Theory]
    [InlineData("""{"code":"0","msg":"","skulist":[{}]}""", "0 1")]
    [InlineData("""{"code":3,"msg":""}""", "3 0")]
    [InlineData("""{"code":"busy","msg":"","skulist":[]}""", "6 0")]
    [InlineData("""{"code":0,"msg":""}""", "6 ")]
    public void An_answer_of_the_store_that_cannot_be_read_is_no_success(string answer, string heard)
    {
        IAP.skuList(new SkuData("", "kestrin", ""), (result, goods) => told.Add($"{result.Response} {goods?.Count}"));
        AndroidQuillet.Instance.onSkuList(answer);
        Assert.Equal([heard], told);
    }

    /// <summary>
    /// A failure code such as 5 is passed on without the other fields. Code 0 needs transactionId
    /// and applicationId, and an Etc01 with a token needs its amount too; otherwise the result is
    /// -999.
    /// </summary>
    [Theory]
    [InlineData("""{"resCode":0,"transactionId":4,"applicationId":"a"}""", 0)]
    [InlineData("""{"resCode":5}""", 5)]
    [InlineData("", -1)]
    [InlineData("""{"resCode":"no","transactionId":4,"applicationId":"a"}""", -999)]
    [InlineData("""{"resCode":0,"applicationId":"a"}""", -999)]
    [InlineData("""{"resCode":0,"transactionId":4}""", -999)]
    [InlineData("""{"resCode":0,"transactionId":4,"applicationId":"a","Etc01":{"token":"t"}}""", -999)]
    public void Only_a_whole_answer_of_the_server_becomes_an_order(string answer, int result)
    {
        var order = new PurchaseData("7", "halvorn", answer);
        Assert.Equal((result, result == 0), (order.Result, order.toJSONString() != null));
    }

    [Fact]
    public void Open_purchases_are_those_of_the_first_one_s_store()
    {
        IAP.createIAP("OneStore", false, _ => { });
        // Only the purchase marked with the store given to createIAP remains; the one with no
        // store set and the one from Amazon drop out.
        Purchase[] open = [new(), new() { StoreType = "Amazon" }, new() { StoreType = "OneStore", TransactionId = 3 }];
        Assert.Equal(3, Assert.Single(new RemainData([.. open]).Purchases).TransactionId);
    }

    [Fact]
    public void The_fraud_detection_gets_each_detail_in_its_order()
    {
        // "b" is put in before "a" and has to stay first, so the payload is a list of one-entry
        // objects. With no details the key is left out altogether.
        IAP.antiFraud(new("kestrin") { ItemId = "ruby", Params = { ["b"] = "2", ["a"] = "1" } }, _ => { });
        Assert.Contains("\"modeFlag\":\"FR\",\"payload\":[{\"b\":\"2\"},{\"a\":\"1\"}]}", sdk.Calls[^1]);
        IAP.antiFraud(new("kestrin"), _ => { });
        Assert.DoesNotContain("payload", sdk.Calls[^1]);
    }

    [Fact]
    public void The_web_store_checks_an_order_and_describes_it_once_it_is_paid()
    {
        var store = FacebookQuillet.Instance;
        var heard = new Listener();
        // This order has no productId and is answered at once with code 2; the next one is
        // complete and gets no answer yet.
        store.purchase(new("7", "facebook", """{"resCode":0,"transactionId":4,"applicationId":"a"}"""), heard);
        store.purchase(new("7", "facebook", """{"resCode":0,"transactionId":5,"applicationId":"a","productId":"ruby"}"""), heard);
        Assert.Equal(2, Json.ReadMap(Assert.Single(heard.Answers))!["code"]);

        // The payment brings only its own id and the signed request. The transaction, product and
        // player come from the order accepted just before, so purchase has to be called first.
        var paid = Purchase.Read(Json.ReadMap(store.makePurchaseData(new() { ["payment_id"] = 9, ["signed_request"] = "s" }))!);
        Assert.Equal(
            (5, "ruby", "9", "s", "7"),
            (paid.TransactionId, paid.ProductId, paid.TransactionIdOnMarket, paid.Receipt, paid.PlatformId)
        );
    }

    sealed class Listener : OnCallback
    {
        public List<string> Answers { get; } = [];

        public void onResponse(CallbackType type, string response) => Answers.Add(response);
    }
}
