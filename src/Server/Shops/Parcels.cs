using Kestrin.Data;

namespace Kestrin.Server;

/// <summary>Sends what the account's running packages owe it. How far each has come stands in the records of its rewards.</summary>
static class Parcels
{
    const byte Received = (byte)eAchieveType.ACHIEVE_TYPE_CLEAR;

    /// <summary>What every new account gets for nothing.</summary>
    public static IEnumerable<_PACKAGE_INFO> Welcome(DateTime now) =>
        new[] { ePackageCate.PACKAGE_14_DAY, ePackageCate.PACKAGE_7_DAY }.Select(package => new _PACKAGE_INFO
        {
            GoodsId = (int)package,
            GoodsGroupId = (int)package,
            BuyCount = 1,
            BuyDate = now,
        });

    /// <summary>Runs at the first visit of a day. Missed days wait, but end the days in a row.</summary>
    public static void Deliver(Call call)
    {
        // Accounts from before there were parcels get theirs now.
        if (!Holds(call, ePackageCate.PACKAGE_14_DAY) && !Holds(call, ePackageCate.PACKAGE_7_DAY))
            call.Info._listPackageInfo.AddRange(Welcome(call.Now));
        foreach (var package in ParcelRules.Groups.Keys.Where(package => Holds(call, package)))
        {
            var open = ParcelRules.Rewards(call.Tables, package).FindAll(row => Find(call, row)?.progressType != Received);
            var due =
                package == ePackageCate.PACKAGE_LEVEL_UP
                    ? open.Where(row => row.exachieve_qty <= call.Level)
                    : open.Where(row => !ParcelRules.CountsDaysInARow(row)).Take(1);
            foreach (var row in due)
                Send(call, row);
            if (open.Find(ParcelRules.CountsDaysInARow) is { } inARow)
                CountDay(call, inARow);
        }
    }

    /// <summary>Older accounts have a record for every reward, which the level package's window takes for received.</summary>
    public static void ForgetUnowned(Call call)
    {
        foreach (var package in ParcelRules.Groups.Keys.Where(package => !Holds(call, package)))
        foreach (var row in ParcelRules.Rewards(call.Tables, package))
            call.Info._listExAchieveInfo.RemoveAll(state => state.exAchieveId == row.id && state.progressType != Received);
    }

    /// <summary>The days that the furthest of the parcels has paid for.</summary>
    public static int DaysPaid(Call call) =>
        call
            .Info._listExAchieveInfo.Where(state => state.progressType == Received)
            .Select(state => call.Tables.GetExAchieveTable(state.exAchieveId))
            .OfType<UTable_ExAchieve>()
            .Where(row => (Goal)row.exachieve_condition_type == Goal.Package && !ParcelRules.CountsDaysInARow(row))
            .Select(row => row.exachieve_qty)
            .DefaultIfEmpty()
            .Max();

    static bool Holds(Call call, ePackageCate package) => call.Info._listPackageInfo.Exists(held => held.GoodsId == (int)package);

    static void CountDay(Call call, UTable_ExAchieve row)
    {
        var state = Record(call, row);
        state.qty = state.beginDateTime.Date == call.Now.Date.AddDays(-1) ? state.qty + 1 : 1;
        state.beginDateTime = call.Now.Date;
        if (state.qty >= row.exachieve_qty)
            Send(call, row);
    }

    static void Send(Call call, UTable_ExAchieve row)
    {
        var state = Record(call, row);
        state.qty = row.exachieve_qty;
        state.progressType = Received;
        foreach (var reward in row.GetRewardItemList())
            call.Post.Send(call.Account, eMailRecv.SHOP, (eTableType)reward.ItemType, reward.ItemID, reward.RewardCount);
    }

    static _EXACHIEVE_INFO? Find(Call call, UTable_ExAchieve row) =>
        call.Info._listExAchieveInfo.Find(state => state.exAchieveId == row.id);

    static _EXACHIEVE_INFO Record(Call call, UTable_ExAchieve row)
    {
        if (Find(call, row) is not { } state)
            call.Info._listExAchieveInfo.Add(state = new _EXACHIEVE_INFO { exAchieveId = row.id });
        return state;
    }
}
