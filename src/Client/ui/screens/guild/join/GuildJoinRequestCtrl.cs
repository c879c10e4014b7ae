/*
 * Finds guilds to join and keeps the player's requests in step with the recommendations. Opening
 * loads the requests first, then the recommendations if none are listed. Answers to joining and
 * cancelling bring a whole list of requests, from which the left side is rebuilt, and each
 * rebuilding ends by hiding recommendations that have already been asked. An automatic join
 * instead enters the guild and reopens the screen. The information popup sends its join answers
 * through the same method, and the slots choose their buttons by their type.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Guild.GuildParts;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Guild;

/// <summary>The tab to find a guild: the player's open requests at the left, recommended guilds at the right.</summary>
public sealed class GuildJoinRequestCtrl : GuildTabCtrl
{
    public SceneObject preGuildJoinSlot,
        joinEmptyObj,
        noGuildsObj;

    /// <summary>The page's picture; Chinese has one of its own.</summary>
    public SceneObject enBG,
        twBG;
    public Label joiningCountLabel;
    public TextInput guildSearchInput;
    public Grid rightGrid,
        leftGrid;

    readonly List<GuildSlotBase> recommendGuildList = [],
        joinRequestGuildList = [];
    /// <summary>
    /// Tells an empty list that was answered from one not loaded yet, so that noGuildsObj does not
    /// flash up while the tab is still waiting.
    /// </summary>
    bool hasRecommendations;

    static int MostRequests => Tables.GetGuildTableValue(GUILD_VALUE.JOIN_REQUEST_MAX_COUNT);

    /// <summary>
    /// Asks whether there is room for one more, counting the slots at the left: with a limit of 5,
    /// four open requests pass and five do not.
    /// </summary>
    public bool IsValidGuildJoinRequest() => joinRequestGuildList.Count < MostRequests;

    protected override void Open()
    {
        guildMainCtrl.SwapJoinRequestChildRootView(GuildMainCtrl.GUILD_JOIN_TOGGLE_TYPE.GuildSearch);
        guildSearchInput.Value = "";
        hasRecommendations = false;
        enBG.SetActive(!UGameStatices.IsChinese);
        twBG.SetActive(UGameStatices.IsChinese);
        Load();
    }

    void Load() => Server.RequestGuildJoinRequestList(ResponseJoinRequestListSuccess, null);

    void ResponseJoinRequestListSuccess(object answer)
    {
        CreateJoinRequestGuildSlot(((GuildSendJoinRequestListRes)answer).listGuildInfo);
        // Asked for only after the requests are in place, so that the recommendations can be
        // matched against them when they arrive.
        if (recommendGuildList.Count == 0)
            GuildListRefresh();
    }

    public void GuildListRefresh() => Server.RequestdGuildRecommendList(ResponseRecommendGuildListSuccess, null);

    public void GuildSerach()
    {
        if (IsGoodName(guildSearchInput.Value))
            Server.RequestGuildSearch(ResponseRecommendGuildListSuccess, null, guildSearchInput.Value);
    }

    /// <summary>
    /// Serves both refresh and search and tells them apart by the answer's type. A search finds a
    /// single guild, which opens in the popup and leaves the recommended list untouched.
    /// </summary>
    void ResponseRecommendGuildListSuccess(object answer)
    {
        if (answer is GuildRecommendListRes { listGuildInfo: var guilds })
        {
            hasRecommendations = true;
            CreateRecommendGuildList(guilds);
        }
        else if (answer is GuildSearchRes found)
            OnBtnGuildInfomation(found.GuildInfo);
    }

    void CreateJoinRequestGuildSlot(List<_GUILD> guilds)
    {
        MakeSlots(joinRequestGuildList, leftGrid, guilds, GuildSlotBase.SLOT_TYPE.RecommendJoinRequest);
        joiningCountLabel.Text = $"{guilds.Count}/{MostRequests}";
        joinEmptyObj.SetActive(guilds.Count == 0);
    }

    void CreateRecommendGuildList(List<_GUILD> guilds) =>
        MakeSlots(recommendGuildList, rightGrid, guilds, GuildSlotBase.SLOT_TYPE.Recommend);

    /// <summary>
    /// Replaces a whole list. A slot may lack any of the three buttons, hence the null checks, and
    /// each handler keeps the guild of its own slot.
    /// </summary>
    void MakeSlots(List<GuildSlotBase> slots, Grid grid, List<_GUILD> guilds, GuildSlotBase.SLOT_TYPE type)
    {
        GuildMainCtrl.DeleteSlotBaseList(slots, grid);
        foreach (var guild in guilds)
        {
            var slot = slots.AddCell(grid.Object, preGuildJoinSlot);
            slot.MakeSlot(guild, type);
            slot.GetGuildJoinBtn()?.Clicked.Set(() => OnBtnGuildJoin(guild));
            slot.GetGuildInfomationBtn()?.Clicked.Set(() => OnBtnGuildInfomation(guild));
            slot.GetGuildJoinCancelBtn()?.Clicked.Set(() => OnBtnGuildJoinCancel(guild));
        }
        LayOut(grid);
        // Runs for either list, because a new request at the left has to hide its guild at the
        // right.
        SameGuildDelete();
    }

    /// <summary>A guild that has been asked stands only at the left.</summary>
    void SameGuildDelete()
    {
        // Slots are hidden and not removed, so they still count in the list. With 7, 8 and 9
        // recommended and 8 asked, 7 and 9 stay in view.
        foreach (var slot in recommendGuildList)
            if (joinRequestGuildList.Exists(asked => asked.GuildInfo.GuildNo == slot.GuildInfo.GuildNo))
                slot.Object.SetActive(false);
        // Looks at visible slots and not at the count, so the notice also appears when every
        // recommended guild has already been asked.
        noGuildsObj.SetActive(hasRecommendations && !recommendGuildList.Exists(slot => slot.Object.ActiveSelf));
        LayOut(rightGrid);
    }

    void OnBtnGuildInfomation(_GUILD guild) => OpenPopup(GuildPopupCtrl.OPEN_POPUP_TYPE.GuildInfomation, guild);

    void OnBtnGuildJoin(_GUILD guild)
    {
        // The limit concerns open requests only; a guild with AutoReg takes the player in at once,
        // so a full list does not stop it.
        if (guild.AutoReg || IsValidGuildJoinRequest())
            Server.RequestGuildJoin(answer => ResponseGuildJoinSuccess((GuildJoinRes)answer, guild), null, guild.GuildNo);
        else
            Notify(TextKey.Str_Notification, TextKey.Guild_Join_Limit);
    }

    /// <summary>
    /// Also called by the information popup. The answer's bAutoJoin decides, not the AutoReg of the
    /// listed guild: without it the player now has one more request and stays on the tab, with it
    /// the player is in the guild and the screen reopens.
    /// </summary>
    public void ResponseGuildJoinSuccess(GuildJoinRes answer, _GUILD guild)
    {
        KestrinLogAPI.GuildJoin(Logged(guild));
        if (!answer.bAutoJoin)
        {
            CreateJoinRequestGuildSlot(answer.listGuildInfo);
            return;
        }
        GuildMainCtrl.EnterGuild(answer.UserBase.GuildNo);
        Announce(GuildNotice.Joined, Player.netPlayerData.userNick);
        GuildMainCtrl.Reopen();
    }

    /// <summary>
    /// The left list is rebuilt from the requests the server returns, so the count and the notice
    /// of an empty list follow too.
    /// </summary>
    void OnBtnGuildJoinCancel(_GUILD guild) =>
        Server.RequestGuildJoinCancel(
            answer => CreateJoinRequestGuildSlot(((GuildJoinCancelRes)answer).listJoinRequestGuild),
            null,
            guild.GuildNo
        );

    /// <summary>
    /// Empties both lists, so that the next opening finds no recommendations and fetches new ones.
    /// </summary>
    public override void OnDisabled()
    {
        recommendGuildList.DestroyCells();
        joinRequestGuildList.DestroyCells();
    }
}

/// <summary>A guild that is recommended, or has been asked.</summary>
public sealed class GuildJoinSlotSpec : GuildSlotBase
{
    public SceneObject autoJoinObj,
        manualJoinObj;
    public GuildCrest crest;
    public Label levelAndNameLabel,
        masterNameLabel,
        memberCountLabel,
        languageLabel;
    public Button joinBtn,
        infoBtn,
        cancelBtn;

    public override Button GetGuildJoinBtn() => joinBtn;

    public override Button GetGuildInfomationBtn() => infoBtn;

    public override Button GetGuildJoinCancelBtn() => cancelBtn;

    protected override void Fill()
    {
        var isAsked = GetSlotType() == SLOT_TYPE.RecommendJoinRequest;
        crest.Show(GuildInfo.EmblemId);
        // A guild that has been asked shows the manual mark even if its AutoReg is on, since the
        // request is still open. The next line takes the opposite, so just one of the two marks
        // shows.
        autoJoinObj.SetActive(GuildInfo.AutoReg && !isAsked);
        manualJoinObj.SetActive(!autoJoinObj.ActiveSelf);
        levelAndNameLabel.Text = LevelAndName(GuildInfo);
        masterNameLabel.Text = GuildInfo.MasterName;
        memberCountLabel.Text = $"{GuildInfo.CurrentMemberCount}/{GuildInfo.MaxMemberCount}";
        languageLabel.Text = UGameStatices.GetLanguageName((Language)GuildInfo.Language);
        // A recommendation can be joined or looked at, while an open request can only be
        // cancelled.
        joinBtn.Object.SetActive(!isAsked);
        infoBtn.Object.SetActive(!isAsked);
        cancelBtn.Object.SetActive(isAsked);
    }
}
