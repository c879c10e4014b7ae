using Kestrin.Data;

namespace Kestrin.Client;

public sealed partial class UPlayerSceneData
{
    public enum StageLimitedType
    {
        None,
        Single,
        Global,
        Infinity,
    }

    /// <summary>A daily, weekly or event stage that is open for a time.</summary>
    public sealed class OpenWeekStageData(_DYNAMIC_STAGE stage)
    {
        public readonly int openStageGroupID = stage.StageGroupID,
            openThemaID = stage.StageThemeID;
        public readonly int dynamicID = stage.DynamicID,
            dynamicGroupID = stage.DynamicGroupID;
        public readonly eStageType stageType = stage.StageType;
        public readonly DateTime StartTime = stage.BeginDateTime,
            endTime = stage.EndDateTime;
        public readonly bool isShowDataTime = stage.IsShowDateTime;
        public readonly int clearStringID = stage.ClearStringID;
        public int maxClearCount = stage.MaxClearCount,
            useClearCount = stage.ClearCount;

        // More clears for rubies.
        public bool isCanReset = stage.CanReset;
        public int maxResetCount = stage.MaxResetCount,
            currentResetCount = stage.ResetCount;
        public int needResetRubyCount = stage.RequiredRubyQtyByReset;

        /// <summary>Whether the stage counts its clears alone or together with others of the list.</summary>
        public StageLimitedType GetStageLimitedType(List<OpenWeekStageData> open)
        {
            if (maxClearCount == 0 && useClearCount == 0)
                return StageLimitedType.Infinity;
            var together = open.Count(other => other.stageType == stageType && other.dynamicGroupID == dynamicGroupID);
            return together >= 2 ? StageLimitedType.Global : StageLimitedType.Single;
        }
    }

    /// <summary>More rewards for the stages of a theme, in percent.</summary>
    public sealed class StageEventData(_STAGE_EVENT info)
    {
        public readonly int eventThemaGroupID = info.StageThemeID;
        public readonly int reduceStaminaPer = info.ReduceStaminaPer,
            increaseExpPer = info.IncreaseExpPer,
            increaseGoldPer = info.IncreaseGoldPer;
    }
}
