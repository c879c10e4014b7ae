/*
 * Turns the war server's messages into changes of the account and of War, and sends the player's
 * own actions back over the link. ReceiveNews registers a handler for each kind of message; the
 * handler first updates the data and, for events worth a line, passes the text through Note into
 * the war's log, and then calls the map's callback if one is set. SetCallBack and ClearCallBack
 * swap those callbacks without touching the registrations. The two MakeMessage methods choose a
 * text and a name, and OnTile builds the line or gives back null when there is nothing to tell.
 */
using Kestrin.Data;
using static Kestrin.Client.UPlayerGuildDominionData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client;

// The war server's notifications. They update the account and the war's log, whether or not the map is shown.
public sealed partial class AGuildDominionModule
{
    /// <summary>
    /// These are null while no map listens, so each call goes through a null check and the message
    /// still takes its effect on the data.
    /// </summary>
    Action<PROTOCOL_GUILD_DOMINATION_LOGIN_RES>? onCallBackLogin;
    Action<PROTOCOL_GUILD_DOMINATION_USER_COUNT>? onCallBackUserCount;
    Action<PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES>? onCallBackMarking;
    Action<PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM, MessageInfo?>? onCallBackUseActiveItem;
    Action<PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES, MessageInfo?>? onCallBackUseMultiMapItem;
    Action<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE, MessageInfo?>? onCallBackUpdate;
    /// <summary>
    /// Unlike the single lines above, this list is never null; it is empty when none of the battles
    /// is worth a line.
    /// </summary>
    Action<PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES, List<MessageInfo>>? onCallBackEndEvent;
    Action<PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES>? onCallBackUnitLimit;
    Action<PROTOCOL_GUILD_DOMINATION_GAME_END_RES>? onCallBackEnd;
    Action? onCallBackConnectCancel;

    /// <summary>Called after a reconnect, so that the map can load what it has missed.</summary>
    public Action? OnCallBackReconnect { get; private set; }

    /// <summary>The map's handlers. Where there is a second value, it is the line for the war's log, if the event is worth one.</summary>
    public void SetCallBack(
        Action<PROTOCOL_GUILD_DOMINATION_LOGIN_RES>? callBackLogin,
        Action<PROTOCOL_GUILD_DOMINATION_USER_COUNT>? callBackUserCount,
        Action<PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES>? callBackMarking,
        Action<PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM, MessageInfo?>? callBackUseActiveItem,
        Action<PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES, MessageInfo?>? callBackUseMultiMapItem,
        Action<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE, MessageInfo?>? callBackUpdate,
        Action<PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES, List<MessageInfo>>? callBackEndEvent,
        Action<PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES>? callBackUnitLimit,
        Action<PROTOCOL_GUILD_DOMINATION_GAME_END_RES>? callBackEnd,
        Action? callBackConnectCancel,
        Action? callBackReconnect
    )
    {
        onCallBackLogin = callBackLogin;
        onCallBackUserCount = callBackUserCount;
        onCallBackMarking = callBackMarking;
        onCallBackUseActiveItem = callBackUseActiveItem;
        onCallBackUseMultiMapItem = callBackUseMultiMapItem;
        onCallBackUpdate = callBackUpdate;
        onCallBackEndEvent = callBackEndEvent;
        onCallBackUnitLimit = callBackUnitLimit;
        onCallBackEnd = callBackEnd;
        onCallBackConnectCancel = callBackConnectCancel;
        OnCallBackReconnect = callBackReconnect;
        // New handlers start without a pending reconnect, so the next login doesn't call
        // OnCallBackReconnect unless the flag is raised again after this.
        IsReconnect = false;
    }

    /// <summary>Removes the map's handlers, except the one for giving up a lost connection.</summary>
    public void ClearCallBack()
    {
        // SetCallBack lowers the flag, so it is saved here and put back afterwards. Otherwise,
        // closing the map during a reconnect would make the module forget that it is in one.
        var isReconnect = IsReconnect;
        // The arguments go by position: nine handlers, then the one for giving up, then the one
        // for the reconnect. A handler added to SetCallBack needs its place here, too.
        SetCallBack(null, null, null, null, null, null, null, null, null, onCallBackConnectCancel, null);
        IsReconnect = isReconnect;
    }

