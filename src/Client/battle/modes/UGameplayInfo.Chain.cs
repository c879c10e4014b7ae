using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What a chain skill does to the battle: it takes HUD and camera, hides the others, and lets nobody die before its end.</summary>
public partial class UGameplayInfo
{
    readonly List<APawn> postChainDiePawns = [];

    /// <summary>Who is out of sight for the film. A monster that leaves the scene's list meanwhile must be shown again, too.</summary>
    readonly List<APawn> hiddenForChainSkill = [];

    /// <summary>The camera leaves out the scenery and all but the hero.</summary>
    public bool IsHeroShownAlone { get; private set; }

    /// <summary>A chain skill is running.</summary>
    public bool isTagChainSkill { get; set; }
    public bool IsActiveChainSkill => isTagChainSkill;

    /// <summary>Its film has the camera.</summary>
    public bool isChainSkillCamera { get; set; }

    /// <summary>A tutorial keeps the chain skill for later.</summary>
    public bool IsTutorialChainSkill { get; set; }

    /// <summary>Who has started the last one.</summary>
    public ARemotePawn? ActuatorChainSkillPawn { get; set; }

    // What a chain gauge gains from a blow that is given, and from damage that is taken.
    public int Attack_Chaingauge_Recovery { get; protected set; }
    public int Damage_Chaingauge_Recovery { get; protected set; }

    public virtual void StartChainSkill(ARemotePawn inActuator)
    {
        UGameStatices.Play2DSound(USoundDefine.ESoundID.ChainSkillStart);
        ActuatorChainSkillPawn = inActuator;
        inActuator.chainCameraEffect.ForEach(World.Destroy);
        inActuator.chainCameraEffect.Clear();
        inActuator.chainCameraSkipFrame = 0;
        inActuator.isChainSkillCameraSkip = false;
        isTagChainSkill = true;
        inActuator.LeaderPawnForRemote?.SetChainGauge(0, true);
        // The HUD comes back before the tag hero has left, and the empty gauge must not look ready then.
        if (inActuator.IsTagRemote)
            inActuator.LeaderPawnForRemote?.ChainGaugeUI?.SetChangeChainGauge(UIChainGauge.EChainGaugeState.EInactive, 0);
        ShowHudBesideChainSkill(false);
        if (UInGamePlayerData.instance is { } stage)
            stage.useChainCount++;
    }

    public virtual void EndChainSkill(ARemoteLeaderPawn inLeader)
    {
        if (localCamera?.CameraAnimMod is { } film)
            film.AddCameraAnimDuration(-film.CameraAnimTimeRemaining);
        // A skill without a film, or one that was broken off, has no camera whose end would show the others again.
        if (IsHeroShownAlone)
            OnFinishedChainSkillCamera();
        OnFinishedChainSkillKillPawns();
        inLeader.OnInactive_ChainGauge();
        ShowHudBesideChainSkill(true);
        gameplayHUD?.ShowChainSkillBG(false);
        gameplayHUD?.IsPlayChainAnimation = false;
    }

    void ShowHudBesideChainSkill(bool isShown)
    {
        gameplayHUD?.SetHideDefaultUI(EPanelLock.ChainSkill, !isShown);
        gameplayHUD?.ChainSkillVisualControl(isShown);
    }

    /// <summary>Breaks a running one off, when the player gives up.</summary>
    public void StopChainSkill()
    {
        if (!isTagChainSkill || ActuatorChainSkillPawn.Alive() is not { } actuator)
            return;
        if (ChainSkillTagHero is { MyTagController: { } tag } hero)
        {
            if (hero.MyVuzuAI is UVuzuAI_Remote ai && ai.IsAIState(EVuzuAIState.VuzuAI_TagRemoteDashMove))
                ai.ForceFinishTagDash();
            hero.UnReserveSkill(true);
            // Leaving its state gives back the camera.
            hero.MyVuzuAI?.ForceNextAIState = EVuzuAIState.VuzuAI_Idle;
            localCamera?.DisableSkillCamera();
            tag.EndAttackTagRemote();
            tag.FinishedTagRemote();
        }
        if (actuator.LeaderPawnForRemote is { } leader)
            EndChainSkill(leader);
        OnFinishedChainSkillCamera();
    }

    // --- deaths that wait ---

