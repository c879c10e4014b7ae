using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Lets the tag hero fade in beside the leader, and out again when its AI is done. Its leaving ends the chain skill.</summary>
public sealed class UTagRemoteController : Component
{
    /// <summary>Seconds of fading in, in real time.</summary>
    const float tagSpawnAlphaBlendTime = 0.5f;

    /// <summary>Of each list of drops so many fall.</summary>
    const int DropsOfList = 2;

    /// <summary>Degrees from the leader's side at which a free place is looked for: behind, then half to either side.</summary>
    static readonly float[] spawnAngles = [-90, -45, -135];

    Action? delegate_ProcessShow;
    float flowHideAlphaTime,
        tagSpawnOffset,
        tagHideAlphaBlendTime;

    /// <summary>It has faded in.</summary>
    bool tagSpawnAlphaBlend;

    public ARemotePawn? OwnerRemote { get; private set; }

    /// <summary>For whom it has come.</summary>
    public ARemotePawn? ActuatorPawn { get; set; }
    public ETagRemoteMoveType spawnMoveType { get; set; }

    /// <summary>Where its dash begins, and what it dashes towards.</summary>
    public Vector3 SpawnedNextMovePosition { get; private set; }
    public Vector3 TagTargetDestination { get; set; }

    public void PreStart()
    {
        OwnerRemote = Get<ARemotePawn>();
        tagSpawnOffset = Tables.GetClientDataToFloat(EClientGameDataID.TAG_Spawn_Offset);
        tagHideAlphaBlendTime = Tables.GetClientDataToFloat(EClientGameDataID.TAG_Hide_BlendTime) / 1000;
    }

    public override void OnFrame() => delegate_ProcessShow?.Invoke();

    public override void OnDestroyed()
    {
        OwnerRemote = null;
        ActuatorPawn = null;
        delegate_ProcessShow = null;
    }

    // --- coming ---

    /// <summary>Nothing while it is on the field.</summary>
    public void SpawnTagRemote()
    {
        if (OwnerRemote is not { LeaderPawn: { } leader } hero || Object.ActiveSelf || UGameplayInfo.instance is not { } battle)
            return;
        flowHideAlphaTime = 0;
        tagSpawnAlphaBlend = false;
        hero.SetForceAlpha(0);
        Object.SetActive(true);

        ActuatorPawn = leader;
        hero.ActorPosition = SpawnedNextMovePosition = CalculateSpawnTagToTargetPosition(hero, leader, battle);
        spawnMoveType = ETagRemoteMoveType.SpawnMove;
        delegate_ProcessShow = UpdateAttack;

        hero.MyVuzuAI?.ForceNextAIState = EVuzuAIState.VuzuAI_Idle;
        hero.MyVuzuAI?.NextAIState = EVuzuAIState.VuzuAI_TagRemoteSpawn;
        hero.DisableDefaultAnim = true;
        hero.MyActorMatColor?.PopHiddenMesh();
        hero.ShowBottomShadow(true);
        hero.RestartDefaultAction();

        var strikesAtOnce = hero.IsEnableReserveSkill || battle.Kind.HasVersusRules;
        var effect = strikesAtOnce ? battle.gameplayRes.tagSpawnEffect : battle.gameplayRes.tagDragSpawnEffect;
        UGameStatices.SpawnEffect(effect, hero.ActorPosition, Quaternion.Identity, Vector3.One);
    }

    /// <summary>The first free place behind the leader, else the last one tried. Also turns the hero to the front.</summary>
    Vector3 CalculateSpawnTagToTargetPosition(ARemotePawn hero, ARemotePawn leader, UGameplayInfo battle)
    {
        var side = hero.InGameSpawnType == ESpawnActorType.Spawn_MatchRemote ? Vector3.UnitX : -Vector3.UnitX;
        var facing = Angles.Look(battle.GameplayDirection);
        hero.ActorDirection = -Towards(spawnAngles[0]);

        var place = Vector3.Zero;
        foreach (var angle in spawnAngles)
        {
            place = leader.ActorPosition + Towards(angle).Flat() * tagSpawnOffset;
            if (IsFree(place, hero, battle))
                break;
        }
        return place;

        Vector3 Towards(float angle) => Vector3.Transform(side, facing * Angles.Turn(0, angle, 0));
    }

