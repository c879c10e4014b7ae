using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>A shop whose goods change every few hours: what it offers an account, and what that has bought.</summary>
public sealed class TimeShop
{
    public DateTime NextRenewal { get; set; }
    public DateTime LastFreeRenewal { get; set; }
    public int OpenedSlots { get; set; }
    public List<_TIMESHOP_GOODS> Goods { get; set; } = [];
    public Dictionary<int, int> Bought { get; set; } = [];
}

/// <summary>An account's time shop and ruby shop.</summary>
[Stored("TimeShops")]
public sealed class TimeShops
{
    public TimeShop Time { get; set; } = new();
    public TimeShop Ruby { get; set; } = new();
}
