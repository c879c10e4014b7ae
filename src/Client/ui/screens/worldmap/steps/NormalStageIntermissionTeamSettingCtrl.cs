using static Kestrin.Client.WorldMap.MapParts;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.WorldMap;

/// <summary>The team step of the realms' stages and of secret stages.</summary>
public sealed class NormalStageIntermissionTeamSettingCtrl : StageTeamStep
{
    public override EAdventureType AdventureType => EAdventureType.NormalMode;

    protected override StageReadyFriendSettingCtrl FriendStep => Steps.friendCtrl;

    public override string GetTitleName() => selectStageSlot is StageListInSlot row ? row.Number : base.GetTitleName();

    protected override void OpenFriendStep() => Steps.OpenWindow(INTERMISSION_STEP.FriendSetting, selectStageSlot);

    protected override void RememberStep() => Player.normalStageInterMissionStep = Steps.currentStep;
}
