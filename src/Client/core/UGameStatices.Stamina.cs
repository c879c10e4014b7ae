using Kestrin.Data;

namespace Kestrin.Client;

/// <summary>What it costs to enter a stage, as screens show it beforehand.</summary>
public static partial class UGameStatices
{
    /// <param name="isEvent">An event makes it cheaper.</param>
    /// <param name="secretMap">The secret stage in question; without one, that which the player is entering.</param>
    public static int GetStageStaminaCount(int themeID, int stageID, out bool isEvent, FSecretMap? secretMap = null)
    {
        var player = Player;
        var scene = player.playerSceneData;
        var (no, opener) =
            secretMap == null
                ? (scene.currentSecretStageNO, scene.currentSecretStageOpenerNo)
                : (secretMap.secretDungeonNo, secretMap.openUserNo);
        var whole =
            (Tables.GetStageAttributeTable(stageID)?.stamina_count ?? 0) + GetSecretStageAddStaminaCount(stageID, no, opener);
        player.GetStageEventValueAmount(themeID, out var discount, out _, out _);
        isEvent = discount > 0;
        return PriceRules.Discounted(whole, discount);
    }

    /// <summary>The extra stamina for a friend's secret stage; it falls as the friendship's rank rises.</summary>
    public static int GetSecretStageAddStaminaCount(int stageID, long secretStageNo, long openerNo)
    {
        if (secretStageNo == 0 || openerNo == 0 || StageType(stageID) != eStageType.Secret)
            return 0;
        var player = Player;
        var map = player.playerSceneData.secretStageDatas.Find(map =>
            map.openUserNo == openerNo && map.secretDungeonNo == secretStageNo
        );
        if (
            map is not { ownerType: eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_USER, isFriendStage: true }
            || player.friendDataManage.FindFriendUserNo(openerNo) is not { } friend
        )
            return 0;
        return StaminaRules.FriendSurcharge(Tables, Tables.GetStageAttributeTable(stageID)!, friend.friendRankLevel);
    }
}
