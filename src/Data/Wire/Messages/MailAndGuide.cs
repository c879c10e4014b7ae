/*
 * Messages for crystals, item sales, mail, secret stages, skill levels and the Jarvis lists, in
 * pairs of request and answer. Requests mostly carry ids and numbers, while answers bring back
 * records and lists with the new state. Each Fields names the fields to Wire in a fixed order,
 * which is the layout for reading and writing alike. The Wire call depends on the element type:
 * List for lists of records, Numbers for lists of longs, and Map for the one dictionary.
 */
namespace Kestrin.Data;

public sealed class CombineCrystalReq() : Protocol(Packet.CombineCrystalReq)
{
    public int targetCrystalId;

    public override void Fields(Wire wire) => wire.Int(ref targetCrystalId);
}

/// <summary>
/// Laid out like DismantleCrystalRes: the crystal list, the id, then the gold. A change to one does
/// not reach the other, since they share no code.
/// </summary>
public sealed class CombineCrystalRes() : Protocol(Packet.CombineCrystalRes)
{
    public List<_CRYSTAL_INFO> listCrystal = [];
    public int combineCrystalId,
        balanceGold;

    public override void Fields(Wire wire)
    {
        wire.List(ref listCrystal);
        // The id and the gold are both ints side by side, so exchanging these calls would go
        // unnoticed by the reader and mix up the two values.
        wire.Int(ref combineCrystalId);
        wire.Int(ref balanceGold);
    }
}

public sealed class ItemSellReq() : Protocol(Packet.ItemSellReq)
{
    public byte ItemType;
    public List<long> listItemNo = [];

    public override void Fields(Wire wire)
    {
        wire.Byte(ref ItemType);
        // Numbers takes the list of plain longs; List is used for records such as _UNIT_INFO.
        wire.Numbers(ref listItemNo);
    }
}

public sealed class ItemSellRes() : Protocol(Packet.ItemSellRes)
{
    /// <summary>
    /// Units, orbs and costumes have a list each because their record types differ. All three are
    /// sent on each sale, and a list with nothing to report is left empty.
    /// </summary>
    public List<_UNIT_INFO> listUnitInfo = [];
    public List<_ORB_INFO> listOrbInfo = [];
    public int nIncomeGold,
        nBalanceGold;
    public List<_COSTUME_INFO> listCostumeInfo = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref listUnitInfo);
        wire.List(ref listOrbInfo);
        // The two gold amounts sit between the orb list and the costume list. Moving them next to
        // the other numbers or after the last list would change the layout.
        wire.Int(ref nIncomeGold);
        wire.Int(ref nBalanceGold);
        wire.List(ref listCostumeInfo);
    }
}

/// <summary>
/// Adds no fields: the packet id alone asks for the list.
/// </summary>
public sealed class LoadMailListReq() : Protocol(Packet.LoadMailListReq);

public sealed class LoadMailListRes() : Protocol(Packet.LoadMailListRes)
{
    public List<_MAIL_INFO> mail = [];

    public override void Fields(Wire wire) => wire.List(ref mail);
}

public sealed class ReceiveMailReq() : Protocol(Packet.ReceiveMailReq)
{
    public long mailNo;

    public override void Fields(Wire wire) => wire.Long(ref mailNo);
}

public sealed class ReceiveMailRes() : Protocol(Packet.ReceiveMailRes)
{
    /// <summary>
    /// Starts as a new object rather than null, and is sent whole, whatever part of it the mail
    /// changed.
    /// </summary>
    public _USER_INFO userInfo = new();
    public long receiveMailNo;
    public int nUnitBookGradeAchieveUnitMaxLevelCateId;
    public bool bUnitBookUnitAchieveComplete;
    public List<_ACHIEVE_INFO> listAchieve = [];
    public List<_OBTAIN_ITEM> listObtainItem = [];

    /// <summary>
    /// The mail number and the two unit book fields stand before the lists, so the lists' lengths
    /// don't shift them; only the user record comes earlier.
    /// </summary>
    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.Long(ref receiveMailNo);
        wire.Int(ref nUnitBookGradeAchieveUnitMaxLevelCateId);
        wire.Bool(ref bUnitBookUnitAchieveComplete);
        wire.List(ref listAchieve);
        wire.List(ref listObtainItem);
    }
}

public sealed class ReceiveAlotMailReq() : Protocol(Packet.ReceiveAlotMailReq)
{
    /// <summary>
    /// An enum that goes through Byte, so its values have to fit in what that call carries.
    /// </summary>
    public eMail mailType;

    public override void Fields(Wire wire) => wire.Byte(ref mailType);
}

