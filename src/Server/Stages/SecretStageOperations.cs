using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class SecretStageOperations
{
    const int PiecesToStage = 1;
    static readonly TimeSpan OpenFor = TimeSpan.FromHours(1);

    /// <summary>Opens a hidden stage: by chance when the gauge is full, or the one whose map was pieced together.</summary>
    static SecretStageOpenRes OpenOne(Call call, SecretStageOpenReq request)
    {
        int group;
        if (request.stagePieceId == 0)
        {
            var full = call.Tables.GetDefineTableValue(26);
            Refusal.Unless(call.Info.StagePoint >= full, ResultCode.eSECRET_STAGE_NOT_ENOUGH_GAGE);
            call.Info.StagePoint -= (short)full;
            group = call.Draw(Maps(call), _ => 1)!.combine_item_id;
        }
        else
        {
            var map = Maps(call).Find(map => map.id == request.stagePieceId) ?? throw new Refusal(ResultCode.eSECRET_STAGE_IS_NOT_PIECE);
            call.Purse.Take(map.id, map.require_qty, ResultCode.eSECRET_STAGE_NOT_ENOUGH_PIECE);
            call.Purse.Pay(map.require_cost, ResultCode.eSECRET_STAGE_NOT_ENOUGH_GOLD);
            group = map.combine_item_id;
        }
        var opened = new _SECRET_STAGE_INFO
        {
            OwnerNo = call.Account.No, OwnerName = call.Info.UserName, StageNo = call.Store.NextNo(), StageGroupId = group,
            BeginDateTime = call.Now, EndDateTime = call.Now + OpenFor,
        };
        Open(call).Add(opened);
        call.Goals.Did(Goal.Secret);
        return new SecretStageOpenRes
        {
            OpenSecretStage = opened, CollectItem = call.Info._listCollectItemInfo, listAchieveInfo = call.Goals.Changed(),
            UserBase = call.Snapshot().ToCopy(),
        };
    }

    /// <summary>The player's hidden stages that are still open.</summary>
    public static List<_SECRET_STAGE_INFO> Open(Call call)
    {
        var stages = call.Get<SecretStages>().Open;
        stages.RemoveAll(stage => stage.EndDateTime <= call.Now);
        return stages;
    }

    static List<UTable_ItemCombine> Maps(Call call) => call.Tables.GetItemCombineTableList().FindAll(row => row.combine_type == PiecesToStage);
}

/// <summary>Hidden stages that an account has opened.</summary>
public sealed class SecretStages
{
    public List<_SECRET_STAGE_INFO> Open { get; set; } = [];
}
