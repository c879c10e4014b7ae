/*
 * Holds one account twice, as the game's own _USER_INFO and as a class for MessagePack, and times
 * writing and reading both. Fill runs once before the measuring and puts the same numbers into
 * both copies. It then keeps the bytes that each writer made, and the two reading benchmarks
 * decode those. The copies must stay alike, or the figures no longer compare the same content.
 */
using BenchmarkDotNet.Attributes;
using Kestrin.Data;
using MessagePack;

namespace Kestrin.Benchmarks;

/// <summary>A large account (300 heroes, 1,000 orbs) written and read, beside the same content in MessagePack.</summary>
[MemoryDiagnoser]
public class AccountBenchmark
{
    /// <summary>
    /// Shared by the calls of WriteWire, so each call has to clear it before it writes.
    /// </summary>
    readonly Wire writer = Wire.Writer();
    readonly _USER_INFO account = new()
    {
        UserNo = 42,
        UserName = "Ada",
        Gold = 1_000_000,
        StageStaminaDateTime = DateTime.UtcNow,
    };
    readonly PackedAccount packed = new()
    {
        UserNo = 42,
        UserName = "Ada",
        Gold = 1_000_000,
        StageStaminaDateTime = DateTime.UtcNow,
    };
    byte[] accountBytes = [];
    byte[] packedBytes = [];

    [GlobalSetup]
    public void Fill()
    {
        // The fixed seed repeats the same draws in each run. The dates come from the clock, so the
        // bytes still differ a little between runs.
        var random = new Random(1);
        for (var i = 0; i < 300; i++)
        {
            var no = random.NextInt64(1 << 40);
            var id = random.Next(20_000);
            var exp = random.Next(1_000_000);
            var date = DateTime.UtcNow;
            account._listUnitInfo.Add(
                new()
                {
                    _nUnitNo = no,
                    _nUnitId = id,
                    _nGrade = 5,
                    _nLevel = 50,
                    _nExp = exp,
                    _nSkillLevel1 = 7,
                    _nSkillLevel2 = 3,
                    _dtGuildRaidUseDatetime = date,
                    _dtGuildDominationUseDatetime = date,
                }
            );
            packed.Heroes.Add(
                new()
                {
                    No = no,
                    Id = id,
                    Grade = 5,
                    Level = 50,
                    Exp = exp,
                    Skill1 = 7,
                    Skill2 = 3,
                    RaidUse = date,
                    WarUse = date,
                }
            );
        }
        for (var i = 0; i < 1000; i++)
        {
            var no = random.NextInt64(1 << 40);
            var id = random.Next(20_000);
            // Both orbs hold this same array, so a change through one copy would show in the
            // other.
            var options = new[] { 101, 202, 303, 404 };
            account._listOrbInfo.Add(
                new()
                {
                    OrbNo = no,
                    OrbID = id,
                    EnchantGrade = 9,
                    PrefixID = 12,
                    Option = options,
                }
            );
            packed.Orbs.Add(
                new()
                {
                    No = no,
                    Id = id,
                    Grade = 9,
                    Prefix = 12,
                    Options = options,
                }
            );
        }
        // Only now are the lists full. The bytes come from the benchmarked writers themselves, so
        // the readers get exactly what those produce.
        accountBytes = WriteWire();
        packedBytes = WriteMessagePack();
        // Reading both back once stops the run early if orbs got lost, since a reader that gives
        // up halfway would look fast.
        if (ReadWire()._listOrbInfo.Count != 1000 || ReadMessagePack().Orbs.Count != 1000)
            throw new InvalidDataException("the account came back incomplete");
    }

    [Benchmark]
    public byte[] WriteWire()
    {
        writer.Clear();
        Protocol.Serialize(writer, account);
        // Copies the bytes out of the shared writer, so that the result outlives the next Clear.
        // The copy is part of the measured time.
        return writer.Written.ToArray();
    }

    [Benchmark]
    public byte[] WriteMessagePack() => MessagePackSerializer.Serialize(packed);

    /// <summary>
    /// A new reader for each call starts at the first byte again.
    /// </summary>
    [Benchmark]
    public _USER_INFO ReadWire() => Protocol.Deserialize<_USER_INFO>(Wire.Reader(accountBytes));

    [Benchmark]
    public PackedAccount ReadMessagePack() => MessagePackSerializer.Deserialize<PackedAccount>(packedBytes);
}

/// <summary>
/// Whole-number keys make MessagePack write an array without field names, in which the key is the
/// position. A key may occur once per class, and changing it changes the layout.
/// </summary>
[MessagePackObject]
public class PackedAccount
{
    [Key(0)]
    public long UserNo;

    [Key(1)]
    public string UserName = "";

    [Key(2)]
    public int Exp;

    [Key(3)]
    public int UserType;

    [Key(4)]
    public long GuildNo;

    [Key(5)]
    public int StageRankMaxCount;

    [Key(6)]
    public short UnitSlotMaxCount;

    [Key(7)]
    public long LeaderUnitNo;

    [Key(8)]
    public bool IsExistsMail;

    [Key(9)]
    public int Gold;

    [Key(10)]
    public int Ruby;

    [Key(11)]
    public int FreeRuby;

    [Key(12)]
    public DateTime StageStaminaDateTime;

    [Key(13)]
    public List<PackedHero> Heroes = [];

    [Key(14)]
    public List<PackedOrb> Orbs = [];
}

/// <summary>
/// Fill sets 9 of the 16 fields. The other 7 are still written, at one byte for each zero or false,
/// which makes 2,100 bytes for 300 heroes.
/// </summary>
[MessagePackObject]
public class PackedHero
{
    [Key(0)]
    public long No;

    [Key(1)]
    public int Id;

    [Key(2)]
    public byte Grade;

    [Key(3)]
    public byte UltimateGrade;

    [Key(4)]
    public int Level;

    [Key(5)]
    public int Exp;

    [Key(6)]
    public int Skill1;

    [Key(7)]
    public int Skill2;

    [Key(8)]
    public int Title;

    [Key(9)]
    public long ExploreCard;

    [Key(10)]
    public bool Lock;

    [Key(11)]
    public DateTime RaidUse;

    [Key(12)]
    public byte UltimateShow;

    [Key(13)]
    public bool WarDefense;

    [Key(14)]
    public bool WarBattle;

    [Key(15)]
    public DateTime WarUse;
}

/// <summary>
/// Five of the ten fields keep their defaults and take one byte each, so 5,000 bytes for 1,000
/// orbs.
/// </summary>
[MessagePackObject]
public class PackedOrb
{
    [Key(0)]
    public long No;

    [Key(1)]
    public long HeroNo;

    [Key(2)]
    public int Id;

    [Key(3)]
    public byte Grade;

    [Key(4)]
    public int Bonus;

    [Key(5)]
    public int Prefix;

    /// <summary>
    /// The values 101, 202, 303 and 404 take 1, 2, 3 and 3 bytes, as MessagePack shortens small
    /// numbers, and the array's header one more.
    /// </summary>
    [Key(6)]
    public int[] Options = [];

    [Key(7)]
    public int Type;

    [Key(8)]
    public bool IsNew;

    [Key(9)]
    public byte ChangedSlot;
}
