using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class SecretStageOperations
{
    const int PiecesToStage = 1;

    /// <summary>Not a whole day, so that the hour wanders through a player's day.</summary>
    const int NeighboursOpenEveryHours = 23;
    static readonly TimeSpan OpenFor = TimeSpan.FromHours(1);

    /// <summary>Opens a hidden stage: by chance when the gauge is full, or the one whose map was pieced together.</summary>
    static SecretStageOpenRes OpenOne(Call call, SecretStageOpenReq request)
    {
        int group;
        if (request.stagePieceId == 0)
        {
            var full = call.Tables.GetDefineTableValue(UGameDefine.DEFINE_VALUE.SECRET_STAGE_GAUGE_MAX_COUNT);
            Refusal.Unless(call.Info.StagePoint >= full, ResultCode.eSECRET_STAGE_NOT_ENOUGH_GAGE);
            call.Info.StagePoint -= (short)full;
            group = call.Draw(Maps(call), _ => 1)!.combine_item_id;
        }
        else
        {
            var map =
                Maps(call).Find(map => map.id == request.stagePieceId)
                ?? throw new Refusal(ResultCode.eSECRET_STAGE_IS_NOT_PIECE);
            call.Purse.Take(map.id, map.require_qty, ResultCode.eSECRET_STAGE_NOT_ENOUGH_PIECE);
            call.Purse.Pay(map.require_cost, ResultCode.eSECRET_STAGE_NOT_ENOUGH_GOLD);
            group = map.combine_item_id;
        }
        var opened = new _SECRET_STAGE_INFO
        {
            OwnerNo = call.Account.No,
            OwnerName = call.Info.UserName,
            StageNo = call.Store.NextNo(),
            StageGroupId = group,
            BeginDateTime = call.Now,
            EndDateTime = call.Now + OpenFor,
        };
        call.Get<SecretStages>().Open.Add(opened);
        call.Goals.Did(Goal.Secret);
        return new SecretStageOpenRes
        {
            OpenSecretStage = opened,
            CollectItem = call.Info._listCollectItemInfo,
            listAchieveInfo = call.Goals.Changed(),
            UserBase = call.Snapshot().ToCopy(),
        };
    }

    /// <summary>A hidden stage for all members, drawn by chance.</summary>
    public static _SECRET_STAGE_INFO OpenForGuild(Call call, _GUILD guild)
    {
        var opened = new _SECRET_STAGE_INFO
        {
            OwnerType = eSecretStageOwnerType.eSECRET_STAGE_OWNER_IS_GUILD,
            OwnerNo = guild.GuildNo,
            OwnerName = guild.Name,
            StageNo = call.Store.NextNo(),
            StageGroupId = call.Draw(Maps(call), _ => 1)!.combine_item_id,
            BeginDateTime = call.Now,
            EndDateTime = call.Now + OpenFor,
        };
        OfGuild(call).Add(opened);
        return opened;
    }

    /// <summary>The secret stages that the player, a friend or the guild has opened. Each stays until its time ends.</summary>
    public static List<_SECRET_STAGE_INFO> Open(Call call)
    {
        var own = call.Get<SecretStages>().Open;
        own.RemoveAll(stage => Calendar.HasCome(stage.EndDateTime, call.Now));
        var friends = Friendships.Of(call).Bonds.Where(bond => bond.nState == eFriendState.FRIEND);
        return
        [
            .. own,
            .. friends.SelectMany(friend => OfFriend(call, friend.nUserNo)),
            .. call.Info.GuildNo == 0 ? [] : OfGuild(call),
        ];
    }

    static List<_SECRET_STAGE_INFO> OfFriend(Call call, long userNo)
    {
        var friend = call.Store.LookAt(userNo)!;
        if (!Neighbours.Of(call.Store).Contains(userNo))
            return friend.Get<SecretStages>().Open.FindAll(stage => !Calendar.HasCome(stage.EndDateTime, call.Now));
        // Each neighbour has a stage open at an hour of their own. It follows from the time, so nothing is stored.
        var hour = (long)(call.Now - DateTime.UnixEpoch).TotalHours;
        if (hour <= 0 || (hour + Neighbours.Of(call.Store).Steps[userNo]) % NeighboursOpenEveryHours != 0)
            return [];
        var maps = Maps(call);
        var begin = DateTime.UnixEpoch.AddHours(hour);
        return
        [
            new _SECRET_STAGE_INFO
            {
                OwnerNo = userNo,
                OwnerName = friend.Info.UserName,
                StageNo = hour,
                StageGroupId = maps[(int)((hour + userNo) % maps.Count)].combine_item_id,
                BeginDateTime = begin,
                EndDateTime = begin + OpenFor,
            },
        ];
    }

    static List<_SECRET_STAGE_INFO> OfGuild(Call call)
    {
        var stages = call.Store.Open(call.Info.GuildNo).Get<SecretStages>().Open;
        stages.RemoveAll(stage => Calendar.HasCome(stage.EndDateTime, call.Now));
        return stages;
    }

    static List<UTable_ItemCombine> Maps(Call call) =>
        call.Tables.GetItemCombineTableList().FindAll(row => row.combine_type == PiecesToStage);
}

/// <summary>Hidden stages that an account or a guild has opened.</summary>
[Stored("SecretStages")]
public sealed class SecretStages
{
    public List<_SECRET_STAGE_INFO> Open { get; set; } = [];
}
