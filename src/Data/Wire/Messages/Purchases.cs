/*
 * Messages for buying with real money and for changing how units and costumes look. The purchase
 * messages move their store data as strings that are not parsed here, and the answer to a verified
 * purchase adds the records it affects. As in the other message classes, the order of the calls in
 * Fields is the layout for reading and writing.
 */
namespace Kestrin.Data;

public sealed class BuyCashInitializeReq() : Protocol(Packet.BuyCashInitializeReq)
{
    public int UserLevel;
    public string storeType = "";
    public string GameCode = "";
    public string itemId = "";

    public override void Fields(Wire wire)
    {
        // The level is the one number, and it goes ahead of the three texts so that their lengths
        // don't move it.
        wire.Int(ref UserLevel);
        wire.CountedText(ref storeType);
        wire.CountedText(ref GameCode);
        wire.CountedText(ref itemId);
    }
}

public sealed class BuyCashInitializeRes() : Protocol(Packet.BuyCashInitializeRes)
{
    public string jsonData = "";

    public override void Fields(Wire wire) => wire.CountedText(ref jsonData);
}

public sealed class BuyCashVerifyReq() : Protocol(Packet.BuyCashVerifyReq)
{
    public string verifyType = "";
    /// <summary>
    /// A list of texts here, while the jsonData of both answers is a single string, so the fields
    /// can't be copied across.
    /// </summary>
    public List<string> jsonData = [];

    public override void Fields(Wire wire)
    {
        wire.CountedText(ref verifyType);
        // RawTexts, not CountedText as for verifyType: the list has its own call on Wire.
        wire.RawTexts(ref jsonData);
    }
}

public sealed class BuyCashVerifyRes() : Protocol(Packet.BuyCashVerifyRes)
{
    public string jsonData = "";
    public List<_PACKAGE_INFO> MyPackageInfo = [];
    public List<_EXACHIEVE_INFO> MyExAchieveInfo = [];
    public List<_GOODS_ITEM> GoodsItem = [];
    public List<_ACHIEVE_INFO> Achieve = [];

    public override void Fields(Wire wire)
    {
        wire.CountedText(ref jsonData);
        // Four lists of different record types follow each other; their order is all that tells a
        // reader which comes next.
        wire.List(ref MyPackageInfo);
        wire.List(ref MyExAchieveInfo);
        wire.List(ref GoodsItem);
        wire.List(ref Achieve);
    }
}

public sealed class CostumeEquipReq() : Protocol(Packet.CostumeEquipReq)
{
    public long UnitNo,
        CostumeNo;

    public override void Fields(Wire wire)
    {
        // Both numbers are longs, so exchanging the calls would pass a costume number off as a
        // unit number without an error.
        wire.Long(ref UnitNo);
        wire.Long(ref CostumeNo);
    }
}

public sealed class CostumeEquipRes() : Protocol(Packet.CostumeEquipRes)
{
    public List<_COSTUME_INFO> Costume = [];

    public override void Fields(Wire wire) => wire.List(ref Costume);
}

public sealed class CostumeShowYnReq() : Protocol(Packet.CostumeShowYnReq)
{
    public long CostumeNo;
    /// <summary>
    /// A byte and not a bool, unlike flags such as ShowRewardYN, so it goes through Byte on both
    /// ends.
    /// </summary>
    public byte ShowYn;

    public override void Fields(Wire wire)
    {
        wire.Long(ref CostumeNo);
        wire.Byte(ref ShowYn);
    }
}

public sealed class CostumeShowYnRes() : Protocol(Packet.CostumeShowYnRes)
{
    /// <summary>
    /// One record, where CostumeEquipRes returns a list, since the request names a single costume.
    /// </summary>
    public _COSTUME_INFO Costume = new();

    public override void Fields(Wire wire) => wire.Record(ref Costume);
}

public sealed class ChangeUnitUltimateShowReq() : Protocol(Packet.ChangeUnitUltimateShowReq)
{
    public long UnitNo;
    public byte UltimateShow;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UnitNo);
        wire.Byte(ref UltimateShow);
    }
}

/// <summary>
/// Same layout as the request, with both values sent back.
/// </summary>
public sealed class ChangeUnitUltimateShowRes() : Protocol(Packet.ChangeUnitUltimateShowRes)
{
    public long UnitNo;
    public byte UltimateShow;

    public override void Fields(Wire wire)
    {
        wire.Long(ref UnitNo);
        wire.Byte(ref UltimateShow);
    }
}
