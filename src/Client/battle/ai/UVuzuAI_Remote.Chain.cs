using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.Battle.EVuzuAIState;
using static Kestrin.Client.Battle.UQuorvinGameSpeed;

namespace Kestrin.Client.Battle;

/// <summary>The chain skill: the tag hero appears, dashes to its target, poses before its banner, strikes, and leaves.</summary>
public partial class UVuzuAI_Remote
{
    /// <summary>A dash that takes longer, in real time, is broken off.</summary>
    public const float TAG_DASH_WATCHDOG_SEC = 8;

    const float AlmostZero = 0.0001f;
    const string PoseEffect = "FX/CHA/Common_02/hero_skill_start_01";

    // The camera widens for a tag hero that appears so far from the leader, and looks so far towards it.
    const float FarSpawnDistance = 15,
        FarSpawnLookAhead = 11,
        FarSpawnZoomSeconds = 0.2f;

    // A leg of a dash: a straight line, run in a given time.
    Vector3 dashBeginPosition;
    float dashTotalTime,
        flowDashTime,
        tagDashWatchdogTime;
    bool tagDashWatchdogFired;

    float chainSkillWaitTime;

    /// <summary>The camera's own values, while the chain skill has it.</summary>
    float smoothMoveSpeed,
        targetFowardOffset;

    public Vector3 DashNextPosition { get; private set; }

    static ALocalPlayerCamera? BattleCamera => Battle?.localCamera;

    /// <summary>All others stand still until the HUD has played it. Without one nobody must wait for it.</summary>
    static bool HasBanner =>
        UGamePlayUILinkObject.Instance is { chainSkillObject: not null, chainSkillObjectAnimation: not null };

    // --- dashes ---

    static float DashSpeed =>
        Tables.GetClientDataToFloat(EClientGameDataID.TAG_Skill_DashSpeed) is var speed and > AlmostZero ? speed : 1;

    bool IsLegOver => flowDashTime > dashTotalTime;

    public void BeginTagDash(Vector3 inBegin, Vector3 inNext)
    {
        dashBeginPosition = inBegin;
        DashNextPosition = inNext;
        flowDashTime = 0;
        dashTotalTime = Math.Max(AlmostZero, UGameStatices.GetDistance2D(inBegin, inNext) / DashSpeed);
        tagDashWatchdogTime = 0;
        tagDashWatchdogFired = false;
    }

    public void TickTagDashTime()
    {
        var passed = (float)Clock.RealDelta;
        flowDashTime += passed * (Hero.InGameActorSpeed > AlmostZero ? Hero.InGameActorSpeed : 1);
        tagDashWatchdogTime += passed;
        if (tagDashWatchdogTime <= TAG_DASH_WATCHDOG_SEC || tagDashWatchdogFired)
            return;
        tagDashWatchdogFired = true;
        ForceFinishTagDash();
    }

    void PlaceOnLeg() => Hero.ActorPosition = Vectors.Lerp(dashBeginPosition, DashNextPosition, flowDashTime / dashTotalTime);

    /// <summary>Gives up the chain skill, and undoes all that would keep the battle from going on.</summary>
    public void ForceFinishTagDash()
    {
        flowDashTime = Math.Max(flowDashTime, dashTotalTime);
        if (IsAIState(VuzuAI_TagRemoteDashMove))
        {
            // The banner, at whose end the others would move again, never comes.
            if (HasBanner)
                Battle?.SubtractActorSpeedCount();
            Hero.UnReserveSkill(true);
            Battle?.OnEndChainSkillCamera(smoothMoveSpeed, targetFowardOffset);
            LeaveSkillCamera();
            Hero.MyTagController?.EndAttackTagRemote();
        }
        // First, so that those who fell meanwhile die when the chain skill ends.
        Battle?.isTagChainSkill = false;
        World.Guard(this, nameof(ForceFinishTagDash), EndScriptedMove);
        NextAIState = VuzuAI_Idle;
    }

    void EndScriptedMove()
    {
        HoldForScriptedMove(false);
        Hero.DeactiveBulletTime();
        Leader?.OnFinishedChainSkill();
    }

