/*
 * Brings up lobby messages on demand by writing made-up values where the lobby's own check will
 * find them. The message methods fill fields reached through Player or UClientGameDataUtil and
 * then run a check of UISystemMessageManager, so the values must be in place before that call. The
 * chat methods leave that state alone: Lines passes hand-built entries to UIChattingManager
 * through Hear, and the Tell methods for hero, orb and stage call its gain messages with rows
 * picked from the tables.
 */
using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Shows each of the lobby's messages without what has to happen before it.</summary>
public sealed class MessageBench : UIBaseCtrl
{
    public override void OnStarted()
    {
        // The menu is reached through the callback, since it has to be open before ChangeTopMenu
        // can be called on it.
        StartTask(
            OpenWindowScene(
                UGameStatices.CONST_CommonMenuTop,
                UGameStatices.CONST_TAG_CommonTopMenu,
                then: bar => ((CommonTopMenuCtrl)bar).ChangeTopMenu(ECommonTopMenuType.Account, false)
            )
        );
        // Otherwise the lobby asks for the chat.
        AChattingModule.instance?.GetChattingServerInfoList();
    }

    /// <summary>
    /// The manager must exist in the world: the exclamation mark silences the compiler but checks
    /// nothing, so a missing manager ends in a null reference.
    /// </summary>
    static void Tell() => World.Find<UISystemMessageManager>()!.CheckMessageOtherScene();

    /// <summary>One after the other.</summary>
    public void Levels()
    {
        // Both lists are emptied before they are filled, so a repeated call shows the same three
        // heroes and one reward instead of a growing pile. An account with fewer than three heroes
        // gives as many as it has.
        var account = Player.netPlayerData;
        account.isAccountLevelUp = account.isUnitMaxLevel = true;
        account.unitMaxLevelUnitNoList.Clear();
        account.unitMaxLevelUnitNoList.AddRange(account.unitDatas.Keys.Take(3));
        account.unitMaxLevelRewards.Clear();
        account.unitMaxLevelRewards.Add(
            new _OBTAIN_ITEM
            {
                TableType = eTableType.ITEM,
                ItemId = (int)FIXED_ITEM_ID.Gold,
                ItemQty = 50_000,
            }
        );
        Tell();
    }

    /// <summary>With the end of a tutorial, as after its last stage.</summary>
    public void Maps()
    {
        // Two entries that differ in their flag and number are added to whatever is already
        // waiting. This path ends in TutorialEndCheckSystemMessage instead of Tell, and the
        // tutorial flag is set before that call.
        var opened = Player.playerSceneData.showMapInformation;
        opened.Add(new UPlayerSceneData.MapShowStruct(true, 20000));
        opened.Add(new UPlayerSceneData.MapShowStruct(false, 10021));
        Player.isShowSystemMessageToTutorialEnd = true;
        World.Find<UISystemMessageManager>()!.TutorialEndCheckSystemMessage();
    }

    /// <summary>What a stage opens that is the last one cleared.</summary>
    public void Opened()
    {
        // The stage is taken from the account's own progress, so what appears depends on how far
        // that account has come.
        Player.playerSceneData.firstStageSceneTableID = Player.playerSceneData.GetFarAwayWorldMapStage();
        UClientGameDataUtil.clientData.unLockContents = "";
        Tell();
    }

    public void Achievement()
    {
        // The row needs direction type 0 and an icon. First throws if the table has no such row.
        Player.achieveManager.noticeAchieveIDs.Add(
            Tables.GetAchieveTableList().First(row => row.achieve_direction_type == 0 && row.achieve_icon != 0).id
        );
        Tell();
    }

    public void HeroBook()
    {
        Player.isNoticeAchieveHeroBook = true;
        Tell();
    }

    /// <summary>Every kind of line that the chat hears. Their buttons lead to the previews.</summary>
    public void Lines()
    {
        // The examples come from real data, so the account needs at least one hero and the tables
        // a grade 5 orb and a stage whose first boss entry is not 0.
        var hero = Player.netPlayerData.unitDatas.Values.First();
        var orb = Tables.GetOrbTableList().Rows.First(row => row.grade == 5);
        var stage = Tables.GetStageGroupTableList().First(row => row.stage_boss_unit_id[0] != 0);
        Hear(EChattingType.Normal, "Who's ready for supper?");
        Hear(EChattingType.Guild, "Who's ready for supper?");
        Hear(EChattingType.Unit, id: hero.unitTableID, grade: 5, place: TextKey.Summon);
        Hear(EChattingType.GuildGetUnit, id: hero.unitTableID, grade: 5, place: TextKey.Summon);
        Hear(EChattingType.Orb, id: orb.id, place: (int)EOrbGainPlace.Summon);
        Hear(EChattingType.SecretStageOpen, id: stage.id);
        Hear(EChattingType.Announcement, "A new guild sets sail.");
        Hear(EChattingType.GuildWarNotice, "0/1");
        // This kind carries several values in one text, parted by slashes, so a slash inside a
        // value would shift those after it.
        Hear(EChattingType.Notice, $"0/{TextKey.ServerBreakAt}/true/21:00");
        Hear(EChattingType.Normal, "Then I'll save you a seat.");
    }

    // --- the player's own gains, as everybody in the channel hears of them ---

    public void TellHero() =>
        Chat.UIChattingManager.instance?.UnitGainMessage(
            Tables.GetUnitTableList().First(row => row.grade == 5).id,
            5,
            TextKey.Summon
        );

    public void TellOrb() =>
        Chat.UIChattingManager.instance?.OrbGainMessage(
            Tables.GetOrbTableList().Rows.First(row => row.grade == 5).id,
            EOrbGainPlace.StageReward
        );

    public void TellStage() =>
        Chat.UIChattingManager.instance?.OpenSecretStageMessage(
            Tables.GetStageGroupTableList().First(row => row.stage_boss_unit_id[0] != 0).id
        );

    /// <summary>
    /// One record serves every kind of line; what a caller leaves out stays empty or 0. Without a
    /// chatting manager the call is skipped, and the record is not even built.
    /// </summary>
    static void Hear(EChattingType kind, string text = "", int id = 0, int grade = 0, int place = 0) =>
        Chat.UIChattingManager.instance?.Res_TextSummit(
            new _CHAT_INFO
            {
                nGainType = (int)kind,
                szUserName = "Mina",
                szMessage = text,
                nGainId = id,
                nGainGrade = grade,
                nGainPlace = place,
            }
        );
}