    /// <summary>
    /// The handlers read the callback fields when a message arrives, not when they are registered.
    /// That is why SetCallBack can be called at any time afterwards without registering anew.
    /// </summary>
    void ReceiveNews()
    {
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_LOGIN_RES>(
            (message, _) =>
            {
                link.LoggedIn();
                ShowWaitIndicator(false);
                onCallBackLogin?.Invoke(message);
                // Runs after the login handler, so the map has dealt with the login before it
                // loads what it missed. The flag is read only now: a login handler that calls
                // SetCallBack would lower it and so prevent this call.
                if (IsReconnect)
                    OnCallBackReconnect?.Invoke();
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_USER_COUNT>(
            (message, _) =>
            {
                // The counts are told from the side of the guild that the message names. If the
                // own guild is 7 and the message says GuildNo 9, GuildCount 12 and EnmeyGuildCount
                // 8, then playerCount becomes 8 and enemyCount 12.
                var isOwn = message.GuildNo == guildNo;
                War.playerCount = isOwn ? message.GuildCount : message.EnmeyGuildCount;
                War.enemyCount = isOwn ? message.EnmeyGuildCount : message.GuildCount;
                onCallBackUserCount?.Invoke(message);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES>((message, _) => onCallBackMarking?.Invoke(message));
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE>(
            (message, _) =>
            {
                // The line is logged before the map hears of it, and also when no map listens. It
                // is null for an event that concerns neither side of the own guild, yet the map
                // still gets the message to redraw the tile.
                var line = Note(MakeMessage(message.TargetMap));
                onCallBackUpdate?.Invoke(message, line);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM>(
            (message, _) =>
            {
                // Profit does more than make the text: it changes stamina and limits. The check of
                // the guild therefore comes first, so that an enemy's item neither helps this
                // account nor appears in the log.
                var line = message.GuildNo == guildNo ? Note(Profit(message)) : null;
                onCallBackUseActiveItem?.Invoke(message, line);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES>(
            (message, _) =>
            {
                // One use makes one line, however many tiles it hits, and the first tile stands
                // for them. Without tiles there is no line, but the map's handler is still called.
                // Items of both guilds are logged here.
                var line = message.ListTargetMap is [var first, ..]
                    ? Note(
                        OnTile(
                            first.TileId,
                            eDominationMessageType.ItemUse,
                            message.GuildNo,
                            ItemOnTile,
                            message.UserName,
                            first.X,
                            first.Y,
                            message.UseItem
                        )
                    )
                    : null;
                onCallBackUseMultiMapItem?.Invoke(message, line);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES>(
            (message, _) =>
            {
                // Select is lazy, and Note writes to the log as it runs. ToList makes each battle
                // pass through once, in the order of the message, before the handler is called;
                // OfType drops the nulls of battles that aren't worth a line.
                var lines = message.ListBattleEvent.Select(MakeMessage).Select(Note).OfType<MessageInfo>().ToList();
                onCallBackEndEvent?.Invoke(message, lines);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES>(
            (message, _) =>
            {
                // The message can carry the limits of several users. Only the entries of this
                // player change the account, while the handler below gets the whole message.
                foreach (var user in message.ListUserLimit.Where(user => user.UserNo == NetGlobalData.Suid))
                    user.ListUnitLimit.ForEach(Limit);
                onCallBackUnitLimit?.Invoke(message);
            }
        );
        TcpProcess.Receive<PROTOCOL_GUILD_DOMINATION_GAME_END_RES>(
            (message, _) =>
            {
                // The map may have no handlers just now, as while the player is in the shop.
                War.isGameEnd = true;
                onCallBackEnd?.Invoke(message);
            }
        );
    }

    static void Limit(_UNIT_USE_LIMIT limit)
    {
        // A hero that this account doesn't have is skipped, and the rest of the list goes on.
        if (Player.netPlayerData.FindUnitData(limit._nUnitNo) is not { } hero)
            return;
        hero.guildDominionLimitDay = limit._dtGuildDominationUseDatetime;
        hero.isGuildDominionDefense = limit._dominationDefense;
        hero.isGuildDominionBattle = limit._dominationBattle;
    }

    /// <summary>An item of the own guild refreshes all its members; the member who used it has been updated already.</summary>
    static MessageInfo? Profit(PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM message)
    {
        // An item without a row in the table has no known effect and no name, so nothing changes
        // and nothing is logged.
        if (Tables.GetDominionItemTable((int)message.UseItem) is not { } item)
            return null;
        var player = Player;
        // The user's own client is left out by name, since adding again would count the stamina
        // twice. For the others the sum is capped: with 4 left, a role value of 3 and a maximum of
        // 5, the count becomes 5 and not 7.
        if (item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.RecoverStamina_All) && message.UserName != player.netPlayerData.userNick)
            player.playerWallet.SetStaminaCount(
                EStaminaType.Stamina_GuildDominion,
                Math.Min(
                    player.playerWallet.GetStaminaCount(EStaminaType.Stamina_GuildDominion)
                        + item.GetRoleValue(GUILD_DOMINION_ROLE_TYPE.RecoverStamina_All),
                    Tables.GetGuildTableValue(GUILD_VALUE.DOMINION_STAMINA_MAX_COUNT)
                )
            );
        // This has no check of the name, because clearing the day a second time changes nothing
        // for the member who used the item. Only the day is reset; the two flags that Limit sets
        // stay as they are.
        if (item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.ClearLimit))
            foreach (var hero in player.netPlayerData.unitDatas.Values)
                hero.guildDominionLimitDay = DateTime.MinValue;
        // The item has no single tile, so both coordinates are 0 and the text names only the user
        // and the item.
        return new(
            eDominationMessageType.ItemUse,
            message.GuildNo,
            string.Format(Text(ItemEverywhere), message.UserName, Text(item.ui_string)),
            0,
            0
        );
    }

    // --- the war's log ---

    const int ItemOnTile = TextKey.NUsedN,
        ItemEverywhere = TextKey.NUsedAnItem;

    static string Text(int id) => Tables.GetGameStringTableText(id);

    /// <summary>
    /// Gives back what it was given, null included, so that a call can log a line and hand it to
    /// the map in one expression.
    /// </summary>
    static MessageInfo? Note(MessageInfo? line)
    {
        if (line != null)
            War.AddMessage(line);
        return line;
    }

    /// <summary>What has happened on a tile, if one of the guilds has to do with it.</summary>
    MessageInfo? MakeMessage(GUILD_DOMINATION_MAP tile)
    {
        var isOwnDoing = tile.EventGuildNo == guildNo;
        // The first arm that fits wins, and 0 means that there is no line. With 7 as the own
        // guild, an attack by guild 9 on a tile of guild 7 gives NAttacksOurIsland; an attack by
        // guild 9 on a tile that isn't ours gives 0. Guards, collecting and building are told only
        // of the own guild, but an item's use is told whoever used it.
        var text = tile.MessageType switch
        {
            eDominationMessageType.Attack when isOwnDoing => TextKey.NAttacksNNN,
            eDominationMessageType.Attack when tile.GuildNo == guildNo => TextKey.NAttacksOurIsland,
            eDominationMessageType.Arrangement when isOwnDoing => TextKey.NSetAGuard,
            eDominationMessageType.Collect when isOwnDoing => TextKey.NCollectedNNN,
            eDominationMessageType.Reinforce when isOwnDoing => TextKey.NBuiltNNN,
            eDominationMessageType.ItemUse when Tables.GetDominionItemTable((int)tile.Item) is { } item => item.HasSelectTarget()
                ? ItemOnTile
                : ItemEverywhere,
            _ => 0,
        };
        return OnTile(tile.TileId, tile.MessageType, tile.EventGuildNo, text, tile.EventUserName, tile.X, tile.Y, tile.Item);
    }

    /// <summary>How a battle has ended.</summary>
    MessageInfo? MakeMessage(_Guild_Domination_Battle_End_Event battle)
    {
        var isAttacker = battle.GuildNo == guildNo;
        var isDefender = battle.BeforeGuildNo == guildNo;
        // The same result reads differently for each side. With 7 as the own guild, an Occupation
        // with GuildNo 9 and BeforeGuildNo 7 gives NTookOurIsland with the attacker's name. The
        // defensive results are told to the defender alone and name the defender; a battle between
        // others falls through to 0.
        var (text, name) = battle.MessageType switch
        {
            eDominationMessageType.Occupation when isAttacker => (TextKey.NTookAnIsland, battle.AttackUserName),
            eDominationMessageType.Occupation when isDefender => (TextKey.NTookOurIsland, battle.AttackUserName),
            eDominationMessageType.DefensiveSuccess when isDefender && battle.DefenseUserName != "" => (
                TextKey.NHeldOurIsland,
                battle.DefenseUserName
            ),
            eDominationMessageType.DefensiveFail when isDefender && battle.DefenseUserName != "" => (
                TextKey.NCouldntHoldOurIsland,
                battle.DefenseUserName
            ),
            eDominationMessageType.AttackFail when isAttacker => (TextKey.NCouldntTakeTheIsland, battle.AttackUserName),
            _ => (0, ""),
        };
        return OnTile(battle.TileId, battle.MessageType, battle.GuildNo, text, name, battle.X, battle.Y);
    }

    /// <summary>
    /// The common end of all lines about a tile. Battles leave out the item, so only texts about an
    /// item may rely on it.
    /// </summary>
    static MessageInfo? OnTile(
        int tileId,
        eDominationMessageType type,
        long guild,
        int text,
        string name,
        int x,
        int y,
        eGuildDominationItem used = 0
    )
    {
        var item = Tables.GetDominionItemTable((int)used);
        // The second condition binds as a pair: a missing item matters only for ItemOnTile. The
        // tile must be in its table for every text, even for ItemEverywhere, which doesn't name
        // it.
        if (text == 0 || text == ItemOnTile && item == null || Tables.GetDominionTileTable(tileId) is not { } tile)
            return null;
        var itemName = item == null ? "" : Text(item.ui_string);
        // The order of the arguments is a contract with the texts in the table: name, tile, x, y,
        // item, or name and item for ItemEverywhere. string.Format ignores arguments that a text
        // doesn't use, so one call serves all the texts about tiles.
        var line =
            text == ItemEverywhere
                ? string.Format(Text(text), name, itemName)
                : string.Format(Text(text), name, Text(tile.ui_string), x, y, itemName);
        // The coordinates go in as y, x, the reverse of their order in the text. A tile at x 3 and
        // y 5 reads 3, 5 in the line but is passed here as 5, 3.
        return new(type, guild, line, y, x);
    }

    // --- what the map's screen sends ---

    public void REQ_PROTOCOL_GUILD_DOMINATION_MAP_MARKING(int action, int marking, int number, int y, int x) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_MAP_MARKING
            {
                GuildNo = guildNo,
                MapKey = War.mapKey ?? "",
                Action = (eGuildDominationMarkingAction)action,
                Marking = (eGuildDominationMarking)marking,
                MarkingNumber = (eGuildDominationMarkingNumber)number,
                X = x,
                Y = y,
            }
        );

    static string Me => Player.netPlayerData.userNick;

    /// <summary>
    /// The item is taken from the tile's data, so the caller has to set mapData.Item before the
    /// call.
    /// </summary>
    public void REQ_PROTOCOL_GUILD_DOMINATION_USE_ITEM(GUILD_DOMINATION_MAP mapData) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_USE_ITEM
            {
                UserName = Me,
                GuildNo = guildNo,
                TargetMap = mapData,
                UseItem = mapData.Item,
            }
        );

    /// <summary>
    /// One item applies to all the tiles. The order of the list matters if the server keeps it,
    /// since the log names the first tile of the answer.
    /// </summary>
    public void REQ_PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM(List<GUILD_DOMINATION_MAP> mapDatas, int itemID) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_REQ
            {
                UserName = Me,
                GuildNo = guildNo,
                ListTargetMap = mapDatas,
                UseItem = (eGuildDominationItem)itemID,
            }
        );

    public void REQ_PROTOCOL_GUILD_DOMINATION_BUILD(GUILD_DOMINATION_MAP mapData) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_BUILD
            {
                UserName = Me,
                GuildNo = guildNo,
                TargetMap = mapData,
            }
        );

    public void REQ_PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE(GUILD_DOMINATION_MAP mapData) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_COLLECT_RESOURCE
            {
                UserName = Me,
                GuildNo = guildNo,
                TargetMap = mapData,
            }
        );

    /// <summary>
    /// The method shares its name with the message. After new, C# looks only for types, so the
    /// message is created and not the method called.
    /// </summary>
    public void PROTOCOL_GUILD_DOMINATION_DEFENSE_TEAM_UPDATE(GUILD_DOMINATION_MAP mapData) =>
        link.Send(new PROTOCOL_GUILD_DOMINATION_DEFENSE_TEAM_UPDATE { TargetMap = mapData });

    public void REQ_PROTOCOL_GUILD_DOMINATION_BATTLE_START(GUILD_DOMINATION_MAP mapData) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_BATTLE_START
            {
                UserNo = NetGlobalData.Suid,
                UserName = Me,
                GuildNo = guildNo,
                TargetMap = mapData,
            }
        );

    /// <summary>
    /// Name and guild come from the caller and not from the account, unlike in the other requests
    /// about a tile. The cast of the message type isn't checked, so a number outside the enum would
    /// be sent as it is.
    /// </summary>
    public void REQ_PROTOCOL_GUILD_DOMINATION_BATTLE_END(
        string inUserName,
        long inGuildNo,
        GUILD_DOMINATION_MAP mapData,
        int inMessageType
    ) =>
        link.Send(
            new PROTOCOL_GUILD_DOMINATION_BATTLE_END
            {
                UserName = inUserName,
                GuildNo = inGuildNo,
                TargetMap = mapData,
                MessageType = (eDominationMessageType)inMessageType,
            }
        );

    public void REQ_PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT(List<_Guild_Domination_Battle_End_Event> inEndEventList) =>
        link.Send(new PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_REQ { ListBattleEvent = inEndEventList });

    /// <summary>
    /// Sending changes nothing in the account; the heroes' limits change when
    /// PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES arrives and goes through Limit.
    /// </summary>
    public void REQ_PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT(List<_Guild_Domination_User_Unit_Use_Limit> inUnitLimitList) =>
        link.Send(new PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_REQ { ListUserLimit = inUnitLimitList });

    /// <summary>
    /// War.isGameEnd isn't set here but by the handler of PROTOCOL_GUILD_DOMINATION_GAME_END_RES,
    /// so the war counts as over only when the server says so.
    /// </summary>
    public void REQ_PROTOCOL_GUILD_DOMINATION_GAME_END() => link.Send(new PROTOCOL_GUILD_DOMINATION_GAME_END());
}
