/*
 * Shows the outcome of an attack in the territory war and then leaves for the field after a delay.
 * Both panels hand over to Open first, which switches the panel on, fills in the opponent and the
 * event bonus and schedules the return. The victory panel then adds what the tile is worth, and
 * the defeat panel lists the four heroes of the user's own team.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What follows an attack in the territory war. It goes back to the field by itself.</summary>
public abstract class TerritoryResultPanel : PartyResultPanel
{
    /// <summary>
    /// Used when the delay and the clip together come to zero or less, so that the return is still
    /// scheduled a moment later.
    /// </summary>
    const float ShortestStay = 0.1f;

    public Button button_Go_GuildDominionField;
    public ClipPlayer? result_animation;

    protected static UPlayerGuildDominionData War => Player.playerGuildDominionData;

    protected void Open(GuildDominationBattleEndRes? result)
    {
        Object.SetActive(true);
        // ShowLeaderOf does its work inside the condition. Without an opponent or a leader the
        // names aren't written, as their section stays hidden.
        if (War.GetEnemyUserData() is { } opponent && ShowLeaderOf(opponent, opponent.CurrGuildDominionTeamData) != null)
        {
            // A bot shows the word for neutral in brackets and no guild. A player shows level and
            // name, such as "Lv.30 Ann", and an empty guild label if no guild is known.
            var isBot = opponent.pvpData.isBot;
            label_Enemy_Name.Text = isBot ? $"[{Text(TextKey.Neutral)}]" : LevelAndName(opponent);
            label_Enemy_Guild_Name.Text = isBot ? "" : War.enemyGuildInfo?.GuildName ?? "";
        }
        ShowEventReward(result?.BonusReward);

        button_Go_GuildDominionField.Object.SetActive(false);
        // Adds the clip's length so that the delay counts from its end: a delay of 3 seconds and a
        // clip of 1.5 give 4.5. Without a clip only the delay counts.
        var stay =
            PartyBattle.Seconds(EClientGameDataID.GuildDominion_ResultAutoCloseDelay) + (result_animation?[0]?.Length ?? 0);
        CallLater(nameof(OnGotoGuildDominionField), stay > 0 ? stay : ShortestStay);
    }

    /// <summary>
    /// Does nothing if another kind of battle is running by the time the delay has passed.
    /// </summary>
    public void OnGotoGuildDominionField() => (UGameplayInfo.instance as UGameplayInfo_GuildDominion)?.OnGotoGuildDominionField();
}

public sealed class UIGuild_Dominion_VictoryResult : TerritoryResultPanel
{
    /// <summary>What the tile is worth, and what it does for its guild.</summary>
    public Label label_Stage_Score,
        label_Building_Bonus;

    public void OnActiveVictoryResult(UNetworkUserData user, GuildDominationBattleEndRes? result)
    {
        Open(result);
        // Without a result no tile is looked up, and both labels are emptied.
        var tile = result == null ? null : Tables.GetDominionTileTable(War.mapData?.TileId ?? 0);
        label_Stage_Score.Text = tile == null ? "" : Text(TextKey.GuildDominion_ResultScore, $"{tile.dominion_point:N0}");
        // The tile's note is a format string, whose placeholders take the three role values in
        // this order.
        label_Building_Bonus.Text =
            tile == null ? "" : Text(tile.note_ui_string, tile.role_01_value, tile.role_02_value, tile.role_03_value);
    }
}

public sealed class UIGuild_Dominion_DefeatResult : TerritoryResultPanel
{
    public Item_StageResultUnit leaderUnit,
        secondary1Unit,
        secondary2Unit,
        tagLeaderUnit;

    public void OnActiveDefeatResult(UNetworkUserData user, GuildDominationBattleEndRes? result)
    {
        Open(result);
        Show(leaderUnit, ETeamSlotType.TeamSlot_Leader);
        Show(secondary1Unit, ETeamSlotType.TeamSlot_Secondary_1);
        Show(secondary2Unit, ETeamSlotType.TeamSlot_Secondary_2);
        Show(tagLeaderUnit, ETeamSlotType.TeamSlot_TagForLeader);

        void Show(Item_StageResultUnit line, ETeamSlotType slot)
        {
            // A slot without a hero still gets its row activated, with null for the unit. The MVP
            // slot passed below is none of the four slots shown.
            var hero = user.FindUnitData(user.CurrGuildDominionTeamData[slot]);
            var before = hero == null ? null : new Fail_ResultCtrl.FBeforeUnit(hero.unitNo, hero.unitLevel, hero.unitExp);
            line.OnActive(slot, before, inMVPType: ETeamSlotType.TeamSlot_Max);
        }
    }
}
