/*
 * Answers the client's requests about the world map: the stars earned, the stages open now and
 * next, and the reset of a limited stage's clears. Each handler builds its reply from the call's
 * account and tables, and the class keeps no state of its own. Stars and OpenFestival are shared,
 * so the full map and the smaller replies agree.
 */
using Kestrin.Data;

namespace Kestrin.Server;

[Operations]
static class WorldMapOperations
{
    /// <summary>All parts of the festival open together, with a stage.</summary>
    static List<byte> OpenFestival(Call call) =>
        StageRules.IsUnlocked(call, UGameDefine.CONTENTS_LOCK.FestivalShop)
            ? [(byte)eCarolContentsType.STAGE_WAVE, (byte)eCarolContentsType.PUZZLE, (byte)eCarolContentsType.STORE]
            : [];

    static StageWorldMapRes Show(Call call, StageWorldMapReq request)
    {
        var open = new OpenStages(call);
        return new StageWorldMapRes
        {
            StageRank = Stars(call),
            DynamicStage = open.Now(),
            NextDynamicStage = open.Next(),
            SecretStage = SecretStageOperations.Open(call),
            StageEvent = call.Boosts.StageEvents,
            FestivalStage = OpenFestival(call),
            Friends = Friendships.Of(call).Show(call),
            ActiveAcheive = call.Goals.Changed(),
            ActiveExAcheive = call.Info._listExAchieveInfo,
            ActiveOperationEvent = TokenEvent.Running(call),
            OpenDragon = RegionRaidOperations.OpenBoss(call),
            DragonRaidStamina = call.Staminas[eStaminaType.DragonRaid],
        };
    }

    static StageRankRes ListStars(Call call, StageRankReq request) => new() { StageRank = Stars(call) };

    /// <summary>
    /// The fields here are a subset of those in Show and are computed the same way, so a change to
    /// one belongs in both.
    /// </summary>
    static DynamicStageRes ListOpenStages(Call call, DynamicStageReq request)
    {
        var open = new OpenStages(call);
        return new DynamicStageRes
        {
            DynamicStage = open.Now(),
            NextDynamicStage = open.Next(),
            SecretStage = SecretStageOperations.Open(call),
            StageEvent = call.Boosts.StageEvents,
            FestivalStage = OpenFestival(call),
        };
    }

    static DynamicStageClearResetRes ResetClears(Call call, DynamicStageClearResetReq request)
    {
        var open = new OpenStages(call);
        // The reset comes before the reply is built, so the ruby counts and the open stages show
        // the state after it.
        open.Reset(request.DynamicID);
        return new DynamicStageClearResetRes
        {
            RubyQty = call.Info.Ruby,
            FreeRubyQty = call.Info.FreeRuby,
            DynamicStage = open.Now(),
        };
    }

    /// <summary>
    /// StageRank carries the bits of the met conditions, not their number: conditions 1 and 4 give
    /// 5, not 2. StageGroupId is filled with the theme group's id, found through the stage's own
    /// group. Each stage in Stars needs its row in both tables, or the whole reply fails.
    /// </summary>
    static List<_STAGE_RANK_INFO> Stars(Call call) =>
        [
            .. call.Get<StageProgress>()
                .Stars.Select(stars => (stars, call.Tables.GetStageAttributeTable(stars.Key)!))
                .Select(cleared => new _STAGE_RANK_INFO
                {
                    StageId = cleared.stars.Key,
                    StageRank = (byte)cleared.stars.Value,
                    StageType = (eStageType)cleared.Item2.stage_type,
                    StageGroupId = call.Tables.GetStageGroupTable(cleared.Item2.stage_group_id)!.stage_thema_group_id,
                }),
        ];
}
