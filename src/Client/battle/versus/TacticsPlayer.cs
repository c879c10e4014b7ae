using Kestrin.Data;
using static Kestrin.Client.Battle.PVP_SkillSequenceData;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>Reserves the skills of one side of a versus battle as its tactics say, and remembers how far its sequence has come.</summary>
sealed class TacticsPlayer(UGameplayInfo battle)
{
    const int RankCount = 3;

    /// <summary>Seconds between two skills once a sequence repeats as its skills cool down.</summary>
    const float RepeatWait = 1;

    public PVP_TacticsData Tactics { get; } = new();

    /// <summary>The steps of the sequence that are switched on, and whose heroes are in the team.</summary>
    public List<SequenceParam> Steps { get; } = [];
    public bool HasSequence { get; set; }
    public SkillSequenceApplyType ApplyType { get; set; }
    public ESkillArrayType LastSkill { get; set; } = ESkillArrayType.Invalid;

    /// <summary>1 once the sequence has been run through.</summary>
    public int Passes { get; set; }

    public bool FollowsSequence => HasSequence && (ApplyType != SkillSequenceApplyType.PlayOnce || Passes == 0);
    public float FirstWait => HasSequence ? Steps[0].skillRemainTime : Basic.skillRemainTime;

    PVP_BasicAIData Basic => Tactics.basicAIData;

    public void Load(string text, UNetworkUserData owner, UNetworkTeamData? team)
    {
        Tactics.SetDefault();
        Tactics.SetData(text);
        Steps.Clear();
        Steps.AddRange(Tactics.skillSequenceData.sequenceList.Where(step => step.isEnable && HasHero(step.skillArrayType)));
        HasSequence = Steps.Count > 0;
        ApplyType = Tactics.skillSequenceData.applyType;

        bool HasHero(ESkillArrayType skill) =>
            UGameStatices.ConvertTeamSlotType(skill) is >= 0 and var slot && owner.FindUnitData(team?[slot] ?? 0) != null;
    }

    /// <summary>Counts this frame off the side's wait.</summary>
    bool MustWait(ARemoteLeaderPawn leader)
    {
        if (leader.RemainingAutoSkill <= 0)
            return battle.isTagChainSkill;
        leader.RemainingAutoSkill -= battle.ActorDeltaTime;
        return true;
    }

    /// <summary>
    /// Nothing while the hero has a skill reserved or running. The current skill is no sign of it: it stays when a stun drops a reservation.
    /// </summary>
    ARemotePawn? FreeHero(ARemoteLeaderPawn leader, ETeamSlotType slot) =>
        battle.GetRemotePawn(leader, slot) is { MySkillSystemForRemote.FlowSkillType: EFlowSkillType.None } hero ? hero : null;

    // --- by ranks and conditions ---

    public void ChooseByRank(ARemoteLeaderPawn leader)
    {
        if (!MustWait(leader) && (ChooseFor(leader, ETeamSlotType.TeamSlot_TagForLeader) || ChooseAmongFighters(leader)))
            leader.RemainingAutoSkill = Basic.skillRemainTime;
    }

    bool ChooseAmongFighters(ARemoteLeaderPawn leader)
    {
        var ranks = Basic.unitCollectSkillPriorityIndex;
        for (var rank = 0; rank < RankCount; rank++)
        for (var slot = 0; slot < ranks.Length; slot++)
            if (ranks[slot] == rank && ChooseFor(leader, (ETeamSlotType)slot))
                return true;
        return false;
    }

    /// <summary>Whether the hero in this slot has reserved a skill.</summary>
    public bool ChooseFor(ARemoteLeaderPawn leader, ETeamSlotType slot)
    {
        if (battle.isTagChainSkill || FreeHero(leader, slot) is not { } hero)
            return false;
        if (Basic.GetUnitSkillUseControlData(slot) is not { } control)
            return false;
        if (hero.IsTagRemote)
            return ReserveIfAllowed(hero, ESkillEnumType.ChainSkill, control);
        var first = (ESkillEnumType)control.slotPriorityIndex;
        var second = first == ESkillEnumType.Main ? ESkillEnumType.Sub : ESkillEnumType.Main;
        return ReserveIfAllowed(hero, first, control) || ReserveIfAllowed(hero, second, control);
    }

    static bool ReserveIfAllowed(ARemotePawn hero, ESkillEnumType skill, Unit_SkillUseControlData control)
    {
        var isAllowed = control.IsUsingConditionData(skill)
            ? hero.MySkillSystemForRemote?.IsAutoEnableReserveSkill(skill, control)
            : hero.MySkillSystemForRemote?.IsAutoEnableReserveSkill(skill);
        if (isAllowed != true)
            return false;
        hero.ReserveSkill(skill, false);
        return true;
    }

    // --- by the sequence ---

    public void ChooseBySequence(ARemoteLeaderPawn leader)
    {
        if (MustWait(leader) || Steps.Count == 0)
            return;
        var takesAnyReady = ApplyType == SkillSequenceApplyType.PlayRepeat_CoolTime && Passes != 0;
        if (!takesAnyReady && LastSkill == ESkillArrayType.Invalid)
        {
            ReserveStep(leader, Steps[0], WaitAfter(0));
            return;
        }
        var wait = takesAnyReady ? RepeatWait : WaitAfterSuccessor();
        for (var i = 0; i < Steps.Count; i++)
        {
            // A skill that the sequence names twice has two successors.
            var candidate =
                takesAnyReady ? Steps[i]
                : Steps[i].skillArrayType == LastSkill ? Steps[(i + 1) % Steps.Count]
                : null;
            if (candidate != null && ReserveStep(leader, candidate, wait))
                return;
        }
    }

    float WaitAfter(int step) => Steps[(step + 1) % Steps.Count].skillRemainTime;

    float WaitAfterSuccessor()
    {
        var last = Steps.Count - 1;
        while (last > 0 && Steps[last].skillArrayType != LastSkill)
            last--;
        return WaitAfter(last + 1);
    }

    bool ReserveStep(ARemoteLeaderPawn leader, SequenceParam step, float wait)
    {
        var skill = UGameStatices.ConvertSkillEnumType(step.skillArrayType);
        var hero = FreeHero(leader, UGameStatices.ConvertTeamSlotType(step.skillArrayType));
        if (hero?.MySkillSystemForRemote?.IsEnableReserveSkill(skill) != true)
            return false;
        hero.ReserveSkill(skill, false);
        LastSkill = step.skillArrayType;
        leader.RemainingAutoSkill = Passes != 0 && ApplyType == SkillSequenceApplyType.PlayOnce ? Basic.skillRemainTime : wait;
        if (Passes == 0 && LastSkill == Steps[^1].skillArrayType)
            Passes++;
        return true;
    }
}