    static bool IsFree(Vector3 place, ARemotePawn hero, UGameplayInfo battle)
    {
        foreach (var other in battle.GetRemotes(hero))
            if (
                other is { IsTagRemote: false }
                && UGameStatices.GetDistance2D(place, other.ActorPosition) < hero.NavRadius + other.NavRadius
            )
                return false;
        return battle.IsReachedNavPositionToObserver(place);
    }

    /// <summary>It waits for a skill that won't come: its aim was taken away, the party has fallen, or the battle is over.</summary>
    static bool IsCalledInVain(ARemotePawn hero) =>
        hero.MyVuzuAI is { currentAIState: EVuzuAIState.VuzuAI_TagRemoteSpawn, NextAIState: EVuzuAIState.VuzuAI_TagRemoteSpawn }
        && (
            UInGamePlayerData.instance is { IsGameplayOver: true }
            || !hero.IsReserveSkill && UGameplayInfo.instance?.draggableSkill.Alive() == null
        );

    void UpdateAttack()
    {
        if (OwnerRemote is { } hero && IsCalledInVain(hero))
        {
            hero.UnReserveSkill(true);
            // At once: the AI of a fallen party takes up no request.
            hero.MyVuzuAI?.ForceNextAIState = EVuzuAIState.VuzuAI_TagRemoteHide;
            return;
        }
        flowHideAlphaTime += (float)Clock.RealDelta;
        if (tagSpawnAlphaBlend)
            return;
        tagSpawnAlphaBlend = flowHideAlphaTime >= tagSpawnAlphaBlendTime;
        OwnerRemote?.SetForceAlpha(Math.Min(1, flowHideAlphaTime / tagSpawnAlphaBlendTime));
    }

    // --- leaving ---

    public void EndAttackTagRemote()
    {
        flowHideAlphaTime = 0;
        delegate_ProcessShow = UpdateHide;
    }

    void UpdateHide()
    {
        flowHideAlphaTime += (float)Clock.Delta;
        var isGone = flowHideAlphaTime >= tagHideAlphaBlendTime;
        if (isGone)
            delegate_ProcessShow = UpdateComplete;
        OwnerRemote?.SetForceAlpha(isGone ? 0 : 1 - flowHideAlphaTime / tagHideAlphaBlendTime);
    }

    void UpdateComplete() => FinishedTagRemote();

    public void FinishedTagRemote()
    {
        OwnerRemote?.ShowBottomShadow(false);
        Object.SetActive(false);
        if (OwnerRemote is not { } hero || UGameplayInfo.instance is not { isTagChainSkill: true } battle)
            return;
        delegate_ProcessShow = null;
        hero.SetEnemy(null);
        hero.DisableDefaultAnim = false;
        hero.DeactiveBulletTime();
        ActuatorPawn = null;
        spawnMoveType = ETagRemoteMoveType.None;
        battle.isTagChainSkill = false;
        hero.LeaderPawnForRemote?.OnFinishedChainSkill();
    }

    /// <summary>What its chain skill leaves behind for the party.</summary>
    public void SpawnDropItem()
    {
        if (OwnerRemote is not { MySkillSystemForRemote.ChainSkill.table: { } skill } hero)
            return;
        DropSome(skill.striker_drop_1, hero);
        DropSome(skill.striker_drop_2, hero);
    }

    static void DropSome(int[] list, ARemotePawn hero)
    {
        if (list.Length < UTable_RemoteSkill.MAX_DROP_ITEM || list.Contains(0))
            return;
        List<int> ids = [.. list.Take(UTable_RemoteSkill.MAX_DROP_ITEM)];
        while (ids.Count > DropsOfList)
            ids.RemoveAt(Rng.Int(0, ids.Count));
        foreach (var id in ids)
            ADropItem.Throw(Tables.GetMonsterDropTable(id), hero.ActorCenterPosition, hero.ActorRotation, hero.LeaderPawn);
    }
}
