/*
 * Checks how messages and records are written to bytes and read back through Wire. One Fields
 * method per class serves both directions: the Wire passed in decides whether fields are written
 * or filled. Some tests fix exact bytes, which catches errors made alike in both directions;
 * others go through the types found by Samples with random content, or feed in shortened and
 * malformed bytes. The Fields helper here gives the bare fields of a message, without its id.
 */
using System.Reflection;

namespace Kestrin.Data.Tests;

public class WireTests
{
    static byte[] Fields(Protocol protocol)
    {
        var wire = Wire.Writer();
        protocol.Fields(wire);
        return wire.Written.ToArray();
    }

    static string Hex(byte[] bytes) => Convert.ToHexString(bytes);

    /// <summary>The fields of each message or record as they must stand on the wire.</summary>
    static readonly (Protocol Message, string Bytes)[] Known =
    [
        (new _TUTORIAL_CLEAR(), "00000000 00000000"),
        (new _ORB_INFO(), new string('0', 96)),
        (new _COSTUME_INFO(), new string('0', 56) + "01"),
        (new _HV_CHANNEL_INFO { ChannelType = HalvornChannelType.Guest }, "FFFF 00000000"),
        (new _GUILD_CHAT_INFO(), new string('0', 58)),
        (new _Guild_Domination_Queue(), "0000000000000000 02 E8030000 0000000000000000"),
        (new _BUFF_NATION { BuffNation = 2 }, "02" + new string('0', 60)),
        (new _USER_INFO(), new string('0', 2 * (118 + 24))),
        (
            new ProtocolReq
            {
                UserNo = 5,
                PacketNo = 2,
                Protocol = new EmptyReq(),
            },
            "0500000000000000 02000000 0E01"
        ),
        (
            new ProtocolRes
            {
                UserNo = 5,
                PacketNo = 2,
                Result = ResultCode.Success,
                Protocol = new EmptyRes(),
            },
            "0500000000000000 02000000 0100 0F01"
        ),
        (new ProtocolRes(), new string('0', 28)),
        (new LoadSelectingPacketReq { LoadingPacketList = [Packet.LoadUserInfoReq, Packet.TutorialListReq] }, "0200 0900 0901"),
        (new UnitLockReq { nUnitNo = 5, bLock = true }, "0500000000000000 01"),
        (new UnitCommentReadReq { CommentOrder = 2, UnitMaxLevelCateID = 1001 }, "02 E9030000"),
        (new ApplyStrategyReq { TeamType = eTeamType.PVP_DEFENSE, StrategyId = 3 }, "1E 03"),
        (new ShopGoodsPackageReq { ShopPackageCate = ePackageCate.PACKAGE_TOP_10 }, "23020000"),
        (
            new StageWaveStartReq
            {
                nStageId = 1,
                dicTeamUnitNo = new() { [0] = [11, 12], [1] = [13] },
            },
            "01000000 0200 00 0200 0B00000000000000 0C00000000000000 01 0100 0D00000000000000"
        ),
        (
            new PROTOCOL_GUILD_CHAT_LOGIN_REQ
            {
                UserNo = 1,
                LoginKey = 0xFFFFFFFF,
                Region = "",
            },
            "0100000000000000 FFFFFFFF 0000000000000000 00"
        ),
        (new BuyCashInitializeReq { UserLevel = 7, storeType = "é" }, "07000000 01000000 02C3A9 00000000 00000000"),
        (new DuplicateCheckUserNicknameReq { szNickname = "é" }, "01000000 02000000 C3A9"),
        (
            new GuildCreateRes { Guild = new() { Exp = 9 } },
            Convert.ToHexString([.. Fields(new _GUILD()), .. Fields(new _USER_BASE_INFO())])
        ),
        (
            new TimeShopNextRenewalTimeRes { NextRenewalTime = new() { [3] = new DateTime(7, DateTimeKind.Utc) } },
            "0100 03000000 0700000000000040"
        ),
    ];

    /// <summary>
    /// Numbers stand low byte first. In StageWaveStartReq, 0200 counts two map entries; then come
    /// key 00, 0200 for two values, and 11 and 12 in eight bytes each, followed by key 01 with its
    /// single value 13.
    /// </summary>
    [Fact]
    public void KnownMessagesHaveTheirExactBytes()
    {
        // Collects the names and actual bytes of the wrong messages, so one run shows them
        // together.
        var wrong =
            from known in Known
            let bytes = Hex(Fields(known.Message))
            where bytes != known.Bytes.Replace(" ", "")
            select $"{known.Message.GetType().Name}: {bytes}";
        Assert.Empty(wrong);
    }

    [Fact]
    public void EveryMessageAndRecordReadsBackWhatItWrote()
    {
        var random = new Random(1);
        var types = Samples.Types.ToList();
        // Guards against a search by reflection that finds too little and would let the loop pass
        // without testing much.
        Assert.True(types.Count > 650);
        foreach (var type in types)
        {
            for (var round = 0; round < 5; round++)
            {
                var bytes = Fields(Samples.Random(type, random));
                var copy = (Protocol)Activator.CreateInstance(type)!;
                var reader = Wire.Reader(bytes);
                copy.Fields(reader);
                // Compares by bytes: the copy must write what it was read from. The position is
                // checked as well, since a reader that stops early has missed something.
                Assert.True(reader.Position == bytes.Length && bytes.AsSpan().SequenceEqual(Fields(copy)), type.Name);
            }
        }
    }

