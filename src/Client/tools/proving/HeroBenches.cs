/*
 * Feeds hero, gear, reward and friend panels with data, and opens team editors outside their usual
 * screens. HeroPanelBench fills its panels once in OnStarted, mixing the player's current stage
 * team with invented records, and offers further windows as separate methods. TeamEditorBench
 * brings up the shared unit list and hands it to whichever editor is asked for. Both read the
 * account in Player, which has to be filled before they start.
 */
using System.Collections;
using Kestrin.Client.HeroBook;
using Kestrin.Client.Orbs;
using Kestrin.Client.Preview;
using Kestrin.Client.TeamSetting;
using Kestrin.Client.Units;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Preview.TeamAndBuddyUnitPreview;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Fills the panels about heroes and gear that no screen shows, from the account and from made-up records.</summary>
public sealed class HeroPanelBench : UIBaseCtrl
{
    /// <summary>
    /// Rows of the game's tables, so they must exist there for the panels to find their names and
    /// pictures.
    /// </summary>
    const int Orb = 1015,
        SummonTicket = 1,
        Alder = 151,
        PiecesOfTansy = 50111;

    public UIMainLobbyUnitInform cards;
    public UIScrollUnitItem cell;
    public UIUnitListSortPopup sortLists;
    public UIUnitCollectSkillInform skills;
    public OrbSlotSpec orb;
    public EmblemSlotSpec emblem;
    public OptionChangeItem option;
    public UIItemStatInform[] rewards;
    public UIAdventureFriendSlot[] friends;
    public UIAdventureFriendSort friendSort;
    public SceneObject pictureRoot,
        picture;

    public override void OnStarted()
    {
        var team = Player.netPlayerData.CurrStageTeamData;
        // The panels with a PostAwake get it called here by hand, before any data is given to
        // them.
        cards.PostAwake();
        cards.SetUnitInform(team.AllUnitNos);
        cell.SetScrollUnitItem(new UNetworkUnitData(0, Alder, 5, 0, 0), _ => cell.CheckHaveUnit());
        sortLists.PostAwake();
        skills.PostAwake();
        // The team's first place must hold a hero that the account knows, because the result is
        // used without a check for null.
        skills.SetUnitSkillData(Player.netPlayerData.FindUnitData(team[0])!);
        ShowGear();
        // One reward for each kind of table entry shown here: two items, a hero and an orb. The
        // array needs at least four slots.
        rewards[0].SetItemStat(eTableType.ITEM, SummonTicket, 1500);
        rewards[1].SetItemStat(eTableType.ITEM, PiecesOfTansy, 10);
        rewards[2].SetItemStat(eTableType.UNIT, Alder, 1);
        rewards[3].SetItemStat(eTableType.ORB, Orb, 1);
        // The three friends differ in experience, rank and last help, so that sorting by any of
        // these gives something to see. DateTime.MinValue stands for a friend who has no date of
        // help.
        friends[0].MakeSlot(Friend("Helped today", 90000, 6, Player.serverUtcNow));
        friends[1].MakeSlot(Friend("Old friend", 100, 5, Player.serverUtcNow.AddYears(-1)));
        friends[2].MakeSlot(Friend("New friend", 9000, 1, DateTime.MinValue));
    }

    void ShowGear()
    {
        orb.MakeSlot(
            new()
            {
                OrbID = Orb,
                EnchantGrade = 12,
                PrefixID = 1051,
                Option = [1052, -1053, 0, 0],
            }
        );
        // Takes the first orb row with a slot above 4 instead of a fixed number, and First throws
        // if the table has none.
        emblem.MakeSlot(new() { OrbID = Tables.GetOrbTableList().Rows.First(row => row.slot > 4).id });
        // The option line is filled from the prefix that the orb's slot has looked up, so MakeSlot
        // has to come first. Without a prefix, the line stays as it was.
        if (orb.LocalPrefixData is { } prefix)
            option.RefreshItem(prefix.ability, prefix.prefix_icon, prefix.note_ui_string, prefix.basic, prefix.upgrade);
    }

    /// <summary>
    /// Builds a friend with the same three heroes each time; each hero's table number also serves
    /// as its number in the account.
    /// </summary>
    static UFriendData Friend(string name, int exp, byte rank, DateTime helped) =>
        new(
            new _FRIEND_USER_INFO
            {
                UserName = name,
                UserExp = exp,
                nUserFRank = rank,
                withFriendDateTime = helped,
                Unit =
                [
                    .. ((int[])[111, 221, 311]).Select(hero => new _FRIENDS_UNIT
                    {
                        NO = hero,
                        ID = hero,
                        Grade = 4,
                    }),
                ],
            }
        );

    public void ShowRelations()
    {
        // The hero is put into the menus' data before the window opens, since the call that opens
        // it names no hero.
        GetLobbyMenuData().CurrentTargetUnitUID = Player.netPlayerData.CurrStageTeamData[0];
        OpenWindowOnce("RelationShipWindow", UGameStatices.CONST_TAG_RelationShipCtrl);
    }

    public void ShowPicture() => UGameStatices.AddWidgetChild<HeroIllustCtrl>(pictureRoot, picture)?.MakeContent(Alder);

    public void ShowLeader()
    {
        var leader = Player.netPlayerData.FindUnitData(Player.netPlayerData.CurrStageTeamData[0])!;
        // Does nothing while no preview manager exists. The leader is the hero in the first place
        // of the current stage team.
        UIPreviewPopupManager.instance?.OpenWindowTeamAndBuddyUnit(
            leader,
            BTN_TYPE.RegAndUnReg,
            WINDOW_CALL_TYPE.PlayerUnit,
            leader.unitNo,
            0
        );
    }

    public void SortFriends() => friendSort.ShowSortFriendList([.. friends]);
}

/// <summary>Starts either team editor on the shared list, as the tower's and the guild raid's screens do.</summary>
public sealed class TeamEditorBench : UIBaseCtrl
{
    const int FifthFloor = 1005;

    public UIInfinityTeamSettingManage tower;
    public UIGuildRaidTeamSettingManage guildRaid;

    public override void OnStarted() => OpenTower();

    public void OpenTower()
    {
        // The stage is set before Open starts, because Init and the steps after it get no stage
        // passed to them. OpenGuildRaid does the same with its difficulty.
        tower.StageID = FifthFloor;
        StartTask(Open(tower));
    }

    public void OpenGuildRaid()
    {
        guildRaid.Difficulty = DIFFICULTY.Hard;
        StartTask(Open(guildRaid));
    }

    IEnumerator Open(UITeamSettingManage editor)
    {
        // The unit list is opened only when it isn't there yet, so changing from one editor to the
        // other uses the same list again. The coroutine waits for the window, as the list is
        // needed right below.
        if (GetUIBaseChildComponent<UIScrollUnitManage>() == null)
            yield return OpenWindowScene(UGameStatices.CONST_UnitScrollView, UGameStatices.CONST_TAG_UnitScrollView);
        editor.Init();
        editor.InitUnitScrollManage(GetUIBaseChildComponent<UIScrollUnitManage>()!);
        editor.InitTeamSettinManage(0, ETeamSlotType.TeamSlot_INVALID);
    }
}
