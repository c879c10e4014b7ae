namespace Kestrin.Client;

/// <summary>The one place of whoever sells for money. This game sells nothing so, and <see cref="HalvornS.IAP"/> asks the store.</summary>
public sealed class HVBillingController : Singleton<HVBillingController>;
