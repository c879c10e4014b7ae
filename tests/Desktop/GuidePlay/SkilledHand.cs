using Kestrin.Client;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Tests;

/// <summary>
/// Presses the skills in a stage as a person can: saves those that break for a strong monster's weak moment, and those that hurt
/// for the time in which it is down. Small monsters are left to automatic play.
/// </summary>
sealed class SkilledHand
{
    /// <summary>Seconds that a person needs to see the ring, and from one skill to the next.</summary>
    const double Reaction = 0.5;

    static readonly ESkillEnumType[] fightersSkills = [ESkillEnumType.Main, ESkillEnumType.Sub];
    static readonly ESkillEnumType[] tagHerosSkills = [ESkillEnumType.ChainSkill];

    double nextSkillAt;
    bool wasWeak;

    /// <summary>Weak moments so far.</summary>
    public int Spots { get; private set; }

    /// <summary>The strong monster that is down now.</summary>
    public AMonsterPawn? Broken { get; private set; }

    public void AfterFrame()
    {
        if (UGameplayInfo.instance is not UGameplayInfo_Adventrue battle || UInGamePlayerData.instance is not { } stage)
            return;
        var strong = Array.FindAll(battle.SceneSpawnMonsters, monster => monster.GuardStackMaxPoint > 0);
        var weak = Array.Find(strong, monster => monster.IsSpotNCState || monster.IsBreakSpotState);
        Broken = Array.Find(strong, monster => monster.MyActiveSkillBuff is { IsFullBreakTime: true });
        if (weak != null && !wasWeak)
        {
            Spots++;
            nextSkillAt = Clock.RealTime + Reaction;
        }
        wasWeak = weak != null;

        stage.isAutoReserveSkill = strong.Length == 0;
        var mayPress = battle is { isTagChainSkill: false, gameplayHUD.IsPlayingCinematic: false } && !stage.IsGameplayOver;
        if (strong.Length > 0 && mayPress && Clock.RealTime >= nextSkillAt && UseOneSkill(battle, weak, Broken))
            nextSkillAt = Clock.RealTime + Reaction;
    }

    static bool UseOneSkill(UGameplayInfo_Adventrue battle, AMonsterPawn? weak, AMonsterPawn? broken)
    {
        foreach (var hero in battle.AllRemotePawns.OfType<ARemotePawn>())
        foreach (var type in hero.IsTagRemote ? tagHerosSkills : fightersSkills)
        {
            if (hero.MySkillSystemForRemote is not { } skills || !skills.IsAutoEnableReserveSkill(type))
                continue;
            var kind = skills.GetRemoteSkill(type)?.SkillAIType;
            if (kind is ESkillAIType.Heal or ESkillAIType.Buff)
                return hero.ReserveSkill(type, false);
            // The chain skill is the hardest blow, and worth more on a broken monster than against its guard.
            var strikesGuard = kind == ESkillAIType.Uncontrol && !hero.IsTagRemote;
            if ((broken ?? (strikesGuard ? weak : null)) is { } target)
                return hero.ReserveDragSkill(type, target, target.ActorPosition);
        }
        return false;
    }
}
