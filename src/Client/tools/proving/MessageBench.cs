using Kestrin.Client.Lobby;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Proving;

/// <summary>Shows each of the lobby's messages without what has to happen before it.</summary>
public sealed class MessageBench : UIBaseCtrl
{
    public override void OnStarted() =>
        StartTask(OpenWindowScene(UGameStatices.CONST_CommonMenuTop, UGameStatices.CONST_TAG_CommonTopMenu));

    static void Tell() => World.Find<UISystemMessageManager>()!.CheckMessageOtherScene();

    /// <summary>One after the other.</summary>
    public void Levels()
    {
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
        var opened = Player.playerSceneData.showMapInformation;
        opened.Add(new UPlayerSceneData.MapShowStruct(true, 20000));
        opened.Add(new UPlayerSceneData.MapShowStruct(false, 10021));
        Player.isShowSystemMessageToTutorialEnd = true;
        World.Find<UISystemMessageManager>()!.TutorialEndCheckSystemMessage();
    }

    /// <summary>What a stage opens that is the last one cleared.</summary>
    public void Opened()
    {
        Player.playerSceneData.firstStageSceneTableID = Player.playerSceneData.GetFarAwayWorldMapStage();
        UClientGameDataUtil.clientData.unLockContents = "";
        Tell();
    }

    public void Achievement()
    {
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
}
