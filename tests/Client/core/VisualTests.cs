/*
 * Checks the UGameStatices helpers that work out visuals, experience, lobby skins and stamina
 * costs from table rows and the player's data. One static table manager is shared; before each
 * test the constructor loads the tables into it and makes it the current instance. The tests take
 * their rows from those tables instead of naming fixed ids, and set up the units, costumes,
 * friends or events that a helper reads.
 */
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Tests;

public class VisualTests : WorldTest
{
    static readonly UGameTableManager tables = new(new TableFolder(Checkout.Path("content/tables")));

    public VisualTests()
    {
        Assert.True(tables.LoadFullCSV());
        UGameTableManager.Instance = tables;
    }

    [Fact]
    public void A_hero_looks_like_the_costume_that_is_worn_openly()
    {
        // The basic visual has to differ from the row's own id, or the two ids compared at the end
        // would be equal and prove nothing.
        var woken = tables.GetUnitTableList().First(row => row.IsUltimateUp() && row.basic_visual_id != row.id);
        var costume = tables.GetCostumeInfoTableList()[0];
        var unit = new UNetworkUnitData
        {
            unitTableID = woken.id,
            EquipCostumeNo = 5,
            isShowNonUltimate = true,
        };
        var owner = new UNetworkUserData();
        owner.costumeDatas[5] = new UNetworkCostumeData(5, costume.id, 1, isShow: true);
        Assert.Equal(costume.unit_visual_id, UGameStatices.GetUnitVisualTableID(unit, owner));
        // With the costume hidden the unit falls back to its own id. Of the two methods, just the
        // one with the option heeds isShowNonUltimate and gives the basic visual.
        owner.costumeDatas[5].isShow = false;
        Assert.Equal(
            (woken.id, woken.basic_visual_id),
            (
                UGameStatices.GetUnitVisualTableID(unit, owner),
                UGameStatices.GetUnitVisualTableIDWithNonUltimateOption(unit, owner)
            )
        );
    }

    [Theory]
    [InlineData(70, 0, 10)] // 10.5, to the even neighbour
    [InlineData(70, 1, 7)]
    public void A_material_counts_half_as_much_again_within_a_style(int gathered, int styleAway, int expected)
    {
        var row = tables.GetUnitTableList()[0];
        // Without bonuses: grades that the table doesn't have.
        var unit = new UNetworkUnitData
        {
            unitTableID = row.id,
            unitExp = gathered,
            rareGrade = 0,
            unitGrade = 0,
        };
        // Adding 1 to the row's battle type asks for another style, for which 70 gathered is worth
        // a plain 7; the unit's own style multiplies that 7 by 1.5.
        Assert.Equal(expected, UGameStatices.CalculateExpByUnitData(unit, row.battle_type + styleAway));
    }

    [Fact]
    public void A_new_skin_of_the_lobby_chooses_itself_once()
    {
        UClientGameDataUtil.ResetClientData();
        var skins = tables.GetGameSkinTableList();
        // After the reset the last row of the table wins. The choice of 1 made next is then kept,
        // so the newest skin doesn't push itself forward again.
        Assert.Equal(skins[^1].lobby_skin_name, UGameStatices.GetLobbySkinSenceName());
        UClientGameDataUtil.clientData.lobbySkinID = 1;
        Assert.Equal(skins[0].lobby_skin_name, UGameStatices.GetLobbySkinSenceName());
        ULocalPlayer.Instance.isFirstTutorialRun = true;
        Assert.True(UGameStatices.IsUseDefaultLobbySkin());
        Assert.True(UGameStatices.IsLobbyScene(UGameStatices.GetLobbySkinSenceName()));
    }

    [Fact]
    public void Entering_a_friends_secret_stage_costs_more_and_less_in_an_event()
    {
        const long friend = 77;
        const int theme = 500000;
        var stage = tables.GetStageAttributeTableList().First(row => row.stage_type == (int)eStageType.Secret);
        var more = tables
            .GetSecretStageStaminaList()
            .First(row => row.secret_group == stage.stage_grade && row.add_stamina_count > 0);
        var player = ULocalPlayer.Instance;
        // The surcharge goes by the friend's rank, so the friend list must hold the stage's owner
        // with the rank of the chosen row.
        player.friendDataManage.SettingFriendList([
            new _FRIEND_USER_INFO { nUserNo = friend, nUserFRank = (byte)more.friend_rank_lv },
        ]);
        player.playerSceneData.SetSecretStage([
            new _SECRET_STAGE_INFO
            {
                StageNo = 5,
                OwnerNo = friend,
                OwnerType = eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_USER,
            },
        ]);
        var map = player.playerSceneData.secretStageDatas[0];
        var whole = stage.stamina_count + more.add_stamina_count;
        Assert.Equal(whole, UGameStatices.GetStageStaminaCount(theme, stage.id, out var isEvent, map));
        Assert.False(isEvent);
        // Without the map nothing tells whose stage it is, and it costs its plain amount.
        Assert.Equal(stage.stamina_count, UGameStatices.GetStageStaminaCount(theme, stage.id, out _));

        player.stageEventList.Add(
            new _STAGE_EVENT
            {
                StageThemeID = theme,
                ReduceStaminaPer = 15,
                EndDateTime = DateTime.MaxValue,
            }
        );
        // The reduction is cut to a whole number before it is taken off: of a cost of 12, 15
        // percent is 1.8, so 1 goes off and 11 remain.
        Assert.Equal(whole - (int)(whole * 0.15f), UGameStatices.GetStageStaminaCount(theme, stage.id, out isEvent, map));
        Assert.True(isEvent);
    }
}