    public virtual void AddChainSkillDiePawn(APawn inPawn) => postChainDiePawns.Add(inPawn);

    public virtual void OnFinishedChainSkillKillPawns()
    {
        if (isTagChainSkill)
            return;
        APawn[] fallen = [.. postChainDiePawns];
        postChainDiePawns.Clear();
        foreach (var pawn in fallen)
            pawn.Alive()?.OnDie();
    }

    // --- the camera ---

    /// <summary>Goes close to the hero for its pose.</summary>
    public virtual void OnStartChainSkillCamera(ARemotePawn inRemote)
    {
        if (localCamera is not { } camera || StageSceneTable == null)
            return;
        var isOut = gameplayHUD?.UIZoomButton?.Value ?? true;
        StageSceneTable.GetCameraZoomData(isOut, out _, out var rotate, out _, out _, out var targetHeight, out var distance);
        camera.targetFowardOffset = 0;
        camera.smoothMoveSpeed = camera.chainSmoothMoveSpeed;
        camera.SetChangeOffset(
            camera.chainCamOffset,
            rotate,
            camera.chainCamHeight,
            0,
            // A giant's stage looks so high that from near the hero would stand below the picture.
            Math.Min(targetHeight, inRemote.NavHalfHeight),
            distance,
            false,
            ZoomSeconds
        );
        camera.SetChangeTarget(inRemote.Transform, true);
    }

    public virtual void OnEndChainSkillCamera(float inSmoothMoveSpeed, float inTargetFowardOffset)
    {
        if (localCamera is not { } camera)
            return;
        // The film takes the camera in a moment, and until then it must not look past the hero.
        if (GetLocalLeaderRemote() is { } leader)
            camera.SetChangeTarget(leader.Transform, immediately: !IsHeroShownAlone);
        if (gameplayHUD?.UIZoomButton != null)
            OnCameraZoom();
        else
            Zoom(UClientGameDataUtil.clientData.binGameplay_CameraZoomOut, immediately: false);
        camera.smoothMoveSpeed = inSmoothMoveSpeed;
        camera.targetFowardOffset = inTargetFowardOffset;
    }

    public virtual void OnStartChainSkillHiddenCharacter(ARemotePawn inRemote)
    {
        IsHeroShownAlone = true;
        foreach (var hero in GetRemotes(inRemote))
            if (hero is { IsTagRemote: false } && hero != inRemote)
                hiddenForChainSkill.Add(hero);
        hiddenForChainSkill.AddRange(SceneSpawnMonsters);
        foreach (var pawn in hiddenForChainSkill)
        {
            pawn.MyActorMatColor?.PushHiddenMesh();
            pawn.SetLayer(UGameStatices.CONST_LAYER_ACTOR_SKILL);
            (pawn as ARemotePawn)?.ShowBottomShadow(false);
        }
    }

    /// <summary>The film is over: field, HUD and all who were hidden come back.</summary>
    public virtual void OnFinishedChainSkillCamera()
    {
        if (!isChainSkillCamera && !IsHeroShownAlone)
            return;
        if (IsHeroShownAlone)
        {
            localCamera?.DeactiveSkillLayer();
            // The rays behind the hero last as long as the film, to the frame.
            ChainSkillTagHero?.OnEndEffectLife();
        }
        ShowHudBesideChainSkill(true);
        foreach (var pawn in hiddenForChainSkill)
        {
            if (!pawn.Lives())
                continue;
            pawn.MyActorMatColor?.PopHiddenMesh();
            pawn.SetLayer(UGameStatices.CONST_LAYER_ACTOR);
            (pawn as ARemotePawn)?.ShowBottomShadow(true);
        }
        hiddenForChainSkill.Clear();
        isChainSkillCamera = IsHeroShownAlone = false;
        SetLooseEffectsLayer(UGameStatices.CONST_LAYER_Default);
    }

    /// <summary>Of effects and shots that hang on nobody: the film's camera doesn't see the layer "Actor Skill".</summary>
    public static void SetLooseEffectsLayer(string layerName)
    {
        var layer = Layers.Named(layerName);
        Effects.Root.SetLayerBelow(layer);
        foreach (var shot in World.FindAll<AProjectile>())
            shot.Object.SetLayerBelow(layer);
    }
}