public sealed class ReceiveAlotMailRes() : Protocol(Packet.ReceiveAlotMailRes)
{
    public _USER_INFO userInfo = new();
    public List<_MAIL_INFO> mail = [];
    /// <summary>
    /// Keyed by int, unlike the plain list of _OBTAIN_ITEM in ReceiveMailRes, so a key can occur
    /// only once.
    /// </summary>
    public Dictionary<int, _OBTAIN_ITEM> obtainItem = [];
    public List<_ACHIEVE_INFO> listAchieve = [];

    public override void Fields(Wire wire)
    {
        wire.Record(ref userInfo);
        wire.List(ref mail);
        // Map deals with the int keys itself and calls this lambda for the values, each handled as
        // a record. The lambda's wire parameter hides the outer one, and static keeps it from
        // capturing anything of the message.
        wire.Map(ref obtainItem, static (wire, ref value) => wire.Record(ref value));
        wire.List(ref listAchieve);
    }
}

public sealed class SecretStageOpenReq() : Protocol(Packet.SecretStageOpenReq)
{
    /// <summary>
    /// A short, while stagePieceId is an int; the two widths have to stay as they are on both ends.
    /// </summary>
    public short openType;
    public int stagePieceId;

    public override void Fields(Wire wire)
    {
        wire.Short(ref openType);
        wire.Int(ref stagePieceId);
    }
}

public sealed class SecretStageOpenRes() : Protocol(Packet.SecretStageOpenRes)
{
    public _USER_BASE_INFO UserBase = new();
    public _SECRET_STAGE_INFO OpenSecretStage = new();
    public List<_COLLECT_ITEM_INFO> CollectItem = [];
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        // The two records come first and the two lists last. The lists hold different record
        // types, so swapping them would make a reader take one kind of record for the other.
        wire.Record(ref UserBase);
        wire.Record(ref OpenSecretStage);
        wire.List(ref CollectItem);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class SkillLevelUpReq() : Protocol(Packet.SkillLevelUpReq)
{
    public long nTargetUnitNo;
    public List<long> nSourceUnitNos = [];
    public byte nSkillNo;

    public override void Fields(Wire wire)
    {
        wire.Long(ref nTargetUnitNo);
        wire.Numbers(ref nSourceUnitNos);
        // The byte follows a list of any length, so it has no fixed offset; a reader reaches it
        // only by reading the source units first.
        wire.Byte(ref nSkillNo);
    }
}

public sealed class SkillLevelUpRes() : Protocol(Packet.SkillLevelUpRes)
{
    public List<_UNIT_INFO> listUnitInfo = [];
    /// <summary>
    /// Repeats the target's number from SkillLevelUpReq, so the receiver can find that unit in
    /// listUnitInfo without keeping the request.
    /// </summary>
    public long nTargetUnitNo;
    public int nGold;
    public List<_ACHIEVE_INFO> listAchieveInfo = [];

    public override void Fields(Wire wire)
    {
        wire.List(ref listUnitInfo);
        wire.Long(ref nTargetUnitNo);
        wire.Int(ref nGold);
        wire.List(ref listAchieveInfo);
    }
}

public sealed class JarvisListReq() : Protocol(Packet.JarvisListReq);

public sealed class JarvisListRes() : Protocol(Packet.JarvisListRes)
{
    public List<_JARVIS> listJarvis = [];

    public override void Fields(Wire wire) => wire.List(ref listJarvis);
}

public sealed class JarvisUserInfoReq() : Protocol(Packet.JarvisUserInfoReq);

public sealed class JarvisUserInfoRes() : Protocol(Packet.JarvisUserInfoRes)
{
    /// <summary>
    /// Public in spite of the underscore: other code fills and reads it directly.
    /// </summary>
    public _JARVIS_USER_INFO _userInfo = new();

    public override void Fields(Wire wire) => wire.Record(ref _userInfo);
}

public sealed class DismantleCrystalReq() : Protocol(Packet.DismantleCrystalReq)
{
    public int targetCrystalId;

    public override void Fields(Wire wire) => wire.Int(ref targetCrystalId);
}

/// <summary>
/// Field for field like CombineCrystalRes apart from the name of the id, so the packet id is what
/// separates them.
/// </summary>
public sealed class DismantleCrystalRes() : Protocol(Packet.DismantleCrystalRes)
{
    public List<_CRYSTAL_INFO> listCrystal = [];
    public int dismantleCrystalId,
        balanceGold;

    public override void Fields(Wire wire)
    {
        wire.List(ref listCrystal);
        wire.Int(ref dismantleCrystalId);
        wire.Int(ref balanceGold);
    }
}
