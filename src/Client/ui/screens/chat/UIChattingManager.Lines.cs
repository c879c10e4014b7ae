using System.Numerics;
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Chat;

/// <summary>
/// Lines that have come in. The chat's connections hand them over in the middle of a frame; they are shown in the next. Lists are
/// bounded, and the newest line stands at the bottom: its object has the smallest number for a name.
/// </summary>
public sealed partial class UIChattingManager
{
    const int MaxChatList = 50;

    public ScrollView chatScrollView,
        guildChatScrollView;
    public UIUpVerticalGrid chatGrid,
        guildChatGrid;

    /// <summary>Templates of a line.</summary>
    public SceneObject normalChatPrafab,
        guildChattingSlot;

    readonly List<_CHAT_INFO> chattingStringBuffer = [];
    readonly List<_GUILD_CHAT_INFO> guildChattingBuffer = [];
    readonly Queue<UIChattingTypeText> chatObjectList = [];
    readonly Queue<SceneObject> addedGuildChattingSlotList = [];

    /// <summary>Whose chat is shown.</summary>
    long shownGuildNo;
    long textNum = long.MaxValue;
    int guildChatIndexNo = int.MaxValue;
    bool isCalledGuildHistoryChatting,
        hasNewChannel;

    internal void Res_TextSummit(_CHAT_INFO line) => chattingStringBuffer.Add(line);

    void Res_TextSummitGuild(_GUILD_CHAT_INFO line) => guildChattingBuffer.Add(line);

    void Res_ChannelChange(int channel)
    {
        hasNewChannel = true;
        AddSystemLine(Chat!.GetCurrentConnectedChannel(true));
    }

    /// <summary>The guild's connection is there: what was said before can be asked for.</summary>
    void Res_ChannelChangeGuild(int channel)
    {
        if (shownGuildNo != Player.netPlayerData.guildNo)
            ForgetGuild();
        shownGuildNo = Player.netPlayerData.guildNo;
        RequestGuildChatHistory();
    }

    /// <summary>What was said in the player's last guild is no concern of the new one.</summary>
    void ForgetGuild()
    {
        guildChattingBuffer.Clear();
        while (addedGuildChattingSlotList.TryDequeue(out var line))
            Remove(line);
        isCalledGuildHistoryChatting = false;
    }

    /// <summary>Adds a local line that is not sent to the server.</summary>
    void AddSystemLine(string text) =>
        chattingStringBuffer.Add(new _CHAT_INFO { nGainType = (int)EChattingType.Announcement, szMessage = text });

    void CreateNoGuildMsg() => AddSystemLine(Text(NoGuild));

    public override void OnFrame()
    {
        GiveBackLostLine();
        if (IsPressedElsewhere)
            AskForChannel(false);
        if (chattingStringBuffer.Count > 0)
        {
            var read = ReadLine(chatGrid, chatScrollView);
            // Lines may bring further ones.
            foreach (var line in chattingStringBuffer.ToArray())
            {
                chattingStringBuffer.Remove(line);
                CreateNormalText(line);
                if (
                    (EChattingType)line.nGainType
                    is not (EChattingType.Guild or EChattingType.GuildGetOrb or EChattingType.GuildGetUnit)
                )
                    UIInstantChatting.instance?.SetInstantMessage(line);
            }
            LayOut(chatGrid, chatScrollView, read);
        }
        if (guildChattingBuffer.Count > 0 && Player.netPlayerData.guildNo != 0)
            WriteGuildChatting();
        if (!hasNewChannel)
            return;
        hasNewChannel = false;
        ShowChannel();
        ShowGroups();
    }

    void CreateNormalText(_CHAT_INFO line)
    {
        if ((EChattingType)line.nGainType == EChattingType.None)
            return;
        var shown =
            chatObjectList.Count > MaxChatList
                ? chatObjectList.Dequeue()
                : UGameStatices.AddWidgetChild<UIChattingTypeText>(chatGrid.Object, normalChatPrafab)!;
        shown.Name = $"{textNum--:00000}";
        shown.Object.SetActive(true);
        shown.SetChattingText(line, UIChattingTypeText.EShowType.Chatting);
        chatObjectList.Enqueue(shown);
    }

