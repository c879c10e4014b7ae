/*
 * Turns the rows of format 0 into JSON, in place. Migrate collects the rows whose kind is listed
 * in Layouts or Computed, and Convert handles each by itself. Kinds with a layout are decoded from
 * bytes, where Record walks the fields and Value reads each one, calling Record again for nested
 * lists. Kinds in Computed are JSON already and only lose one property. The bytes carry no names
 * or types, so the order and type of the fields in a layout are all that keeps the reading
 * aligned.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrin.Engine;
using Microsoft.Data.Sqlite;

namespace Kestrin.Server;

/// <summary>
/// Format 0 kept an account's summary, heroes, orbs and letters as bytes without names. The layouts here describe those bytes
/// for ever: they don't follow later changes of the records.
/// </summary>
static class FormatZero
{
    /// <summary>Name and type of each field, in order. A type that is itself a layout stands for a list of such records.</summary>
    static readonly Dictionary<string, string> Layouts = new()
    {
        ["Info"] =
            "UserNo:Long UserName:Text Exp:Int UserType:Byte GuildNo:Long StageRankMaxCount:Int UnitSlotMaxCount:Short "
            + "LeaderUnitNo:Long IsExistsMail:Bool Gold:Int Ruby:Int FreeRuby:Int StagePoint:Short HonorPoint:Int "
            + "AchievePoint:Int FriendshipPoint:Int SummonPoint:Int FestivalCoin:Int ComposeGauge:Int DragonCrystal:Int "
            + "StageStamina:Int StageStaminaDateTime:Date PvpStamina:Int PvpStaminaDateTime:Date TowerStamina:Int "
            + "TowerStaminaDateTime:Date _listUnitInfo:_UNIT_INFO _listTeamInfo:_TEAM_INFO _listOrbInfo:_ORB_INFO "
            + "_listCrystalInfo:_ITEM_INFO _listCollectItemInfo:_ITEM_INFO _dicClearedStage:IntMap "
            + "_listAcquiredTitle:Ints _listAchieveInfo:_ACHIEVE_INFO _listExAchieveInfo:_EXACHIEVE_INFO "
            + "_listPackageInfo:_PACKAGE_INFO _listCostumeInfo:_COSTUME_INFO _listStaminaInfo:_STAMINA_INFO",
        ["_UNIT_INFO"] =
            "_nUnitNo:Long _nUnitId:Int _nGrade:Byte _nUltimateGrade:Byte _nLevel:Int _nExp:Int _nSkillLevel1:Int "
            + "_nSkillLevel2:Int _nTitleId:Int _nExploreCardNo:Long _bLock:Bool _dtGuildRaidUseDatetime:Date "
            + "_nUltimateShow:Byte _dominationDefense:Bool _dominationBattle:Bool _dtGuildDominationUseDatetime:Date",
        ["_ORB_INFO"] =
            "OrbNo:Long UnitNo:Long OrbID:Int EnchantGrade:Byte EnchantBonusRate:Int PrefixID:Int Option:FourInts "
            + "OrbType:Byte IsNew:Bool ChangedOptionSlot:Byte",
        ["_MAIL_INFO"] =
            "MailNo:Long RecvUserNo:Long FromUserNo:Long FromUserName:Text Title:Text MailType:Byte RecvType:Byte "
            + "TableType:Byte ItemId:Int ItemOpt:Int ItemQty:Int DelDateTime:Date DBId:Int",
        ["_TEAM_INFO"] = "UnitNo:Long TeamType:Byte TeamSlot:Byte UnitID:Int",
        ["_ITEM_INFO"] = "Id:Int Qty:Int CateId:Byte",
        ["_ACHIEVE_INFO"] = "achieveId:Int qty:Int progressType:Byte beginDateTime:Date",
        ["_EXACHIEVE_INFO"] = "exAchieveId:Int qty:Int progressType:Byte beginDateTime:Date",
        ["_PACKAGE_INFO"] = "GoodsId:Int GoodsGroupId:Int BuyCount:Int BuyDate:Date",
        ["_COSTUME_INFO"] = "CostumeNo:Long CostumeId:Int UserNo:Long UnitNo:Long ShowYn:Byte",
        ["_STAMINA_INFO"] = "StaminaType:Byte Qty:Int UpdateDateTime:Date",
    };

    /// <summary>Values that format 0 wrote although they follow from others, by the kind of row.</summary>
    static readonly Dictionary<string, string> Computed = new()
    {
        ["StageProgress"] = "TotalStars",
        ["VersusRecord"] = "SavedTactics",
    };

    /// <summary>A row that can't be read stays as it is: it closes its own account, not everybody's.</summary>
    public static void Migrate(SqliteConnection file)
    {
        // Run this only on a file in format 0: a layout row that is JSON already would be read as
        // binary again. The list is complete before the first update, so no reader is open on the
        // table while it changes.
        foreach (var (owner, kind, key, data) in RowsToChange(file))
        {
            // The conversion finishes before the update starts, so a row that fails keeps its old
            // bytes and the loop goes on. A database error is not among the caught kinds and ends
            // the migration.
            try
            {
                var json = JsonSerializer.SerializeToUtf8Bytes(Convert(kind, data));
                file.Execute("UPDATE record SET data = $1 WHERE owner = $2 AND kind = $3 AND key = $4", json, owner, kind, key);
            }
            catch (Exception e) when (e is IOException or JsonException or ArgumentException)
            {
                // IOException includes the end of the stream, and ArgumentException covers an
                // impossible date, a negative text length and a key that occurs twice in a map.
                Log.Error($"the row {kind} of {owner} can't be migrated: {e.Message}");
            }
        }
    }

    static List<(long Owner, string Kind, long Key, byte[] Data)> RowsToChange(SqliteConnection file)
    {
        using var command = file.CreateCommand();
        command.CommandText = "SELECT owner, kind, key, data FROM record";
        using var row = command.ExecuteReader();
        var rows = new List<(long, string, long, byte[])>();
        // The pattern with var matches any string and only names it; rows of other kinds are left
        // out and stay untouched.
        while (row.Read())
            if (row.GetString(1) is var kind && (Layouts.ContainsKey(kind) || Computed.ContainsKey(kind)))
                rows.Add((row.GetInt64(0), kind, row.GetInt64(2), row.GetFieldValue<byte[]>(3)));
        return rows;
    }

    static JsonObject Convert(string kind, byte[] data)
    {
        if (Computed.TryGetValue(kind, out var computed))
        {
            // JSON that is null, an array or a plain value is refused. Removing a property that
            // isn't there does nothing, so such a row keeps its content.
            var document = JsonNode.Parse(data) as JsonObject ?? throw new JsonException("it is no object");
            document.Remove(computed);
            return document;
        }
        using var bytes = new BinaryReader(new MemoryStream(data));
        var record = Record(bytes, kind);
        // Bytes left over mean that the layout doesn't fit the row, even if each field could be
        // read, so the result is thrown away.
        return bytes.BaseStream.Position == data.Length ? record : throw new IOException("it is too long");
    }

    static JsonObject Record(BinaryReader bytes, string layout)
    {
        var record = new JsonObject();
        // Each field starts where the one before it ended, so they must be read in the layout's
        // order. An _ITEM_INFO takes 4 + 4 + 1 = 9 bytes.
        foreach (var field in Layouts[layout].Split(' ').Select(field => field.Split(':')))
            record[field[0]] = Value(bytes, field[1]);
        return record;
    }

    /// <summary>
    /// Lists start with their count in two bytes, read before the first element, except FourInts,
    /// which has no count. A type not named here is looked up in Layouts: two _ITEM_INFO records
    /// take 2 + 2 * 9 = 20 bytes.
    /// </summary>
    static JsonNode Value(BinaryReader bytes, string type) =>
        type switch
        {
            "Bool" => bytes.ReadBoolean(),
            "Byte" => bytes.ReadByte(),
            "Short" => bytes.ReadInt16(),
            "Int" => bytes.ReadInt32(),
            "Long" => bytes.ReadInt64(),
            "Date" => DateTime.FromBinary(bytes.ReadInt64()),
            "Text" => Text(bytes),
            "FourInts" => List(4, () => bytes.ReadInt32()),
            "Ints" => List(bytes.ReadUInt16(), () => bytes.ReadInt32()),
            "IntMap" => IntMap(bytes),
            _ => List(bytes.ReadUInt16(), () => Record(bytes, type)),
        };

    /// <summary>The length in characters and, unless that is 0, the length in bytes and the bytes.</summary>
    static string Text(BinaryReader bytes)
    {
        // Only zero or less is told apart here; the character count is not used otherwise. "né" is
        // stored as 2, then 3, then three bytes, while an empty text is the first number alone.
        if (bytes.ReadInt32() <= 0)
            return "";
        var length = bytes.ReadInt32();
        // The check keeps a senseless length from reserving a huge buffer. A length that fits the
        // row but exceeds what is left yields fewer bytes, and the next field then meets the end
        // of the stream; in the layouts a Text is never the last field.
        return length <= bytes.BaseStream.Length
            ? System.Text.Encoding.UTF8.GetString(bytes.ReadBytes(length))
            : throw new EndOfStreamException();
    }

    static JsonArray List(int count, Func<JsonNode> read) => [.. Enumerable.Range(0, count).Select(_ => read())];

    static JsonObject IntMap(BinaryReader bytes)
    {
        var map = new JsonObject();
        // The arguments are evaluated from left to right, so the key is read before its value.
        // JSON keys are strings: a count of 1 followed by 101 and 103 becomes {"101": 103}.
        for (int left = bytes.ReadUInt16(); left > 0; left--)
            map.Add($"{bytes.ReadInt32()}", bytes.ReadInt32());
        return map;
    }
}