    /// <summary>A field that <see cref="Protocol.Fields"/> forgets is 0 or empty for whoever reads the message.</summary>
    [Fact]
    public void EveryFieldTravelsUnlessItSaysThatItDoesNot()
    {
        var random = new Random(3);
        // The two truths must differ: a field is wrong if it is sent though marked, or unsent
        // though not marked. The mark may stand on the field or on its class.
        var wrong = (
            from type in Samples.Types
            from field in Samples.FieldsOf(type)
            let travels = Travels(type, field, random)
            where travels == (field.IsDefined(typeof(NotSentAttribute)) || type.IsDefined(typeof(NotSentAttribute)))
            select $"{type.Name}.{field.Name} {(travels ? "is sent, but marked [NotSent]" : "is missing in Fields")}"
        ).ToList();
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    /// <summary>Whether another value changes the bytes. A few tries, since the next value may be the same by chance.</summary>
    static bool Travels(Type type, FieldInfo field, Random random)
    {
        // A bool gets the same value again half of the time, so one try proves little; twenty
        // misses in a row happen about once in a million.
        for (var attempt = 0; attempt < 20; attempt++)
        {
            var message = Samples.Random(type, random);
            var before = Fields(message);
            field.SetValue(message, Samples.Value(field.FieldType, random));
            if (!before.AsSpan().SequenceEqual(Fields(message)))
                return true;
        }
        return false;
    }

    [Fact]
    public void ShortenedMessagesFailToRead()
    {
        var random = new Random(2);
        foreach (var type in Samples.Types)
        {
            var bytes = Fields(Samples.Random(type, random));
            // A message without fields has no byte to lose.
            if (bytes.Length == 0)
                continue;
            // Takes away just the last byte, so everything before it is still well formed and only
            // the end of the data can cause the failure.
            var reader = Wire.Reader(new ArraySegment<byte>(bytes, 0, bytes.Length - 1));
            var copy = (Protocol)Activator.CreateInstance(type)!;
            Assert.Throws<InvalidDataException>(() => copy.Fields(reader));
        }
    }

    [Fact]
    public void EveryIdButTheHolesGivesItsMessage()
    {
        var read = new List<int>();
        var body = new byte[4096]; // zeros: the shortest form of every field
        for (var id = 0; id <= ushort.MaxValue; id++)
        {
            BitConverter.TryWriteBytes(body, (ushort)id);
            var reader = Wire.Reader(body);
            // This id is known, but its message cannot be read from zeros. It counts as present
            // all the same.
            if (id == (int)Packet.ReTransmissionRes)
            {
                Assert.Throws<InvalidDataException>(() => Protocol.DeserializeProtocol(reader));
                read.Add(id);
            }
            else if (Protocol.DeserializeProtocol(reader) is { } message)
            {
                Assert.Equal(id, (int)message.Packet);
                read.Add(id);
            }
            else
            {
                // An id without a message gives null, with just the two bytes of the id consumed.
                Assert.Equal(2, reader.Position);
            }
        }
        // Counts the known ids in four ranges, such as 1 to 9999 and 10000 to 19998. A message
        // added or removed there changes these numbers.
        Assert.Equal(
            [445, 37, 13, 26],
            new[] { 1, 10000, 20001, 30000 }.Select(first => read.Count(id => id >= first && id < first + 9999))
        );
    }

    /// <summary>Bytes that claim more than they hold, or nest without end.</summary>
    [Theory]
    [InlineData("FFFF", typeof(LoadSelectingPacketRes))]
    [InlineData("FFFFFF7F", typeof(DuplicateCheckUserNicknameReq), "01000000")]
    [InlineData("0000000000", typeof(DuplicateCheckUserNicknameReq), "01000000")]
    [InlineData("FFFFFFFF7F", typeof(PvpResultReq))]
    [InlineData("8080808080", typeof(PvpResultReq))]
    [InlineData("0200 01000000 00000000 01000000 00000000", typeof(StageWaveEndRes), "00 00000000 00000000 0000")]
    public void MalformedBytesAreRefused(string bytes, Type type, string before = "")
    {
        var message = (Protocol)Activator.CreateInstance(type)!;
        // The bytes in before are well formed and lead the reader to the field under test. FFFF
        // then claims 65,535 entries, and FFFFFF7F a text of 2,147,483,647 bytes, with nothing
        // behind them.
        var reader = Wire.Reader(Convert.FromHexString((before + bytes).Replace(" ", "")));
        Assert.Throws<InvalidDataException>(() => message.Fields(reader));
    }

    [Fact]
    public void EndlessNestingIsRefused()
    {
        // Each level takes four bytes: a count of one, then the id of the same kind of message,
        // which holds the next level. Without a limit on depth, 100,000 levels could overflow the
        // stack, which ends the whole process and cannot be caught.
        var bytes = Enumerable.Repeat<byte[]>([1, 0, (byte)Packet.LoadSelectingPacketRes, 0], 100_000).SelectMany(level => level);
        Assert.Throws<InvalidDataException>(() => new LoadSelectingPacketRes().Fields(Wire.Reader(bytes.ToArray())));
    }

    [Fact]
    public void WhatHasNoFormOnTheWireFailsToWrite()
    {
        // Counts take two bytes, so 65,535 entries are the most that can be written; this list has
        // one more.
        Assert.Throws<InvalidOperationException>(() => Fields(new AchieveRewardReq { listTableId = [.. new int[65_536]] }));
        // A request needs its inner message, whereas an answer without one is written as 14 zero
        // bytes, as the known messages show.
        Assert.Throws<ArgumentNullException>(() => Fields(new ProtocolReq()));
        Assert.Throws<ArgumentNullException>(() => Fields(new LoadSelectingPacketReq()));
        Assert.Throws<ArgumentNullException>(() => Fields(new PvpResultReq()));
    }

    [Fact]
    public void RecordsCanBeKeysOfAMap()
    {
        var map = new Dictionary<_TUTORIAL_CLEAR, _ITEM_INFO>
        {
            [new() { nTutorialId = 7 }] = new() { Id = 5, Qty = 9 },
        };
        var writer = Wire.Writer();
        Move(writer);
        // Emptied first, so that whatever the map holds afterwards came from the bytes.
        map = [];
        Move(Wire.Reader(writer.Written.ToArray()));
        var (tutorial, item) = Assert.Single(map);
        Assert.Equal((7, 5, 9), (tutorial.nTutorialId, item.Id, item.Qty));

        // One function for both directions: with a writer it sends the map, with a reader it fills
        // the captured variable by reference.
        void Move(Wire wire) =>
            wire.Map(ref map, static (wire, ref key) => wire.Record(ref key), static (wire, ref value) => wire.Record(ref value));
    }

    [Fact]
    public void DatesKeepTheirMomentAndKind()
    {
        var utc = new DateTime(2026, 5, 4, 3, 2, 1, DateTimeKind.Utc);
        // Covers the three kinds as well as the earliest and the latest date.
        foreach (var date in new[] { utc, utc.ToLocalTime(), DateTime.SpecifyKind(utc, default), default, DateTime.MaxValue })
        {
            var read = Protocol.Deserialize<_STAMINA_INFO>(Wire.Reader(Fields(new _STAMINA_INFO { UpdateDateTime = date })));
            // Kind is compared by itself, because two DateTime values are equal whenever their
            // ticks are.
            Assert.Equal((date, date.Kind), (read.UpdateDateTime, read.UpdateDateTime.Kind));
        }
        var login = Protocol.Deserialize<KestrinTimeSyncRes>(
            Wire.Reader(Fields(new KestrinTimeSyncRes { KestrinDateTime = utc }))
        );
        // This message carries the clock time alone: a UTC date comes back with the same ticks but
        // without its kind.
        Assert.Equal((utc, DateTimeKind.Unspecified), (login.KestrinDateTime, login.KestrinDateTime.Kind));
    }

    [Fact]
    public void SummaryOfAnAccountIsCopiedWhole()
    {
        var account = (_USER_INFO)Samples.Random(typeof(_USER_INFO), new Random(4));
        var copy = Fields(account.ToCopy());
        // The copy's fields must be the first ones of the account, in the same order, so its bytes
        // are the beginning of the account's bytes.
        Assert.Equal(Fields(account)[..copy.Length], copy);
        Assert.Equal(
            (account.FestivalCoin, account.StagePoint),
            (account.GetWealth().FestivalCoint, account.GetWealth().StagePoint)
        );
    }

    [Fact]
    public void ChangesAreCollectedByRecord()
    {
        var changes = new _USER_MOD_INFO();
        var orbs = changes.Mod<_ORB_INFO>()!;
        var orb = new _ORB_INFO();
        // Asking again for the same record type gives the same collection, so changes from several
        // places come together.
        Assert.Same(orbs, changes.Mod<_ORB_INFO>());
        // Without any insertion there is no list but null.
        Assert.Null(orbs.Insert());
        // The same orb counts once, while another orb with equal content counts as well, which
        // makes two updates.
        orbs.Update(orb);
        orbs.Update(orb);
        orbs.Update(new _ORB_INFO());
        // A deletion of the same number is kept once, but results are kept as often as they are
        // reported, singly or as a list: one against two.
        orbs.Delete(7);
        orbs.Delete(7);
        orbs.DeleteResult(7);
        orbs.DeleteResult([7]);
        Assert.Equal(
            (2, 1, 2, 0),
            (orbs.Update()!.Count, orbs.DeleteLong()!.Count, orbs.DeleteResult()!.Count, orbs.InsertCount)
        );
    }
}