    void WriteGuildChatting()
    {
        // The day alone decides what is news.
        if (guildChattingBuffer.Exists(line => line.Message.RegDateTime.Date == Player.GetServerTime().Date))
        {
            if (!IsOpen)
                TopBar?.chattingNewMark.SetActive(true);
            if (!IsOpen || currentChatType != EChatType.Guild)
                guildChattingNewMark.SetActive(true);
        }
        var read = ReadLine(guildChatGrid, guildChatScrollView);
        foreach (var line in guildChattingBuffer.OrderBy(line => line.Message.RegDateTime))
        {
            CreateGuildChattingSlot(line.Message);
            GuildDominionInstanceChatting.instance?.SetInstantMessage(line);
        }
        guildChattingBuffer.Clear();
        LayOut(guildChatGrid, guildChatScrollView, read);
    }

    void CreateGuildChattingSlot(_GUILD_BOARD article)
    {
        var slot = UGameStatices.AddWidgetChild(guildChatGrid.Object, guildChattingSlot);
        slot.Name = $"{guildChatIndexNo--:00000}";
        slot.SetActive(true);
        slot.Get<GuildArticleSlotSpec>()?.MakeArticle(article);
        addedGuildChattingSlotList.Enqueue(slot);
        if (addedGuildChattingSlotList.Count >= MaxChatList)
            Remove(addedGuildChattingSlotList.Dequeue());
    }

    static void Remove(SceneObject line)
    {
        line.SetActive(false);
        World.Destroy(line);
    }

    public void RepositionChattingWindow() => LayOut(chatGrid, chatScrollView);

    public void GuildGridReposition() => LayOut(guildChatGrid, guildChatScrollView);

    /// <summary>
    /// Whoever has scrolled up to read stays there when lines come in: this is the newest so far, and its place. Nothing while the end
    /// of the talk is to be seen.
    /// </summary>
    (SceneObject Line, float Place)? ReadLine(UIUpVerticalGrid? grid, ScrollView? view) =>
        IsOpen
        && grid.Alive()?.Object.Children.Where(line => line.ActiveSelf).MinBy(line => line.Transform.LocalPosition.Y)
            is { } newest
        && view.Alive() is { ShowsStart: false }
            ? (newest, newest.Transform.LocalPosition.Y)
            : null;

    void LayOut(UIUpVerticalGrid? grid, ScrollView? view, (SceneObject Line, float Place)? read = null)
    {
        if (!grid.Lives())
            return;
        grid.Reposition();
        Stack(grid);
        if (!IsOpen)
            return;
        if (read is var (line, place))
            view.Alive()?.Follow(new Vector2(0, line.Transform.LocalPosition.Y - place));
        else
            view.Alive()?.ResetPosition();
    }

    /// <summary>Lines differ in height: each stands just above the next newer one.</summary>
    static void Stack(Grid grid)
    {
        const float Gap = 6;
        var floor = 0f;
        foreach (var line in grid.Object.Children.OrderBy(line => line.Transform.LocalPosition.Y).ToArray())
        {
            if (!WidgetBounds.Around(line, line.Transform, out var extent))
                continue;
            line.Transform.LocalPosition = line.Transform.LocalPosition with { Y = MathF.Round(floor - extent.Y) };
            floor += extent.W - extent.Y + Gap;
        }
    }

    /// <summary>What the guild said before; asked for until there was an answer.</summary>
    void RequestGuildChatHistory()
    {
        if (!isCalledGuildHistoryChatting)
            Chat?.REQ_GUILD_HISTORY_CHAT(OnResponseGuildHistory);
    }

    void OnResponseGuildHistory(List<_GUILD_BOARD> articles)
    {
        // What has come in since the login is among them, too.
        ForgetGuild();
        guildChattingBuffer.AddRange(articles.Select(article => new _GUILD_CHAT_INFO { Message = article }));
        isCalledGuildHistoryChatting = true;
    }
}
