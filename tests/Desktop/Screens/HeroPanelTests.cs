/*
 * Opens scenes made of hero panels, plays short scripts of clicks in them and compares the panels'
 * state with the game tables or with fixed values. OpenPanels loads the scene that most tests here
 * share and hands back the bench whose fields hold the panels. The previews are reached through
 * the popup manager's static instance instead, so the scene is opened before that instance is
 * read. The last two tests load scenes of their own and check positions, or the shared lobby state
 * that the clicks leave behind.
 */
using Kestrin.Client;
using Kestrin.Client.HeroBook;
using Kestrin.Client.Orbs;
using Kestrin.Client.Proving;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Client.Units.UIUnitListSortPopup;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Desktop.Tests;

/// <summary>Panels about heroes that stand in the proving scenes.</summary>
public sealed class HeroPanelTests : ScreenTest
{
    /// <summary>
    /// The bench is looked up after the script has seen a friend's text and waited half a second,
    /// so a test gets panels that are already filled.
    /// </summary>
    HeroPanelBench OpenPanels()
    {
        Open("HeroPanels");
        Play("expect Old friend\nsleep 0.5");
        return World.Find<HeroPanelBench>()!;
    }

    [Fact]
    public void AFamilyOfOrdersBeginsWithItsUsualOneAndReturnsToIt()
    {
        var lists = OpenPanels().sortLists;
        Assert.Equal(ESubList.Time, lists.GetSortCondition());
        Play("click mainListButton\nclick familyUnitType");
        Assert.Equal(ESubList.Attack, lists.GetSortCondition());
        Play("click subListButton\nclick orderSupport");
        Assert.Equal(ESubList.Support, lists.GetSortCondition());
        // Two presses of the list's button with no order picked between them bring back Attack,
        // the order with which the family began, though Support was chosen before.
        Play("click subListButton\nclick subListButton");
        Assert.Equal(ESubList.Attack, lists.GetSortCondition());
    }

    [Fact]
    public void FriendsLendByRankAndThoseWhoHelpedTodayComeLast()
    {
        var friends = OpenPanels().friends;
        Assert.Equal([true, false, false], friends.Select(row => row.UseFriendUnit));
        Assert.Equal([true, false, false], friends[2].isAbleSelectUnits);
        Play("click SortFriends\nclick ByLevel");
        // Sorting by falling Y reads the rows from top to bottom. friends[0], whose UseFriendUnit
        // is true, ends up last by level and by rank alike; just the other two change places.
        Assert.Equal([friends[2], friends[1], friends[0]], friends.OrderByDescending(row => row.Transform.LocalPosition.Y));
        Play("click SortFriends\nclick ByRank");
        Assert.Equal([friends[1], friends[2], friends[0]], friends.OrderByDescending(row => row.Transform.LocalPosition.Y));
    }

    [Fact]
    public void SkillsAreSteppedThroughUpToTheirLastLevel()
    {
        var skills = OpenPanels().skills;
        var first = skills.skillDec.Text;
        // Four presses lead from level 1 to level 5, so six of them also press on at the last
        // level, which must hold.
        Play(string.Concat(Enumerable.Repeat("click skillLevelUpButton\n", 6)) + "expect Lv.5");
        Assert.NotEqual(first, skills.skillDec.Text);
        Assert.True(skills.skillLevelUpDisableMark.ActiveSelf);
        Play("click leaderSkillButton\nexpect All Hands\nexpect not Cooldown, seconds\nclick mainSkillButton");
        Assert.Equal(first, skills.skillDec.Text);
    }

    [Fact]
    public void ARewardHasOneFormAndNamesItself()
    {
        var rewards = OpenPanels().rewards;
        // Single throws unless exactly one of the four roots is active, so a card with two forms
        // or with none fails even before the names are compared.
        Assert.Equal(
            ["item", "piece", "hero", "orb"],
            rewards.Select(card =>
                new[] { card.itemRoot, card.unitPieceRoot, card.unitRoot, card.orbRoot }.Single(root => root.ActiveSelf).Name
            )
        );
        Play("expect x 1,500\nclick reward3\nsleep 0.3");
        Assert.Equal("Alder", World.Find<ToolTipCtrl>()!.titleLabel[0].Text);
    }

    [Fact]
    public void ARivalsHeroWearsItsCostumeAndEachPreviewClosesByItsButton()
    {
        OpenPanels();
        var previews = Client.Preview.UIPreviewPopupManager.instance!;
        previews.SetPreviewInform(Client.Preview.UIPreviewPopupManager.EPreviewType.Orb, 1015);
        Play("click orbClose");
        Assert.False(previews.IsActivePopup());

        var costume = UGameTableManager.Instance.GetCostumeInfoTableList()[0];
        var rival = new UNetworkUnitData(9, 701, 3, 0, 0, costumeNo: 12345, costumeTableID: costume.id);
        previews.OpenWindowTeamAndBuddyUnit(rival, BTN_TYPE.HideAll, WINDOW_CALL_TYPE.None, null, -1);
        Play("sleep 1");
        // The visual number comes from the costume's row, so this holds when the rival's costume,
        // and not the hero's usual look, decides the model.
        Assert.Equal(costume.unit_visual_id, previews.teamAndBuddyUnitPreview.sheet.unitPreview.PreviewUnit!.UnitVisualTableID);
    }

