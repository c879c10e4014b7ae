/*
 * Takes an account from no guild to the field of the territory war, and can load that field with
 * invented changes. Enter founds and joins if needed, then WaitForOpponent asks the lobby until an
 * enemy guild is named, and Show stores the entry data and changes the scene. EnterBusy first adds
 * a BusyWar, which keeps running across that change and feeds the field.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;

namespace Kestrin.Client.Proving;

/// <summary>Founds a guild, signs it up and enters its war, without the guild's screens.</summary>
public sealed class WarFieldBench : Component
{
    public void Enter()
    {
        // As in the lobby. The results name the event's money.
        Server.RequestBoostList(null, null);
        // An account with a guild skips founding and joining and goes straight to the wait.
        if (Account.guildNo != 0)
        {
            StartTask(WaitForOpponent());
            return;
        }
        Server.Req_GuildCreate(
            answer =>
            {
                Account.guildNo = ((GuildCreateRes)answer).Guild.GuildNo;
                Server.Req_GuildDominationJoin(_ => StartTask(WaitForOpponent()), null);
            },
            null,
            isAutoJoin: true,
            inLanguage: 0,
            [11, 1],
            "",
            "Provers"
        );
    }

    /// <summary>The same, and far more happens on the map than in any real war.</summary>
    public void EnterBusy()
    {
        // The object must outlive the scene change at the end of Enter, or its coroutine would be
        // gone before the field is there.
        World.KeepOverLoads(new SceneObject("Busy war").Add<BusyWar>().Object);
        Enter();
    }

    static IEnumerator WaitForOpponent()
    {
        GuildDominationLobbyRes? lobby = null;
        // The pattern fails both for a missing answer and for an enemy guild number of 0, so the
        // loop goes on until an opponent is there. After it, lobby cannot be null.
        while (lobby is not { EnemyGuildInfo.GuildNo: not 0 })
        {
            yield return Server.Req_GuildDominationLobby(answer => lobby = (GuildDominationLobbyRes)answer, null);
            yield return Wait.Seconds(0.2);
        }
        // Clearing comes first, since it would otherwise wipe the guilds and the entry data stored
        // after it.
        War.Clear();
        War.playerGuildInfo = lobby.GuildInfo;
        War.enemyGuildInfo = lobby.EnemyGuildInfo;
        Server.Req_GuildDominationEnter(answer => Show((GuildDominationEnterRes)answer), null);
    }

    static void Show(GuildDominationEnterRes entry)
    {
        // These values and the channel's server are set before the scene change, so the field
        // finds them when it starts.
        War.mapKey = entry.mapKey;
        War.userInfo = entry.dominationUser;
        War.endTime = entry.endTime;
        Channel?.SetServerInfo(entry.dominationServer);
        AChattingModule.instance?.GetGuildChatServerInfoAfterGuild(null);
        Menus.GoTo(SceneName.GuildDominionField);
    }
}

/// <summary>Hands the field ten made-up changes a second, as its channel would, to measure how it draws under load.</summary>
sealed class BusyWar : Component
{
    public override void OnStarted() => StartTask(Push());

    static IEnumerator Push()
    {
        // A function and not a stored array, so that guild numbers that arrive later are picked
        // up. The index drawn below must stay within 0 to 2.
        long[] Holders() => [0, Account.guildNo, War.enemyGuildInfo?.GuildNo ?? 0];
        while (true)
        {
            yield return Wait.Seconds(0.1);
            // Skips this turn while the field is not loaded, no tile is found or the tile is a
            // base. The wait stands before the check, so skipping never turns into a loop without
            // pause.
            if (World.Find<Dominion.Field.MainCtrl>() is not { } field || field.GetRandomTile() is not { } tile || tile.IsBase())
                continue;
            // The change keeps the tile's place and id but draws a new holder and state. Its time
            // is one second past the tile's last update, so it counts as newer than what the field
            // holds.
            var changed = new GUILD_DOMINATION_MAP
            {
                X = tile.MapData.X,
                Y = tile.MapData.Y,
                TileId = tile.MapData.TileId,
                GuildNo = Holders()[Rng.Int(0, 3)],
                LocationState = (eGuildDominationLocationState)Rng.Int(0, 3),
                EndItemTime = War.endTime,
                UpdateDateTime = tile.MapData.UpdateDateTime.AddSeconds(1),
                MessageType = eDominationMessageType.Attack,
                EventUserName = Account.userNick,
                EventGuildNo = Account.guildNo,
            };
            field.CallBackUpdate(
                new() { TargetMap = changed },
                new(eDominationMessageType.DefensiveFail, changed.GuildNo, $"{changed.X}, {changed.Y}", changed.Y, changed.X)
            );
        }
    }
}
