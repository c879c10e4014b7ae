using static Kestrin.Client.Battle.UIStageClearCtrl;
using static Kestrin.Client.Battle.UIStageFailCtrl;

namespace Kestrin.Client.Battle;

/// <summary>What the result screens are told. Both kinds of raid have a screen of their own.</summary>
public partial class UGameplayInfo_Adventrue
{
    UIGuildRaid_Result? GuildRaidResult => GAMEPLAYHUD_ADVENTRUE?.GuildRaidResultUI;
    UIRegionRaid_Result? RegionRaidResult => GAMEPLAYHUD_ADVENTRUE?.RegionRaidResultUI;
    UIStageClearCtrl? ClearScreen => GAMEPLAYHUD_ADVENTRUE?.StageClearCtrl;
    UIStageFailCtrl? FailScreen => GAMEPLAYHUD_ADVENTRUE?.StageFailCtrl;

    /// <summary>The result may be open already while a chain skill still keeps the leader alive.</summary>
    internal static bool HasGivenUpOrTimedOut =>
        StageResult.IsGuildRaid ? UIGuildRaid_Result.bUserCanGiveup || UIGuildRaid_Result.bTimeOver
        : StageResult.IsRegionRaid ? UIRegionRaid_Result.bUserCanGiveup || UIRegionRaid_Result.bTimeOver
        : UIStageFailCtrl.bUserCanGiveup || UIStageFailCtrl.bTimeOver;

    public override bool IsEnableBackButton() =>
        ClearScreen is { IsPlayEndButtonAnimation: true }
        || FailScreen is { IsPlayEndButtonAnimation: true }
        || GuildRaidResult is { IsPlayEndButtonAnimation: true }
        || RegionRaidResult is { IsPlayEndButtonAnimation: true };

    // The HUD holds only the screens of the present kind of stage, so each message reaches one of them.

    protected virtual void ShowClearResult()
    {
        GuildRaidResult?.OnChangeState(UIGuildRaid_Result.EStageResultState.EState_Move, false);
        RegionRaidResult?.OnChangeState(UIRegionRaid_Result.EStageResultState.EState_Complete, false);
        ClearScreen?.OnChangeState(EStageClearState.EState_Move);
    }

    void ShowResultTitle()
    {
        GuildRaidResult?.OnChangeState(UIGuildRaid_Result.EStageResultState.EState_Complete, false);
        RegionRaidResult?.OnChangeState(UIRegionRaid_Result.EStageResultState.EState_Complete, false);
        ClearScreen?.OnChangeState(EStageClearState.EState_Title);
    }

    protected virtual void ShowFailResult()
    {
        GuildRaidResult?.OnChangeState(UIGuildRaid_Result.EStageResultState.EState_YouDied, false);
        RegionRaidResult?.IsStageFail = true;
        RegionRaidResult?.OnChangeState(UIRegionRaid_Result.EStageResultState.EState_Complete, false);
        // A defeat that is reported already, as after the time ran out within a chain skill, doesn't begin anew.
        if (FailScreen is { State: EStageFailState.EState_Inactive } screen)
            screen.OnChangeState(EStageFailState.EState_YouDied);
    }

    protected virtual void TellResultTimeOver()
    {
        GuildRaidResult?.OnTimeOver();
        RegionRaidResult?.OnTimeOver();
        FailScreen?.OnTimeOver();
    }

    protected virtual void TellResultGiveUp()
    {
        GuildRaidResult?.IsisGiveUp = true;
        GuildRaidResult?.OnGiveUp();
        RegionRaidResult?.OnGiveUp();
        FailScreen?.OnPauseMenu_UserGiveup();
    }
}