    [Fact]
    public void AKindOfHeroGainsNothingFromThePlayersCostumes()
    {
        OpenPanels();
        var tables = UGameTableManager.Instance;
        var costumes = tables.GetCostumeLinkTableList()[0];
        var row = tables.GetUnitTableList().First(row => row.unit_category_ID == costumes.unit_category_id);
        // The player owns and shows a costume for this very category of hero. A preview by table
        // number must still match the health of a hero built from its row alone.
        Player.netPlayerData.costumeDatas[5] = new UNetworkCostumeData(5, costumes.GetCostumeIDList()[0], 1, isShow: true);
        var previews = Client.Preview.UIPreviewPopupManager.instance!;
        previews.OpenWindowUnitPreview(row.id);
        var plain = new UNetworkUnitData(0, row.id, row.grade, 0, 0);
        Assert.Equal($"{plain.health:N0}", previews.teamAndBuddyUnitPreview.sheet.unitInform.hpValueLabel!.Text);
    }

    [Fact]
    public void AnAwakenedHeroIsKnownByTheColourOfItsName()
    {
        OpenPanels();
        var row = UGameTableManager.Instance.GetUnitTableList().First(row => row.IsUltimateUp());
        var previews = Client.Preview.UIPreviewPopupManager.instance!;
        previews.OpenWindowUnitPreview(row.id);
        Assert.StartsWith(ultimateColor, previews.teamAndBuddyUnitPreview.sheet.unitInform.characterNameLabel!.Text);
    }

    [Fact]
    public void AnOrbCountsAFullyEnchantedOptionAtItsHigherValue()
    {
        var orb = OpenPanels().orb;
        var option = UGameTableManager.Instance.GetOrbPrefixTable(1053)!;
        Assert.Equal(Palette.BrassLight.Paint($"+{option.GetUpgradeValueString()}"), orb.bonusAttributePointLabel[1].Text);
        Assert.Equal(1, orb.GetLastOptionIndex());
        Assert.Equal(13, orb.GetBuildUpInfo()!.enchant_level);
        // Options are written as number-value and empty ones as 0-0. Two empty ones follow 1053,
        // in keeping with a last option index of 1.
        Assert.Contains(
            $", 1053-{option.GetTrueValueString(true)}, 0-0, 0-0, 1051-",
            OrbLog.AbilityText(orb.ServerData, orb.LocalPrefixData)
        );
    }

    [Fact]
    public void TheCollectionListsARealmInGroupsBelowEachOther()
    {
        Open("UnitCollection");
        Play("expect Tansy\ncheck texts\nclick elseToggle\nexpect Linnet\nexpect not Tansy");
        var groups = World.FindAll<UIUnitCollectGroupSlot>();
        Assert.Equal([350, 350, 750], groups.Select(group => group.groupHeight));
        // A group begins 50 below the end of the one above it: 0 - 350 - 50 = -400, and -400 - 350
        // - 50 = -800.
        Assert.Equal([0f, -400, -800], groups.Select(group => group.Transform.LocalPosition.Y));
    }

    [Fact]
    public void TheTowersAndTheRaidsEditorsLeaveTheirViewForTheWayBack()
    {
        Open("TeamEditors");
        Play("wait 0001\nsleep 0.5\ncarry 128,210 264,210\nsleep 0.5");
        Assert.Equal(711, Player.netPlayerData.CurrStageTeamData.AllUnitTableIDs(Player.netPlayerData)[0]);
        var panel = World.Find<UIStageReadyTeamSettingInform>()!;
        Assert.True(panel.object_MainBreakMark_Sub1.ActiveSelf);
        Assert.False(panel.object_MainBreakMark_Leader.ActiveSelf);
        Play("click GuildRaid\nsleep 0.5\nclick place1\nwait detailBtn");
        Assert.Equal(StageReadyType.TeamSetting, LobbyMenuData.Shared.CurrentGuildRaidView);
        Assert.Equal(DIFFICULTY.Hard, LobbyMenuData.Shared.CurrentGuildRaidDifficulty);

        Restart("TeamEditors");
        Play("wait 0001\nsleep 0.5\nclick btn_GotoStatistics\nwait Statistics");
        // The view is read once Statistics has come up, as that is the value by which the way back
        // finds the team editor.
        Assert.Equal(INFINITY_TOWER_VIEW.TeamSetting, LobbyMenuData.Shared.infinityTowerView);
    }
}
