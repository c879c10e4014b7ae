/*
 * Keeps the state of one visit to the territory war and derives from the server's records what a
 * battle and the map screens need. The defenders become ordinary user data under their order
 * number, and the tile lists become passive skills and tile counts for each side. Each of these
 * setters empties its own collections first, so it can be called again with newer records. The
 * battle's tile must be in mapData before the defenders are set, and the player's guild number
 * must be known before tiles are sorted into sides.
 */
using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

/// <summary>The territory war: both guilds, the map, the defenders of a battle, and what owned tiles give to each side.</summary>
public sealed class UPlayerGuildDominionData
{
    const int messageMaxCount = 50;

    /// <summary>Manas as items.</summary>
    public const int LifeMana = 4001,
        WisdomMana = 4002,
        AspireMana = 4003;

    /// <summary>Roles of tiles and items that strengthen heroes in battle.</summary>
    static readonly GUILD_DOMINION_ROLE_TYPE[] buffs =
    [
        GUILD_DOMINION_ROLE_TYPE.Buff_DmgUp,
        GUILD_DOMINION_ROLE_TYPE.Buff_TakenDmgDown,
        GUILD_DOMINION_ROLE_TYPE.Buff_HPUp,
    ];

    /// <summary>A line of the field's log.</summary>
    public sealed record MessageInfo(eDominationMessageType type, long guildNo, string message, int y, int x)
    {
        /// <summary>
        /// Can be changed after creation, and counts in the record's equality like its other
        /// fields.
        /// </summary>
        public float remainTime;
    }

    public _Guild_Domination_Lobby_Info? playerGuildInfo,
        enemyGuildInfo;
    public _Guild_Domination_User? userInfo;
    public int playerCount,
        enemyCount; // members on the field
    public string? mapKey;
    public DateTime endTime;
    public bool isGameEnd;

    // The battle.
    public int selectTeamIndex,
        curEnemyUserDataIndex;
    public string? battleToken;
    public GUILD_DOMINATION_MAP? mapData; // the tile fought over
    /// <summary>
    /// The key is the defender's order number, not a position in the server's list, so gaps are
    /// possible.
    /// </summary>
    public readonly Dictionary<int, UNetworkUserData> enemyUserDataDic = []; // by order
    public readonly List<int> playerPassvieSkillTableIdList = [],
        enemyPassiveSkillTableIdList = [];

    /// <summary>Oldest first.</summary>
    public readonly List<MessageInfo> messageList = [];

    /// <summary>Owned tiles by their first role.</summary>
    public readonly Dictionary<int, int> dominionOurTileCounts = [],
        dominionEnemyTileCounts = [];

    /// <summary>
    /// Gives 0 for other items, and for all three manas while there is no user info.
    /// </summary>
    public int GetMana(int itemID) =>
        itemID switch
        {
            LifeMana => userInfo?.LifeMana ?? 0,
            WisdomMana => userInfo?.WisdomMana ?? 0,
            AspireMana => userInfo?.AspireMana ?? 0,
            _ => 0,
        };

    /// <summary>
    /// Builds one account per defender, replacing those of the previous battle. Levels come from
    /// mapData; without it, or for a defender missing from its guards, the level stays as a new
    /// account has it.
    /// </summary>
    public void SetEnemyUserData(List<_Guild_Domination_Battle_User> defenders)
    {
        enemyUserDataDic.Clear();
        foreach (var defender in defenders)
        {
            var user = new UNetworkUserData { userNo = defender.UserNo, userNick = defender.UserName };
            // Only the tile's list of guards knows their owners' experience.
            if (mapData?.ListTeam.Find(guard => guard.UserNo == defender.UserNo) is { } own)
                user.UserLevelSetting(own.UserExp);
            // A bot's heroes come from its table row. If there is no such row it gets none, but it
            // is still entered below with what the record holds.
            if (!defender.IsBot)
                user.SetUserUnitData(defender.enemyUnit);
            else if (Tables.GetSpecialPVPBotTable(defender.BotId) is { } bot)
            {
                user.SetUserUnitData(bot.GetUnitInfoList(), isBot: true);
                user.pvpData.isBot = true;
                // The bot's team is written into the server's record itself, so that the shared
                // steps below treat bots and players alike. The type must be set first, because
                // the next line asks for the team of that type.
                defender.enemyTeamType = eTeamType.GUILD_DOMINATION_TEAM_1;
                defender.enemyTeam = bot.GetTeamInfoList(defender.enemyTeamType);
                // A bot always takes order 1, whatever the record said.
                defender.OrderNo = 1;
            }
            user.SetUserOrbData(defender.enemyOrb);
            user.SetUserCostumeData(defender.costume);
            user.SetUserTeamSetting(defender.enemyTeam);
            user.CurrGuildDominionTeamType = defender.enemyTeamType;
            user.pvpData.teamID = defender.enemyTeamId;
            // Of two defenders with the same order, the later one replaces the earlier.
            enemyUserDataDic[defender.OrderNo] = user;
        }
    }