    void HoldForScriptedMove(bool isHeld)
    {
        Hero.DisableDefaultAnim = isHeld;
        Hero.bIgnoreStausAnimSpeed = isHeld;
        NavMovement?.isChainSkillTagMove = isHeld;
        BattleCamera?.isDisableUpdate = isHeld;
    }

    // --- the tag hero comes ---

    /// <summary>From here on it is drawn above the HUD.</summary>
    void EnterSkillCamera()
    {
        Hero.SetLayer(UGameStatices.CONST_LAYER_ACTOR_SKILL);
        BattleCamera?.EnableSkillCamera();
    }

    void LeaveSkillCamera()
    {
        Hero.SetLayer(UGameStatices.CONST_LAYER_ACTOR);
        BattleCamera?.DisableSkillCamera();
    }

    protected override void Enter_TagRemoteSpawn(EVuzuAIState inPrevState) => EnterSkillCamera();

    protected override void Update_TagRemoteSpawn()
    {
        if (!Hero.IsEnableReserveSkill || Skills is not { } skills || Hero.MyTagController is not { } tag)
            return;
        if (!skills.IsDragReserveSkill)
        {
            AimAt(skills, GetSkillTargetPawn(Leader?.GetEnemy()));
            if (skills is { SkillTarget: null, CurrentActiveSkill.NeedsTarget: true })
            {
                NextAIState = VuzuAI_TagRemoteHide;
                return;
            }
        }
        tag.TagTargetDestination = skills.SkillTarget?.ActorPosition ?? skills.SkillTargetPosition;
        NextAIState = VuzuAI_TagRemoteDashMove;
        Hero.ActiveBulletTime(BulletTimeType.ChainSkill);
        Battle?.StartChainSkill(Hero);
    }

    protected override void Enter_TagRemoteDashMove(EVuzuAIState inPrevState)
    {
        BeginTagDash(Hero.ActorPosition, Hero.MyTagController?.SpawnedNextMovePosition ?? Hero.ActorPosition);
        SaveCameraValues();
        if (BattleCamera is { } camera)
        {
            if (Leader is { } leader && Vector3.Distance(dashBeginPosition, leader.ActorPosition) > FarSpawnDistance)
                WidenView(camera, leader);
            camera.smoothMoveSpeed = camera.chasinTagSmoothMoveSpeed;
        }
        if (HasBanner)
            Battle?.AddActorSpeedCount(BulletTimeType.ChainSkillUIAnimation);
    }

    /// <summary>Before the dash, which changes them already: else the camera would keep the dash's for the rest of the zone.</summary>
    void SaveCameraValues()
    {
        if (BattleCamera is not { } camera)
            return;
        smoothMoveSpeed = camera.smoothMoveSpeed;
        targetFowardOffset = camera.targetFowardOffset;
    }

    void WidenView(ALocalPlayerCamera camera, ARemotePawn leader)
    {
        if (Battle?.StageSceneTable is not { } zone)
            return;
        zone.GetCameraZoomData(
            Hud?.UIZoomButton?.Value ?? true,
            out var offset,
            out var rotate,
            out var height,
            out var side,
            out var targetHeight,
            out var distance
        );
        var isBehind = Vectors.Angle(leader.ActorPosition - dashBeginPosition, leader.ActorDirection) < 90;
        camera.targetFowardOffset = isBehind ? -FarSpawnLookAhead : FarSpawnLookAhead;
        camera.SetChangeOffset(
            offset + camera.chainTagOffset,
            rotate,
            height + camera.chainTagHeight,
            side,
            targetHeight,
            distance,
            false,
            FarSpawnZoomSeconds
        );
        camera.isDisableUpdate = false;
    }

    protected override void Update_TagRemoteDashMove()
    {
        if (
            Hud is { IsPlayingChainSkillAnimation: true }
            || Hero.MyTagController is not { spawnMoveType: not ETagRemoteMoveType.None } tag
        )
            return;
        TickTagDashTime();
        if (tagDashWatchdogFired)
            return;
        if (tag.spawnMoveType == ETagRemoteMoveType.SpawnMove)
        {
            BeginSecondLeg(tag);
            return;
        }
        if (IsLegOver)
            NextAIState = VuzuAI_TagRemoteSkillWait;
        PlaceOnLeg();
    }

