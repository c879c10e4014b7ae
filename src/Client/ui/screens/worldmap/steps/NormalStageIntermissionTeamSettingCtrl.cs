/*
 * Fits the shared team step to the map's normal steps: it opens the friend step through Steps,
 * notes the open step in Player.normalStageInterMissionStep and tints the background by
 * difficulty.
 */
using Kestrin.Engine;
using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Client.WorldMap.NormalStageCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The team step of the realms' stages and of secret stages.</summary>
public sealed class NormalStageIntermissionTeamSettingCtrl : StageTeamStep
{
    public override EAdventureType AdventureType => EAdventureType.NormalMode;

    protected override StageReadyFriendSettingCtrl FriendStep => Steps.friendCtrl;

    /// <summary>
    /// Only a StageListInSlot has a number to show; other slots keep the base's title, the boss's
    /// name.
    /// </summary>
    public override string GetTitleName() => selectStageSlot is StageListInSlot row ? row.Number : base.GetTitleName();

    /// <summary>The realms' pictures are painted by day.</summary>
    public override void MakeContents(StageInfoBase stageSlot)
    {
        base.MakeContents(stageSlot);
        // The difficulty is the remainder of the group id by RealmStep. White is set explicitly,
        // because the same widget may still carry the tint of a harder stage shown before.
        backgroundTexture.Color = (DIFFICULTY_TYPE)(stageSlot.themaGroupID % RealmStep) switch
        {
            DIFFICULTY_TYPE.Hard => Palette.Haze,
            DIFFICULTY_TYPE.Hell => Palette.Steel,
            _ => Color.White,
        };
    }

    protected override void OpenFriendStep() => Steps.OpenWindow(INTERMISSION_STEP.FriendSetting, selectStageSlot);

    protected override void RememberStep() => Player.normalStageInterMissionStep = Steps.currentStep;
}
