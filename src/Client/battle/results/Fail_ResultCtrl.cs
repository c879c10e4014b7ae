/*
 * Shows what a lost battle has earned and then chooses the next step. OnActive shows the title and
 * starts PlayAnimation, which runs the inherited CountAll with the banner of a defeat. GoOn then
 * picks the consolation, the guide or the plain buttons. The nested records hold values from
 * before the battle, from which Item_StageResultUnit counts up.
 */
using System.Collections;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.UIStageFailCtrl;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What a defeat has earned. A consolation, advice, or just the buttons follow.</summary>
public sealed class Fail_ResultCtrl : ResultExpPanel
{
    /// <param name="unitDatas">By team slot.</param>
    public sealed record FBeforePlayerData(int accountExp, FBeforeUnit?[] unitDatas);

    /// <summary>
    /// exp is the hero's total, not the share of the current level. CalculUnitLevel derives that
    /// share from it.
    /// </summary>
    public sealed record FBeforeUnit(long unitNo, int level, int exp);

    const string BannerClip = "UI_Animation_Result (Main_Fail)";
    const float RetryDelay = 2;

    /// <summary>The group of the achievement of having lost for the first time.</summary>
    const int FirstDefeat = 1;

    public SceneObject failTitle;

    public void OnActive()
    {
        failTitle.SetActive(true);
        UGameplayInfo.instance?.gameplayHUD?.PlayerHealthBar?.DisableHpWarningHud();
        ShowStart(ETeamSlotType.TeamSlot_INVALID);
        StartTask(nameof(PlayAnimation));
    }

    public override void OnInactive()
    {
        base.OnInactive();
        failTitle.SetActive(false);
    }

    IEnumerator PlayAnimation()
    {
        yield return null;
        yield return CountAll(teamResultFail, BannerClip, Timing?.waitTImeForFailGuidePopup ?? 0);
    }

    /// <summary>
    /// A missing answer or an unknown achievement counts as no first defeat.
    /// </summary>
    bool IsFirstDefeat =>
        protocolRes?.listExAchieveInfo.Exists(goal =>
            Tables.GetExAchieveTable(goal.exAchieveId)?.exachieve_group_id == FirstDefeat
        ) == true;

    protected override void GoOn()
    {
        if (Get<UIStageFailCtrl>() is not { } screen)
            return;
        // The first defeat is tested before the level, so a young account gets the consolation
        // first. The level limit is inclusive: with a limit of 10, level 10 still gets the guide.
        if (IsFirstDefeat)
            screen.OnChangeState(EStageFailState.EState_FirstFailreward);
        else if (Player.netPlayerData.userLevel <= Tables.GetClientDataToInt(EClientGameDataID.STAGE_FAIL_GUIDE_ACCLEVEL))
            screen.OnChangeState(EStageFailState.EState_DeadGuide);
        else
            endButtons.ShowAfterFail(screen, RetryDelay);
    }
}