    /// <summary>Towards the target, until that is within the skill's reach.</summary>
    void BeginSecondLeg(UTagRemoteController tag)
    {
        tag.spawnMoveType = ETagRemoteMoveType.TargetMove;
        dashBeginPosition = DashNextPosition;
        var direction = UGameStatices.GetDirection2D(dashBeginPosition, tag.TagTargetDestination);
        var way = UGameStatices.GetDistance2D(dashBeginPosition, tag.TagTargetDestination);
        var length = Math.Max(0, way - SkillReach - Hero.NavRadius);
        Hero.ActorPosition = dashBeginPosition;
        Hero.ActorDirection = direction;
        DashNextPosition = dashBeginPosition + direction * length;
        if (length > 0)
        {
            flowDashTime = 0;
            dashTotalTime = length / DashSpeed;
            PlayIfKnown(Battle?.gameplayRes.tagDashAnimName);
        }
        else
            flowDashTime = dashTotalTime = 1;
    }

    // --- the pose before the skill ---

    /// <returns>The effect on the hero.</returns>
    SceneObject? BeginPose()
    {
        NavMovement?.isChainSkillTagMove = true;
        Hero.DisableDefaultAnim = true;
        Hero.RestartDefaultAction();
        chainSkillWaitTime = 0;
        Battle?.OnStartChainSkillCamera(Hero);
        var effect = Hero.AttachEffect(Templates.Find(PoseEffect), UGameStatices.CONST_CHA_CenterBone);
        Hud?.ShowChainSkillBG(true);
        return effect;
    }

    /// <summary>Counts this frame, in real time.</summary>
    bool HasPosedLongEnough() => (chainSkillWaitTime += (float)Clock.RealDelta) > (BattleCamera?.chainDelayTime ?? 0);

    void ShowHeroAlone()
    {
        // Otherwise, for one frame more, they would show what hangs on those who are hidden now.
        LeaveSkillCamera();
        Hud?.ShowChainSkillBG(false);
        BattleCamera?.ActiveSkillLayer();
        // The film's own backdrop comes a few frames later, and the picture must not flash black until then.
        Hero.OnChangeCameraBgStart(Palette.Plum);
        Battle?.OnStartChainSkillHiddenCharacter(Hero);
    }

    void EndPose()
    {
        Battle?.OnEndChainSkillCamera(smoothMoveSpeed, targetFowardOffset);
        Hero.DisableDefaultAnim = false;
        NavMovement?.isChainSkillTagMove = false;
        Hud?.ShowChainSkillBG(false);
        LeaveSkillCamera();
        UGameplayInfo.SetLooseEffectsLayer(UGameStatices.CONST_LAYER_ACTOR_SKILL);
    }

    protected override void Enter_ChainSkillWait(EVuzuAIState inPrevState)
    {
        SaveCameraValues();
        BeginPose();
        EnterSkillCamera();
    }

    protected override void Update_ChainSkillWait()
    {
        if (!HasPosedLongEnough())
            return;
        ShowHeroAlone();
        NextAIState = VuzuAI_Skill;
    }

    protected override void Leave_ChainSkillWait(EVuzuAIState inNextState) => EndPose();

    protected override void Enter_TagRemoteSkillWait(EVuzuAIState inPrevState)
    {
        Hero.OnBuffSystemShutdown();
        Hero.SetPassiveBuffAll();
        // Some skills do more for a hero who wears a shield.
        if (Leader?.MyActiveSkillBuff is { } party && party.GetAppliedShieldType(false) is >= 0 and var kind)
            if (party.GetAppliedOnceBuff(kind) is { } shield)
                Hero.MyActiveSkillBuff?.SetCopyOnceBuffData(shield);
        BeginPose()?.SetLayerBelow(Layers.Named(UGameStatices.CONST_LAYER_ACTOR_SKILL));
        Hud?.OnCahinSkillAnimation(Hero);
    }

