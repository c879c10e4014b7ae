/*
 * Sends log events through KestrinLogAPI and reads them back from GameEventLog.Events, where an
 * entry has a LogId, a DetailId, a PcSeq and an ordered map of values. Some tests call an event
 * directly; others go through AccountReports or UIBaseCtrl, which gather the values from the login
 * or the battle. The sequence text, the log level and the storage are static state: the
 * constructor sets the first back before each test, and CleanUp resets the other two.
 */
using System.Reflection;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public sealed class GameEventTests : WorldTest
{
    static readonly DateTime time = new(2026, 1, 2, 15, 4, 5);
    readonly string folder = Directory.CreateTempSubdirectory("kestrin-events-").FullName;

    /// <summary>As before any login.</summary>
    public GameEventTests() => KestrinLogAPI._pcSeq = "0";

    protected override void CleanUp()
    {
        Log.Printed = LogLevel.Warning;
        // The storage has to leave the folder before the folder is deleted, as one test points it
        // there.
        Storage.Use(new MemoryFiles(), new MemoryFiles());
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// Joins the newest event's values in their order, so that comparing one string checks keys,
    /// order and text at once. A null shows as nothing after the equals sign.
    /// </summary>
    static string Last => string.Join('|', GameEventLog.Events.Last().Values.Select(pair => $"{pair.Key}={pair.Value}"));

    [Fact]
    public void An_event_fills_in_time_channel_and_level()
    {
        ULocalPlayer.Reset();
        ULocalPlayer.Instance.netPlayerData.userLevel = 12;
        // No time is handed over, so the event takes the player's clock, and the level comes from
        // the account. The last check allows five seconds between the two readings of the clock.
        KestrinLogAPI.OrbRemove(7, 701, 1, "orb", 5, 10, 5, 103);
        var values = GameEventLog.Events.Last().Values;
        Assert.Equal(
            ("0", "12", "7", "103"),
            (values["ChannelType"], values["Level"], values["EquipCharacterSN"], values["TopClear"])
        );
        Assert.Equal(ULocalPlayer.Instance.GetNowTime(), DateTime.Parse((string)values["Now"]!), TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void Values_stand_under_their_keys_as_text()
    {
        ULocalPlayer.Reset();
        ULocalPlayer.Instance.netPlayerData.userLevel = 12;
        KestrinLogAPI._pcSeq = "77";
        // A time given first becomes Now instead of the clock's. The guild's number is larger than
        // an int can hold and must still come out in full.
        KestrinLogAPI.GuildBuild(time, "The \"Gulls\" \\o/", 5_000_000_000, -5, 5, 10);
        Assert.Equal(
            "Now=2026-01-02 15:04:05|ChannelType=0|Level=12|GuildName=The \"Gulls\" \\o/|GuildSN=5000000000|UseGold=-5|BefGold=5|MyGold=10",
            Last
        );
        Assert.Equal(
            (103, 3, "77"),
            (GameEventLog.Events.Last().LogId, GameEventLog.Events.Last().DetailId, GameEventLog.Events.Last().PcSeq)
        );

        // Values go to the keys by position, even where they don't suit the name: 0.5 lands under
        // GuildLevel and the float under GuildNameBefore, written with seven digits. This event
        // has no Level key.
        KestrinLogAPI.GuildNameChange(time, null, 0.5f, 12345678f, "");
        Assert.Equal(
            "Now=2026-01-02 15:04:05|ChannelType=0|GuildSN=|GuildLevel=0.5|GuildNameBefore=1.234568E+07|GuildNameAfter=",
            Last
        );
    }

    [Fact]
    public void A_value_of_another_kind_and_one_that_is_missing_are_named()
    {
        // The types matter here: hero is a long and kind an int. The first call has them in the
        // right order; the second swaps them, so CharacterIdx gets the long 7 and reports it.
        const long hero = 7;
        const int kind = 701;
        KestrinLogAPI.CharacterTitle(3, hero, kind);
        ExpectError("event CharacterTitle: CharacterIdx can't be 7");
        KestrinLogAPI.CharacterTitle(3, kind, hero);
        ExpectError("event GuildOut: GuildSN is missing");
        // The map holds the guild's number as GuildNo, which isn't the key looked for, so GuildSN
        // counts as missing.
        KestrinLogAPI.GuildOut(
            new JsonMap
            {
                ["MyGuildGrade"] = 1,
                ["GuildName"] = "Lamps",
                ["GuildNo"] = 5,
                ["GuildLevel"] = 2,
            }
        );
    }

    [Fact]
    public void A_record_has_the_publishers_form_to_the_last_blank()
    {
        var values = new JsonMap { ["Now"] = "2019-03-02 07:05:09", ["Name"] = "The \"Gulls\"" };
        // The text is compared blank by blank: none follows the colon of I_LogDes or the colons
        // inside it, while one follows the colon of each later field. The sequence 0 comes from
        // the constructor.
        Assert.Equal(
            """{"I_LogDes":{"Now":"2019-03-02 07:05:09", "Name":"The \"Gulls\""}, "I_LogId": "1", "I_LogDetailId": "100","""
                + """ "I_PCSeq": "0", "I_ConnectIP": "0"}""",
            KestrinLogAPI.Record(1, 100, values)
        );
    }

    [Fact]
    public void The_first_login_of_a_device_is_told_apart()
    {
        World.Start();
        GameTables.Use();
        UClientGameDataUtil.LoadClientData();
        // With the flag set, the first login sends 1.1 before 1.2 and 110.1. The second sends just
        // the latter two, so the flag works once.
        UClientGameDataUtil.clientData.firstJoin = true;
        NetGlobalData.Suid = 42;
        AccountReports.LoggedIn();
        AccountReports.LoggedIn();
        Assert.Equal(
            "1.1 1.2 110.1 1.2 110.1",
            string.Join(' ', GameEventLog.Events.TakeLast(5).Select(entry => $"{entry.LogId}.{entry.DetailId}"))
        );
        Assert.All(GameEventLog.Events.TakeLast(5), entry => Assert.Equal("42", entry.PcSeq));
        World.Quit();
    }

    [Fact]
    public void Battles_are_told_with_team_costs_and_gains()
    {
        World.Start();
        GameTables.Use();
        ULocalPlayer.Reset();
        var player = ULocalPlayer.Instance;
        var account = ULocalPlayer.Instance.netPlayerData;
        var leader = new UNetworkUnitData(7, UGameTableManager.Instance.GetUnitTableList().First().id, 3, 0, 0);
        account.unitDatas[7] = account.unitDatas[8] = leader;
        account.CurrStageTeamData[0] = 7;
        // This place holds a unit too, yet the start event lists it as 0-0-0, and TeamAttack is
        // the strength of the first unit alone.
        account.CurrStageTeamData[3] = 8;
        player.playerWallet.SetStaminaCount(UGameDefine.EStaminaType.GuildRaid, 4);
        player.playerSceneData.ingameStartGuildRaidGuildName = "Lamps";

        UIBaseCtrl.SendGamePlayStartLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.RAID,
                UseStaminaType = UGameDefine.EStaminaType.GuildRaid,
                StaminaCount = 1,
                StageId = 1,
                StageDifficult = 1,
            }
        );
        var start = GameEventLog.Events.Last().Values;
        Assert.Equal($"{leader.unitTableID}-3-1,0-0-0,0-0-0,0-0-0", start["EnterCharacterInfo"]);
        Assert.Equal(
            ($"{leader.strengthPower},0,0,0", $"{leader.strengthPower}"),
            (start["EnterCharacterAttack"], start["TeamAttack"])
        );
        // The 4 in the wallet counts as what is left after paying, so the amount before is worked
        // out as 4 + 1 = 5. The cost stands under the guild raid's keys and leaves Adventure at 0.
        Assert.Equal(
            ("1", "5", "4", "0"),
            (
                start["UseStamina_Suppression"],
                start["BefStamina_Suppression"],
                start["MyStamina_Suppression"],
                start["UseStamina_Adventure"]
            )
        );
        Assert.Equal(("Lamps", "7", "N"), (start["GuildName"], start["PlayMode"], start["AddFriend"]));

        UIBaseCtrl.SendGamePlayEndLog(
            new()
            {
                PlayMode = UTable_ThemaGroup.EStageType.ADVENTURE,
                UseStaminaType = UGameDefine.EStaminaType.Stamina_Stage,
                StaminaCount = 5,
                StageId = 1,
                FirstClear = "Y",
                RewardList =
                [
                    new()
                    {
                        TableType = eTableType.ITEM,
                        ItemID = 72,
                        ItemQty = 3,
                    },
                ],
                StageDifficult = 2,
                EndType = UGameDefine.END_TYPE.Stage_Clear,
                PlayTime = 60,
                StarCount = 3,
                GetGold = 10,
                OldSuppressionPoint = 1,
                CurrentSuppressionPoint = 4,
            }
        );
        // The end of a battle sends one more event after this one, so the wanted entry is the last
        // but one.
        var end = GameEventLog.Events.SkipLast(1).Last();
        // Item 72 counts as event money besides being listed as a reward. 3 are gained while the
        // wallet shows none, so the amount before comes out as 0 - 3 = -3.
        Assert.Equal(
            (3, 2, "1-72-3", "3", "-3"),
            (end.LogId, end.DetailId, end.Values["RewardList"], end.Values["GetEventMoney"], end.Values["BefEventMoney"])
        );
        Assert.Equal(
            ("3", "1", "4"),
            (end.Values["GetSuppressionPoint"], end.Values["BefSuppressionPoint"], end.Values["MySuppressionPoint"])
        );
        Assert.Equal(90, end.Values.Count(entry => entry.Value is string));
        World.Quit();
    }

    [Fact]
    public void Every_event_has_its_own_number_and_different_keys()
    {
        ExpectError("event ");
        // Reflection finds the events, so a new public static LogEvent field is tested without
        // being named here, but the expected count below has to grow with it.
        var events = typeof(KestrinLogAPI)
            .GetFields(BindingFlags.Public | BindingFlags.Static)
            .Where(field => field.FieldType == typeof(LogEvent))
            .ToArray();
        var numbers = new HashSet<(int, int)>();
        // Each gets more values than it has keys, and says so.
        Log.Printed = LogLevel.Error + 1;
        foreach (var entry in events)
        {
            ((LogEvent)entry.GetValue(null)!)([time, .. Enumerable.Repeat<object?>(1, 200)]);
            var sent = GameEventLog.Events.Last();
            Assert.True(numbers.Add((sent.LogId, sent.DetailId)), entry.Name);
            Assert.StartsWith("2026", (string)sent.Values.GetAt(0).Value!);
        }
        Assert.Equal(107, numbers.Count);
        // The time and 87 values make 88; the event adds two of its own, which gives 90, with
        // TypeBuff as the last key.
        KestrinLogAPI.GameEnd([time, .. Enumerable.Repeat<object?>(1, 87)]);
        Assert.Equal(
            (90, "TypeBuff"),
            (GameEventLog.Events.Last().Values.Count, GameEventLog.Events.Last().Values.GetAt(89).Key)
        );
    }

    [Fact]
    public void Without_a_publisher_no_event_is_written_to_a_file()
    {
        Storage.Use(folder);
        KestrinLogAPI.GoAndStopGameEnd(time, 3, 1, "", "secret-token", "", 0);
        // The event is still kept in memory with its values; it just leaves no log file in the
        // folder.
        Assert.Equal("secret-token", GameEventLog.Events.Last().Values["PlayKey"]);
        Assert.Empty(Directory.GetFiles(folder, "*.log"));
    }
}
