using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>
/// Turns the moves of a unit into notifies on the right frames: who is struck by what, with the sounds and effects around it.
/// Effects, shots and bursts appear as soon as somebody has drawn their template; until then a shot strikes its target at once.
/// </summary>
/// <param name="weapon">Names the sounds and effects of its blows: a word of the hero's arms or the creature's body.</param>
/// <param name="cast">Names those of its skills.</param>
/// <param name="isBoss">Its skills take time to see and to dodge.</param>
sealed class Strikes(
    IReadOnlyList<Move> moves,
    SetTables.FigureRow figure,
    string weapon,
    string cast,
    bool isHero,
    bool isBoss,
    int hitSound,
    Func<string, bool> isDrawn
)
{
    /// <summary>Half the angle of a normal blow, in degrees.</summary>
    const float BlowAngle = 60;

    /// <summary>Reaches the whole party.</summary>
    const float OwnSide = 20;

    /// <summary>A boss swings this long before it strikes, in frames.</summary>
    const int BossWarning = 45;

    /// <summary>How long before the blow its swing is heard.</summary>
    const int Swing = 3;

    bool Shoots => figure.Reach == 0;

    public IEnumerable<AnimSetNotifyData> On(string action, int frames, int strike)
    {
        foreach (var blow in Rush(moves.Where(move => move.Rushes && move.Loop == action), frames))
            yield return blow;
        foreach (var move in moves)
        {
            if (!move.Starts.Contains(action) || strike == 0)
                continue;
            foreach (var notify in Around(move, strike))
                yield return notify;
            foreach (var notify in Blows(move, strike, strike + 2, friendly: true))
                yield return notify;
            if (!move.Rushes)
                foreach (var notify in Blows(move, strike, strike + 2, friendly: false))
                    yield return notify;
            // The next blow may begin before this one has been carried to its end.
            if (move.IsAttack && isHero && action != move.Starts[^1])
                yield return NotifyKinds.Create<NotifyNextAction>(frames - 10, frames - 9);
        }
    }

    /// <summary>
    /// A rush strikes each target once. Several skills may rush in the same action, so its blow chooses the abilities of all.
    /// </summary>
    IEnumerable<AnimSetNotifyData> Rush(IEnumerable<Move> rushes, int frames)
    {
        AbilityNotifyData? first = null;
        foreach (var blow in rushes.SelectMany(move => Blows(move, 1, frames - 2, friendly: false)))
        {
            first ??= blow;
            first.abilityIndex_1 |= blow.abilityIndex_1;
            first.abilityIndex_2 |= blow.abilityIndex_2;
            first.abilityIndex_3 |= blow.abilityIndex_3;
        }
        return first == null ? [] : [first];
    }

    IEnumerable<AnimSetNotifyData> Around(Move move, int strike)
    {
        if (!move.IsAttack)
        {
            if (cast != "")
                yield return Sound(1, $"cast_{cast}");
            if (Effect(1, $"fx/cast_{cast}", "Fx_Bottom") is { } glow)
                yield return glow;
            if (!isHero && move.Aim != null)
                foreach (var notify in Warning(strike))
                    yield return notify;
        }
        var swing = Math.Max(1, strike - Swing);
        yield return Sound(swing, $"swing_{weapon}");
        if (Effect(swing, $"fx/swing_{weapon}", "") is { } trail)
            yield return trail;
    }

    /// <summary>The game shows these only for strong monsters: a mark, the ground that will be struck, the moment to break it.</summary>
    IEnumerable<AnimSetNotifyData> Warning(int strike)
    {
        const int mark = 4;
        var speed = isBoss ? MathF.Min(1, strike / (float)BossWarning) : 1;
        yield return NotifyKinds.Create<NotifyPreSpot>(1, mark - 1);
        yield return NotifyKinds.Create<NotifySpraySkillDecal>(1, strike);
        var spot = NotifyKinds.Create<NotifySpot>(mark, strike - 1);
        spot.skillSpotTime = (strike - mark) / 30f / speed;
        yield return spot;
        if (speed == 1)
            yield break;
        var slow = NotifyKinds.Create<NotifyAnimSpeed>(1, strike - 1);
        slow.animSpeed = speed;
        yield return slow;
    }

    IEnumerable<AbilityNotifyData> Blows(Move move, int from, int to, bool friendly)
    {
        for (var group = 0; group < move.Abilities.Length; group++)
        {
            if (move.Abilities[group] is not { } ability || IsFriendly(ability) != friendly)
                continue;
            // Skills for the own side alone name their ability in both groups, and it shall arrive once.
            if (friendly && group == 0 && move.Abilities[1]?.id == ability.id)
                continue;
            // The second group of a normal attack is the burst with which some creatures end.
            if (!friendly && group == 1 && move.IsAttack)
                continue;
            var bursts = !move.IsAttack && moves.Any(m => m.IsAttack && m.Abilities[1]?.id == ability.id);
            var notify = friendly ? Sector(from, to, OwnSide, 180) : Blow(move, from, to);
            notify.targetType = (int)(friendly ? ETargetType.Target_Our : ETargetType.Target_Enemy);
            notify.abilityGroup = bursts ? 1 : group;
            notify.valueRate = move.IsAttack ? figure.Blow : 1;
            notify.stiffenTiming = isHero && !Shoots && !friendly;
            notify.abilityIndex_1 = ability.ability1_category != 0;
            notify.abilityIndex_2 = ability.ability2_category != 0;
            notify.abilityIndex_3 = ability.ability3_category != 0;
            notify.instAbilityIndex_1 = move.Instants[0];
            notify.instAbilityIndex_2 = move.Instants[1];
            notify.instAbilityIndex_3 = move.Instants[2];
            notify.useCondition_1 = move.Conditions[0];
            notify.useCondition_2 = move.Conditions[1];
            if (notify is HitNotifyData hit && !friendly)
                Impact(hit);
            yield return notify;
        }
    }

    static bool IsFriendly(UTable_ActiveSkillAbility ability) =>
        ability.ability1_category is ESkillAbilityCategory.Buff or ESkillAbilityCategory.Heal or ESkillAbilityCategory.Shield;

    AbilityNotifyData Blow(Move move, int from, int to)
    {
        var aim = move.Aim;
        if (move.IsAttack)
            return Shoots ? Shot(from, -1) : Sector(from, to, figure.Reach, BlowAngle);
        if (move.Rushes)
            return Box(from, to, figure.Reach, aim?.linear_width ?? 2);
        if (aim == null || move.HasOneTarget)
            return Shoots ? Shot(from, -1) : Shot(from, move.Distance + figure.Reach);
        if (aim.hit_check != EHitAreaType.Area)
            return Box(from, to, aim.linear_distance * 2, aim.linear_width);
        if (aim.drag_type == EDragableType.Character)
            return Sector(from, to, aim.area_far_distance, MathF.Min(180, aim.area_angle / 2f));
        return Shoots ? Burst(from, to, move.Distance + aim.area_far_distance) : Sector(from, to, aim.area_far_distance, 180);
    }

    static NotifyHit Sector(int from, int to, float reach, float angle)
    {
        var hit = NotifyKinds.Create<NotifyHit>(from, to);
        hit.FarDistance = reach;
        hit.Angle = angle;
        return hit;
    }

    static NotifyHit Box(int from, int to, float length, float width)
    {
        var hit = Sector(from, to, length, width / 2);
        hit.bCollisionBoxShape = true;
        return hit;
    }

    AbilityNotifyData Shot(int frame, float reach)
    {
        var template = $"fx/shot_{weapon}";
        if (Shoots && isDrawn(template))
        {
            var shot = NotifyKinds.Create<NotifyFireProjectile>(frame, frame);
            shot.projectileName = template;
            shot.isTargetDirection = true;
            return shot;
        }
        var hit = NotifyKinds.Create<NotifyTargetHit>(frame, frame);
        hit.hitDistance = reach;
        return hit;
    }

    /// <summary>Something that comes down where the skill was aimed; without a template for it, a wide blow up to there.</summary>
    AbilityNotifyData Burst(int from, int to, float reach)
    {
        const float angle = 25;
        var template = $"fx/burst_{cast}";
        if (!isDrawn(template))
            return Sector(from, to, reach, angle);
        var burst = NotifyKinds.Create<NotifyFireAreaExplosion>(from, from);
        burst.areaExplosionName = template;
        burst.isAutoTarget = true;
        return burst;
    }

    void Impact(HitNotifyData hit)
    {
        hit.soundFXTableID = hitSound;
        hit.hitDirFxScaleX = 1;
        hit.hitDirFxScaleY = 1;
        hit.hitDirFxScaleZ = 1;
        if (isDrawn($"fx/hit_{weapon}"))
        {
            hit.hitDirFXPrefabName = $"fx/hit_{weapon}";
            hit.hitDirBoneName = "Fx_Center";
        }
    }

    static NotifySound Sound(int frame, string name)
    {
        var sound = NotifyKinds.Create<NotifySound>(frame, frame);
        sound.soundName = AnimSetBuilder.SoundFolder + name;
        return sound;
    }

    NotifyEffect? Effect(int frame, string template, string bone)
    {
        if (!isDrawn(template))
            return null;
        var effect = NotifyKinds.Create<NotifyEffect>(frame, frame);
        effect.effectPrefabName = template;
        effect.attachDummyBoneName = bone;
        effect.scaleX = 1;
        effect.scaleY = 1;
        effect.scaleZ = 1;
        return effect;
    }
}
