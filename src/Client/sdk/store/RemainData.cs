namespace Kestrin.Client.HalvornS;

/// <summary>The open purchases of one store: the store of the first among those given.</summary>
public sealed class RemainData
{
    public RemainData(List<Purchase>? purchases)
    {
        if (purchases is not [var first, ..])
            return;
        StoreType = first.StoreType != "" ? first.StoreType : IAP.getStoreType();
        ApplicationId = first.ApplicationId != "" ? first.ApplicationId : IAP.getApplicationId();
        Purchases = purchases.FindAll(purchase => purchase.StoreType == StoreType);
    }

    public string StoreType { get; } = "";
    public string ApplicationId { get; } = "";
    public List<Purchase> Purchases { get; } = [];
}
