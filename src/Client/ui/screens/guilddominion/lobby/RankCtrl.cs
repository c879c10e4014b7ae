/*
 * Shows two lists of ranked guilds, both filled from one server answer. SetContent empties the
 * lists and asks the server; the success handler then rebuilds both from the same slot template,
 * and a refusal goes to the main control, which is told to ask again at the next touch. OnDisabled
 * destroys the cells, and SetContent uses it as its reset.
 */
using Kestrin.Client.Guild;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Dominion.Lobby;

/// <summary>The tab with the guilds around the own one and the best of all. It stands on the tab's root.</summary>
public sealed class RankCtrl : UIBaseCtrl
{
    public MainCtrl mainCtrl;
    public SceneObject preRankSlot;
    public Grid myGrid,
        topGrid;

    readonly List<Rank_RankSlot> mySlotList = [],
        topSlotList = [];

    public void SetContent()
    {
        OnDisabled();
        UGameProtocol.instance.Req_GuildDominationLobbyRank(
            Res_GuildDominationLobbyRank_Success,
            _ => mainCtrl.AskAgainAtNextTouch()
        );
    }

    public void Res_GuildDominationLobbyRank_Success(object inRes)
    {
        // An answer of another type is dropped, and both grids stay empty because SetContent has
        // cleared them.
        if (inRes is not GuildDominationLobbyRankRes ranking)
            return;
        mySlotList.Rebuild(myGrid, preRankSlot, ranking.listRangeRank, (slot, guild) => slot.SetSlot(guild));
        topSlotList.Rebuild(topGrid, preRankSlot, ranking.listTopRank, (slot, guild) => slot.SetSlot(guild));
    }

    public override void OnDisabled()
    {
        mySlotList.DestroyCells();
        topSlotList.DestroyCells();
    }
}

public sealed class Rank_RankSlot : Component
{
    public UIRankRow row;
    public GuildCrest crest;

    public void SetSlot(_Guild_Domination_Rank inRankInfo)
    {
        row.rank.Show(inRankInfo.Rank);
        crest.Show(inRankInfo.ListGuildEmblem);
        row.ShowName(inRankInfo.Level, inRankInfo.GuildName);
        row.ShowSecondLine("");
        row.scoreLabel.Text = $"{inRankInfo.Score:N0}";
        // The own guild is recognised by its number, so it is marked in either grid.
        row.myRankMark.SetActive(inRankInfo.GuildNo == Player.netPlayerData.guildNo);
    }
}
