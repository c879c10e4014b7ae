/*
 * Plays the face-off before a battle for an island, then enters the battle or returns to the
 * lobby. OnStarted starts StateSequence, which fills both sides, creates their leaders' units one
 * after the other and ends in Run for music, animation and the change of scene.
 * GuildDominionEnterSide draws one side from a user and a guild, either of which may be missing.
 */
using System.Collections;
using Kestrin.Client.Battle;
using Kestrin.Client.Guild;
using Kestrin.Client.Pvp;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.ScreenParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Dominion;

/// <summary>Attacker and defender face each other for a few seconds, then the battle for the island loads.</summary>
public sealed class GuildDominionEnterCtrl : UIBaseCtrl
{
    const double ShownSeconds = 4;

    public GuildDominionEnterSide playerSide,
        matchSide;
    public string actionAnimName = "Victory";

    static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    public override void OnStarted() => RestartTask(nameof(StateSequence));

    IEnumerator StateSequence()
    {
        AddBlackMask();
        var defender = War.GetEnemyUserData(1);
        playerSide.SetUI(Player.netPlayerData, War.playerGuildInfo);
        matchSide.SetUI(defender, War.enemyGuildInfo);
        yield return playerSide.CreateUnit(Player.netPlayerData);
        yield return matchSide.CreateUnit(defender);
        UnloadResources();
        // Run plays animations on the units of both sides, so it has to follow both CreateUnit
        // calls.
        yield return Run();
    }

    IEnumerator Run()
    {
        yield return Wait.EndOfFrame;
        if (ABGMModuleComponent.instance is { guildDominion_BGM_ID: not 0 } music)
            music.OnPlayBGM(music.guildDominion_BGM_ID);
        playerSide.unitTarget.PlayeAnimation(actionAnimName);
        matchSide.unitTarget.PlayeAnimation(actionAnimName);
        yield return Wait.Seconds(ShownSeconds);
        // Each missing link in the chain falls back to 0 and is looked up as such: no map data
        // means tile 0, no tile row means map 0. If no scene is found, the sequence stops before
        // Enter and the notice leads to the lobby.
        if (Tables.GetStageScene(Tables.GetDominionTileTable(War.mapData?.TileId ?? 0)?.map_id ?? 0) == null)
        {
            Log.Error($"The island {War.mapData?.TileId} has no place to fight in");
            Notify(TextKey.Str_Notification, TextKey.WarNoBattlefield, () => Menus.GoTo(SceneName.Lobby));
            yield break;
        }
        UGameplayInfo_GuildDominion.Enter();
        CommonSceneManager.Instance.HideScenes();
    }
}

/// <summary>One of the two: the player, the leader and the guild.</summary>
public sealed class GuildDominionEnterSide : FaceOffSide
{
    public GuildCrest crest;
    public SceneObject rankRoot;
    public Sprite rankIcon,
        rankNumberIcon;
    public Label rankLabel,
        guildScoreLabel;

    static UNetworkUnitData? LeaderOf(UNetworkUserData? user) =>
        user?.FindUnitData(user.CurrGuildDominionTeamData[ETeamSlotType.TeamSlot_Leader]);

    public void SetUI(UNetworkUserData? user, _Guild_Domination_Lobby_Info? guild)
    {
        // Hidden first, because the returns below leave early for a missing user or leader, a bot
        // or a missing guild, and none of these shows a rank.
        rankRoot.SetActive(false);
        rankIcon.Object.SetActive(false);
        rankNumberIcon.Object.SetActive(false);
        ShowLeader(LeaderOf(user));
        if (user == null || LeaderOf(user) == null)
            return;
        nickNameLabel.Text = user.pvpData.isBot ? $"[{Text(TextKey.Neutral)}]" : user.userNick;
        if (user.pvpData.isBot || guild == null)
            return;
        rankRoot.SetActive(true);
        UGameStatices.SetGuildDominionLeagueMark((int)guild.League, rankLabel, rankIcon, rankNumberIcon);
        guildNameLabel.Text = guild.GuildName;
        guildScoreLabel.Text = $"{guild.Score:N0}";
        crest.Show(guild.EmblemId);
    }

    /// <summary>
    /// Passes visual id 0 without a user, since the id is looked up from the user.
    /// </summary>
    public IEnumerator CreateUnit(UNetworkUserData? user) =>
        CreateUnit(LeaderOf(user), user == null ? 0 : UGameStatices.GetUnitVisualTableID(LeaderOf(user), user));
}
