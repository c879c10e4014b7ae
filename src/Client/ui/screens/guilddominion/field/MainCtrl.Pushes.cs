/*
 * Carries the war channel's pushes into the live map and its panels. Connect registers the
 * callbacks, which sort most pushes into one queue per kind, and CheckUpdateQueue starts a Drain
 * task for each queue that hands over whatever has gathered since the last frame. Marks, map items
 * and tile updates wait until Tiles exists and no requested map is pending; UpdateTiles then takes
 * only records newer than the tile's own. The callbacks for the war's end and for the connection
 * act at once, without a queue. Connect has to come before the map is requested, or changes made
 * in between would be lost.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Dominion.Field.WarField;
using static Kestrin.Client.UPlayerGuildDominionData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion.Field;

// What the channel reports is only queued; once a frame the queues are emptied into the map. Each queue is its own lock.
public sealed partial class MainCtrl
{
    /// <summary>The whole map is on its way. What the channel tells meanwhile may be missing there, and is shown after it.</summary>
    IKeepWaiting? dueMap;

    /// <summary>
    /// Filled both by end-of-battle events and by messages that accompany other pushes. It does not
    /// wait for the map, so a message can be handled before the tile change it came with.
    /// </summary>
    readonly Queue<MessageInfo> messageQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_USER_COUNT> userCountQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES> markingQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM> activeItemQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES> multiMapItemQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_MAP_UPDATE> mapDataQueue = [];
    readonly Queue<PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES> unitLimitQueue = [];

    void Connect()
    {
        // Registered before connecting, so that no push can arrive without a receiver.
        Channel?.SetCallBack(
            CallBackLogin,
            CallBackUserCount,
            CallBackMarking,
            CallBackUseActiveItem,
            CallBackUseMultiMapItem,
            CallBackUpdate,
            CallBackEndEvent,
            CallBackUnitLimit,
            CallBackEnd,
            CallBackConnectCancel,
            CallBackReConnect
        );
        Channel?.ConnectServer();
        // The map that is asked for now holds what has happened so far.
        Empty(markingQueue);
        Empty(multiMapItemQueue);
        Empty(mapDataQueue);
        // The other four queues keep their content, because the requested map does not replace it;
        // the tasks started here deal with it.
        CheckUpdateQueue();
    }

    /// <summary>The map comes from the game server, so the login leaves nothing to do.</summary>
    public void CallBackLogin(PROTOCOL_GUILD_DOMINATION_LOGIN_RES push) { }

    public void CallBackUserCount(PROTOCOL_GUILD_DOMINATION_USER_COUNT push) => File(userCountQueue, push);

    public void CallBackMarking(PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES push) => File(markingQueue, push);

    public void CallBackUseActiveItem(PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM push, MessageInfo? message) =>
        File(activeItemQueue, push, message);

    public void CallBackUseMultiMapItem(PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES push, MessageInfo? message) =>
        File(multiMapItemQueue, push, message);

    public void CallBackUpdate(PROTOCOL_GUILD_DOMINATION_MAP_UPDATE push, MessageInfo? message) =>
        File(mapDataQueue, push, message);

    public void CallBackEndEvent(PROTOCOL_GUILD_DOMINATION_BATTLE_END_EVENT_RES push, List<MessageInfo> messages)
    {
        // One lock around the whole list keeps the messages of a battle together and in order.
        lock (messageQueue)
            messages.ForEach(messageQueue.Enqueue);
    }

    public void CallBackUnitLimit(PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES push) => File(unitLimitQueue, push);

    /// <summary>
    /// Only raises the flag; CheckGameEnd waits for it and then asks the server for the outcome.
    /// </summary>
    public void CallBackEnd(PROTOCOL_GUILD_DOMINATION_GAME_END_RES push) => War.isGameEnd = true;

    /// <summary>On another screen, such as a hero's page, the player stays; the field connects anew when it is shown.</summary>
    public void CallBackConnectCancel()
    {
        // The channel outlives the hidden screen, so this may be called when the screen is gone or
        // not in front.
        if (this.Lives() && IsActiveScene())
            Leave();
        else
            Channel?.Disconnect();
    }

    /// <summary>Whatever was missed meanwhile, the server's map counts.</summary>
    public void CallBackReConnect()
    {
        // The request also sets dueMap, which holds back the tile pushes until the answer is
        // there. If it fails, the player stays with the map as it was.
        if (this.Lives() && IsActiveScene())
            Req_GuildDominationMap(Redraw, leavesOnFailure: false);

        // Refills the existing tiles instead of building the grid anew, and without comparing
        // update times as UpdateTiles does. Records for places without a tile only reach the
        // panels.
        void Redraw(List<GUILD_DOMINATION_MAP> records)
        {
            foreach (var record in records)
            {
                FindTile(record.Y, record.X)?.MakeTile(this, record);
                ShowInPanels(record);
            }
            ShowOpenTiles();
            RefreshTeams();
        }
    }

    void ShowInPanels(GUILD_DOMINATION_MAP record)
    {
        // The tile panel is touched only if it is open on this very place, while the popup is
        // handed every record.
        if (tileInfoCtrl.IsActive() && tileInfoCtrl.MapData.IsAt(record))
            tileInfoCtrl.SetContent(record, true);
        popupCtrl.Follow(record);
    }

    void File<T>(Queue<T> queue, T push, MessageInfo? message = null)
    {
        lock (queue)
            queue.Enqueue(push);
        // The push's lock is released by now, so two queues are never locked together here.
        if (message != null)
            File(messageQueue, message);
    }

    static void Empty<T>(Queue<T> queue)
    {
        lock (queue)
            queue.Clear();
    }

    void CheckUpdateQueue()
    {
        StartTask(Drain(messageQueue, Cor_CheckUpdateMessage));
        StartTask(Drain(userCountQueue, Cor_CheckUpdateUserCount));
        StartTask(Drain(activeItemQueue, Cor_CheckUpdateActiveItem));
        StartTask(Drain(multiMapItemQueue, Cor_CheckUpdateMultiMapItem, needsMap: true));
        StartTask(Drain(mapDataQueue, Cor_CheckUpdateMapData, needsMap: true));
        // After the tiles: a record that was sent before a mark went away would bring it back.
        StartTask(Drain(markingQueue, Cor_CheckMarking, needsMap: true));
        StartTask(Drain(unitLimitQueue, Cor_CheckUnitLimit));
    }

    /// <param name="needsMap">Its pushes change tiles.</param>
    IEnumerator Drain<T>(Queue<T> queue, Action<T[]> handle, bool needsMap = false)
    {
        // Runs until the task is stopped from outside.
        while (true)
        {
            lock (queue)
            {
                // While the map is missing the pushes stay queued: three updates that arrive
                // during the request are later handled as one array of three, in order of arrival.
                if (queue.Count > 0 && (!needsMap || Tiles != null && dueMap is not { KeepWaiting: true }))
                {
                    var pushes = queue.ToArray();
                    queue.Clear();
                    // Still under the lock, so a push filed by another thread waits until the
                    // handler is done.
                    handle(pushes);
                }
            }
            // Outside the lock, which must not be held from one frame to the next.
            yield return null;
        }
    }

    void Cor_CheckUpdateMessage(MessageInfo[] messages)
    {
        foreach (var message in messages.Where(IsImportant))
        {
            if (message.type == eDominationMessageType.Occupation)
                UGameStatices.Play2DSound(USoundDefine.ESoundID.GuildDominion_Message_Alarm);
            messageCtrl.AddImportantMessage(message);
        }
        // Also runs when no message was important, and for a closed panel if its message page is
        // the chosen one.
        if (statusCtrl.IsActive() || statusCtrl.ToggleType == StatusCtrl.TOGGLE_TYPE.Message)
            statusCtrl.UpdateContent();
    }

    /// <summary>
    /// Reinforcements and used items count only for the own guild, a failed defence for any. An
    /// occupation depends on the tile's table; a tile that is not found makes it unimportant.
    /// </summary>
    bool IsImportant(MessageInfo message) =>
        message.type switch
        {
            eDominationMessageType.Reinforce or eDominationMessageType.ItemUse => IsOurs(message.guildNo),
            eDominationMessageType.DefensiveFail => true,
            eDominationMessageType.Occupation => FindTile(message.y, message.x)?.DominionTileTable?.IsImportant() == true,
            _ => false,
        };

    /// <summary>
    /// The pushes serve only as a signal, so several in one frame cause a single update.
    /// </summary>
    void Cor_CheckUpdateUserCount(PROTOCOL_GUILD_DOMINATION_USER_COUNT[] pushes) => topBarCtrl.UpdateUserCount();

    void Cor_CheckMarking(PROTOCOL_GUILD_DOMINATION_MAP_MARKING_RES[] pushes)
    {
        foreach (var push in pushes)
            FindTile(push.Y, push.X)?.UpdateMarking(push);
    }

    /// <summary>The channel has changed stamina and heroes already.</summary>
    void Cor_CheckUpdateActiveItem(PROTOCOL_GUILD_DOMINATION_USE_ACTIVE_ITEM[] pushes)
    {
        foreach (var push in pushes)
        {
            if (!IsOurs(push.GuildNo) || Tables.GetDominionItemTable((int)push.UseItem) is not { } item)
                continue;
            if (item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.RecoverStamina_All))
                topBarCtrl.UpdateWallet();
            // No else: one item may have both roles.
            if (item.HasRoleType(GUILD_DOMINION_ROLE_TYPE.ClearLimit))
                RefreshTeams();
        }
    }

    void Cor_CheckUpdateMultiMapItem(PROTOCOL_GUILD_DOMINATION_USE_MULTI_MAP_ITEM_RES[] pushes) =>
        UpdateTiles(
            pushes.Where(push => Tables.GetDominionItemTable((int)push.UseItem) != null).SelectMany(push => push.ListTargetMap)
        );

    void Cor_CheckUpdateMapData(PROTOCOL_GUILD_DOMINATION_MAP_UPDATE[] pushes) =>
        UpdateTiles(pushes.Select(push => push.TargetMap));

    void Cor_CheckUnitLimit(PROTOCOL_GUILD_DOMINATION_UNIT_LIMIT_RES[] pushes)
    {
        if (pushes.Any(push => push.ListUserLimit.Exists(user => user.UserNo == Account.userNo)))
            RefreshTeams();
    }

    void RefreshTeams()
    {
        if (teamCtrl.IsActive())
            teamCtrl.UpdateContent();
    }

    /// <summary>Nothing changes before the map has arrived.</summary>
    public void UpdateTiles(IEnumerable<GUILD_DOMINATION_MAP> records)
    {
        if (Tiles == null)
            return;
        var concernsTeams = false;
        foreach (var record in records)
        {
            // A record with the same time as the tile's is skipped too, so news that the fetched
            // map already holds changes nothing.
            if (FindTile(record.Y, record.X) is not { } tile || record.UpdateDateTime <= tile.MapData.UpdateDateTime)
                continue;
            // Such a record takes over the teams known so far, which must happen before SetTile
            // receives it.
            if (record.MessageType == eDominationMessageType.AttackRemove)
                record.ListTeam = tile.MapData.ListTeam;
            // Asked before SetTile, since afterwards an own team that has just left the tile would
            // no longer be found.
            concernsTeams |= tile.MapData.HasOwnTeam() || teamCtrl.IsActive() && teamCtrl.MapData.IsAt(record);
            tile.SetTile(record);
            ShowInPanels(record);
        }
        // Goes over the whole map, because a new owner also changes whether the neighbouring tiles
        // can be attacked.
        ShowOpenTiles();
        if (concernsTeams)
            RefreshTeams();
        topBarCtrl.UpdateScore();
        topBarCtrl.UpdateDotList();
        statusCtrl.FollowMap();
        tileInfoCtrl.MakeEnemyGuildEffect();
    }
}