    protected override void Update_TagRemoteSkillWait()
    {
        BattleCamera?.isDisableUpdate = false;
        if (
            !HasPosedLongEnough()
            || HasBanner && Hud is { IsPlayChainAnimation: false } or { IsPlayingChainSkillAnimation: true }
        )
            return;
        NextAIState = VuzuAI_TagRemoteSkill;
    }

    protected override void Leave_TagRemoteSkillWait(EVuzuAIState inNextState)
    {
        if (inNextState == VuzuAI_TagRemoteSkill && Hero.IsChainSkillDirector())
            ShowHeroAlone();
        EndPose();
    }

    // --- the tag hero strikes and leaves ---

    protected override void Enter_TagRemoteSkill(EVuzuAIState inPrevState)
    {
        var target = Hero.GetEnemy()?.ActorPosition ?? Hero.MyTagController?.TagTargetDestination ?? Hero.ActorPosition;
        Hero.ActorDirection = UGameStatices.GetDirection2D(Hero.ActorPosition, target);
        // The whole battle waits for its end, so one that can't begin ends at once.
        if (!Hero.StartSkill(delegate_FinishedTagSkill))
            OnTagSkillFinished();
        if (Hero.IsChainSkillDirector())
            // The film begins at once: until then, the hero would stand before a bare backdrop.
            Hero.MyAnimComp?.UpdateAction();
        else
            UGameplayInfo.SetLooseEffectsLayer(UGameStatices.CONST_LAYER_Default);
    }

    public void OnTagSkillFinished() => NextAIState = VuzuAI_TagRemoteHide;

    protected override void Leave_TagRemoteSkill(EVuzuAIState inNextState)
    {
        Hero.EndSkill(false);
        if (Leader?.MyVuzuAI?.IsAIState(VuzuAI_TagLeaderBackMove) == true)
            Leader.TagToDefaultPosition();
    }

    protected override void Enter_TagRemoteHide(EVuzuAIState inPrevState)
    {
        Hero.MyTagController?.EndAttackTagRemote();
        Hero.RestartDefaultAction();
        LeaveSkillCamera();
        if (Battle is not { } battle)
            return;
        if (battle.isTagChainSkill)
        {
            Hero.AttachEffect(battle.gameplayRes.tagHideEffect, UGameStatices.CONST_CHA_CenterBone);
            Hero.MyTagController?.SpawnDropItem();
        }
        else
            UGameStatices.SpawnEffect(
                battle.gameplayRes.tagSkillCancelEffect,
                Hero.ActorPosition,
                Quaternion.Identity,
                Vector3.One
            );
    }

    // --- the leader makes room, and comes back ---

    protected override void Enter_TagLeaderBackMove(EVuzuAIState inPrevState)
    {
        PlayIfKnown(Battle?.gameplayRes.tagHideAnimName);
        BeginTagDash(Hero.ActorPosition, Hero.TagTargetPosition);
        HoldForScriptedMove(true);
    }

    protected override void Update_TagLeaderBackMove()
    {
        TickTagDashTime();
        PlaceOnLeg();
    }

    protected override void Leave_TagLeaderBackMove(EVuzuAIState inNextState) => BattleCamera?.isDisableUpdate = false;

    protected override void Enter_TagLeaderFrontMove(EVuzuAIState inPrevState)
    {
        PlayIfKnown(Battle?.gameplayRes.tagDashAnimName);
        BeginTagDash(Hero.ActorPosition, Hero.TagCurrentPosition);
        HoldForScriptedMove(true);
    }

    protected override void Update_TagLeaderFrontMove()
    {
        BattleCamera?.isDisableUpdate = true;
        TickTagDashTime();
        if (IsLegOver && !tagDashWatchdogFired)
        {
            EndScriptedMove();
            NextAIState = VuzuAI_Idle;
        }
        PlaceOnLeg();
    }

    protected override void Leave_TagLeaderFrontMove(EVuzuAIState inNextState) => BattleCamera?.isDisableUpdate = false;
}
