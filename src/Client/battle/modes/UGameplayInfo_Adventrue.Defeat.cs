/*
 * Takes the party through defeat and back. Running out of time and giving up both tell their
 * result first and then take the leader's health with KillLeader. OnInGameScene_DeathLeader stops
 * the battle's time and, if IsLeaderDead holds, goes on to OnStageFail, which lets the other
 * heroes fall too and shows the result. OnReviviePlayer reverses this: heroes first, then the
 * flags and the time, and last the callback that waits in afterRevival.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>The party falls, runs out of time or gives up, and may be revived.</summary>
public partial class UGameplayInfo_Adventrue
{
    /// <summary>The row of the abilities that protects a party that has just been revived.</summary>
    const int RevivalAbility = 10;

    /// <summary>
    /// Null outside a guild raid keeps IsTooLate false, so RefuseLateGuildRaid then lets the player
    /// give up at any time.
    /// </summary>
    public override int? LongestMinutes => StageResult.IsGuildRaid ? GUILD_RAID_INGAME_LIMIT_TIME_MINUTE : null;

    public override void OnInGameScene_DeathLeader()
    {
        base.OnInGameScene_DeathLeader();
        if (IsLeaderDead)
            OnStageFail();
    }

    public virtual void OnStageFail()
    {
        foreach (var hero in GetLocalGameplayingRemotes())
            hero?.OnDieForRemote();
        ShowFailResult();
        if (ABGMModuleComponent.instance is { } music)
            music.OnPlayBGM(music.adventrueFailBGM_ID, isLoop: false);
        StageData?.IsGameplayOver = true;
    }

    public override void OnTimeOver()
    {
        TellResultTimeOver();
        KillLeader();
    }

    public override void OnUserGiveupGameplay()
    {
        // When this refuses, no result is told and the leader is not killed.
        if (RefuseLateGuildRaid())
            return;
        TellResultGiveUp();
        if (LeaderRemotePawn is { } leader)
        {
            // Both flags are cleared and the chain skill is stopped before the health is taken, so
            // none of them is still on when KillLeader runs.
            leader.IsGod = false;
            leader.IsGhostMode = false;
            StopChainSkill();
            KillLeader();
        }
        OnContinueGameplay();
    }

    /// <summary>
    /// Subtracts the maximum, whatever health is left; without a leader nothing happens.
    /// </summary>
    protected void KillLeader() =>
        LeaderRemotePawn?.SubtractHealthPoint(LeaderRemotePawn.MyActorStat?.Union_HealthPointMax ?? 0, false, true);

    /// <summary>The server takes no result of a guild raid that was paused for too long.</summary>
    protected virtual bool RefuseLateGuildRaid()
    {
        if (!IsTooLate)
            return false;
        UISystemDialog.ShowPopupDialog_ErrorCode(
            AWebClientModule.GetServerErrorCodeToStringID(ResultCode.eGUILD_RAID_TIME_OVER),
            UGameProtocol.instance.ConfirmGuildRaidTimeOver
        );
        return true;
    }

    public override void OnReviviePlayer()
    {
        // This view ends before the slot of the tag hero, who is therefore not revived here.
        var heroes = GetLocalGameplayingRemotes();
        // The leader comes last: its values are summed from the others'.
        for (var i = heroes.Length - 1; i >= 0; i--)
            if (heroes[i] is { } hero)
                Revive(hero);
        LeaderRemotePawn?.Object.Send(nameof(ARemoteLeaderPawn.PreStart_LeaderRemote));
        StageData?.IsGameplayOver = false;
        PlayZoneMusic(immediately: true);
        UGameStatices.Play2DSound(USoundDefine.ESoundID.RemoteRevivie);
        if (LeaderRemotePawn is { } leader)
        {
            DropChainGauge(leader);
            Protect(leader);
        }
        if (StageData is { } stage && Tables.GetStageEnterTable(stage.FirstStageSceneTableID) != null)
            stage.saveInGameplayRemainTime = stage.inGameplayRemainTimeInitValue;
        // IsTooLate measures from this moment, so a revived party has the whole limit before it
        // again.
        Player.playerSceneData.ingameStartDateTime = Clock.UtcNow;
        gameplayHUD?.isEnableGameplayTime = true;

        // Emptied before the call, so the callback runs once, and one that it sets itself for the
        // next revival is not wiped.
        var waiting = afterRevival;
        afterRevival = null;
        waiting?.Invoke();
    }

    void Revive(ARemotePawn hero)
    {
        hero.OnRevivie();
        Refresh(hero);
        ShowRevival(hero);
    }

    protected static void Protect(ARemoteLeaderPawn leader) =>
        UActiveBuffBase.ToTargetApplyAbility(leader, leader, RevivalAbility, 0, true, false);

    /// <summary>Full health and all skills ready.</summary>
    protected static void Refresh(ARemotePawn hero)
    {
        // StartParty sends the same message, so a revived hero reads its tables again as at the
        // start.
        hero.Object.Send(nameof(AActor.PreStart_InitializeCSV));
        hero.SetActiveStageMasterBonus();
        hero.MySkillSystemForRemote?.InitAllSkillCoolTime();
    }

    protected void ShowRevival(ARemotePawn hero)
    {
        if (MODERESOURCE_ADVENTRUE?.revivieFX is { } effect)
            UGameStatices.SpawnEffect(
                effect,
                hero.ActorPosition,
                hero.ActorRotation,
                effect.Transform.LocalScale * hero.ActorScale
            );
    }

    static void DropChainGauge(ARemoteLeaderPawn leader)
    {
        var row = Tables.GetMonsterDropTable(Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Drop_ID));
        for (var i = Tables.GetClientDataToInt(EClientGameDataID.TAG_Chain_Gauge_Drop_Count); i > 0; i--)
            ADropItem.Throw(row, leader.ActorCenterPosition, leader.ActorRotation, leader);
    }
}