    /// <summary>
    /// Null when no defender has the chosen order, as after Clear, which also sets the index to 0.
    /// </summary>
    public UNetworkUserData? GetEnemyUserData() => GetEnemyUserData(curEnemyUserDataIndex);

    public UNetworkUserData? GetEnemyUserData(int order) => enemyUserDataDic.GetValueOrDefault(order);

    /// <summary>The passive skills with which owned tiles, and the item on the tile fought over, help each side.</summary>
    public void SetPassiveSkillTableIDList(IEnumerable<GUILD_DOMINATION_MAP> tiles, GUILD_DOMINATION_MAP battle)
    {
        playerPassvieSkillTableIdList.Clear();
        enemyPassiveSkillTableIdList.Clear();
        foreach (var tile in tiles)
            Add(tile.GuildNo, Tables.GetDominionTileTable(tile.TileId));
        // The item helps one side only: target type 1 the guild that owns the tile, 2 the guild in
        // EventGuildNo. Any other type yields guild 0, which Add ignores.
        if (Tables.GetDominionItemTable((int)battle.Item) is { } item)
            Add(
                item.target_type switch
                {
                    1 => battle.GuildNo,
                    2 => battle.EventGuildNo,
                    _ => 0,
                },
                item
            );

        void Add(long guild, DominionRow? row)
        {
            if (guild == 0 || row == null)
                return;
            var side = IsOurs(guild) ? playerPassvieSkillTableIdList : enemyPassiveSkillTableIdList;
            // A row adds one skill for each buff role it has. Duplicates are kept, so two tiles
            // with the same skill put its id in the list twice.
            side.AddRange(buffs.Where(row.HasRoleType).Select(row.GetPassiveSkillTableID));
        }
    }

    /// <summary>
    /// Every other number counts as the enemy, even 0, so callers must sort out unowned tiles
    /// beforehand.
    /// </summary>
    static bool IsOurs(long guild) => guild == Player.netPlayerData.guildNo;

    public void SetOwnedGuildTileCount(IEnumerable<GUILD_DOMINATION_MAP> tiles)
    {
        dominionOurTileCounts.Clear();
        dominionEnemyTileCounts.Clear();
        foreach (var tile in tiles)
        {
            if (tile.GuildNo == 0 || Tables.GetDominionTileTable(tile.TileId) is not { } row)
                continue;
            var side = IsOurs(tile.GuildNo) ? dominionOurTileCounts : dominionEnemyTileCounts;
            // Only the first role counts here. Three own tiles with first roles 2, 2 and 5 give
            // the counts 2 for role 2 and 1 for role 5.
            side[row.role_01_type] = side.GetValueOrDefault(row.role_01_type) + 1;
        }
    }

    public int GetOurGuildRoleTypeCount(int role) => dominionOurTileCounts.GetValueOrDefault(role);

    public int GetEnemyGuildRoleTypeCount(int role) => dominionEnemyTileCounts.GetValueOrDefault(role);

    public void AddMessage(MessageInfo message)
    {
        messageList.Add(message);
        // The 51st line pushes out the oldest. Removing a single one is enough as long as lines
        // are added only through this method.
        if (messageList.Count > messageMaxCount)
            messageList.RemoveAt(0);
    }

    /// <summary>For a new visit of the war.</summary>
    public void Clear()
    {
        playerGuildInfo = null;
        enemyGuildInfo = null;
        userInfo = null;
        mapKey = null;
        battleToken = null;
        mapData = null;
        playerCount = enemyCount = selectTeamIndex = curEnemyUserDataIndex = 0;
        endTime = default;
        isGameEnd = false;
        // The collections are emptied, not replaced, so whoever holds a reference to one sees it
        // become empty too.
        enemyUserDataDic.Clear();
        playerPassvieSkillTableIdList.Clear();
        enemyPassiveSkillTableIdList.Clear();
        dominionOurTileCounts.Clear();
        dominionEnemyTileCounts.Clear();
        messageList.Clear();
    }
}
