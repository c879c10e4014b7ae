using Kestrin.Data;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Studio.AnimSets;

/// <summary>
/// Turns the moves of a unit into notifies on the right frames: who is struck by what, with the sounds and effects around it.
/// Effects, shots and bursts appear as soon as somebody has drawn their template; until then a shot strikes its target at once.
/// </summary>
/// <param name="weapon">Names the sounds and effects of its blows: a word of the hero's arms or the creature's body.</param>
/// <param name="cast">Names those of its skills.</param>
/// <param name="shout">What it cries as a skill begins; empty for nothing.</param>
/// <param name="isBoss">Its skills take time to see and to dodge.</param>
sealed class Strikes(
    IReadOnlyList<Move> moves,
    SetTables.FigureRow figure,
    string weapon,
    string cast,
    bool isHero,
    string shout,
    bool isBoss,
    int hitSound,
    Func<string, bool> isDrawn
)
{
    /// <summary>Half the angle of a normal blow, in degrees.</summary>
    const float BlowAngle = 60;

    /// <summary>Reaches the whole party.</summary>
    const float OwnSide = 20;

    /// <summary>A skill winds up this long, in frames: a hero has to run up and cast within that time.</summary>
    const int BossWarning = 90,
        MonsterWarning = 54;

    /// <summary>How long before the blow its swing is heard.</summary>
    const int Swing = 3;

    /// <summary>Bursts are drawn in two sizes; the wide one is for radii above this.</summary>
    const float WideBurst = 4;

    /// <summary>For how long a chain skill slows the world, in the world's own seconds.</summary>
    const float BlowSlowSeconds = .25f,
        RushSlowSeconds = .15f;

    /// <summary>How much faster a chain skill gets from its wind-up into its rush.</summary>
    const float RushHaste = 4;

    bool Shoots => figure.Reach == 0;

    /// <summary>Of what its skills throw; a creature without an element of its own throws stones.</summary>
    string Element => cast != "" ? cast : "stone";

    /// <param name="leap">Until this frame it gathers itself for the blow; 0 when that isn't known.</param>
    public IEnumerable<AnimSetNotifyData> On(string action, int frames, int strike, int leap)
    {
        foreach (var blow in Rush(moves.Where(move => move.Rushes && move.Loop == action), frames))
            yield return blow;
        // Frame 0 is passed only in the first round of a loop.
        if (moves.Any(move => move.Rushes && move.Loop == action && move.Starts.Any(IsChain)))
            yield return SlowMotion(0, RushSlowSeconds);
        foreach (var move in moves)
        {
            if (!move.Starts.Contains(action) || strike == 0)
                continue;
            if (action == ActionRule.ChainFilm)
                foreach (var notify in Film(strike))
                    yield return notify;
            if (IsChain(action))
                foreach (var notify in Climax(move, strike, frames))
                    yield return notify;
            foreach (var notify in Around(move, action, strike, leap))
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

    /// <summary>
    /// A chain skill takes the camera for its wind-up. All others are hidden until the camera is given back, so that happens before
    /// the blow.
    /// </summary>
    IEnumerable<AnimSetNotifyData> Film(int strike)
    {
        // At double speed the camera takes a fifth of a second to come back, and the swing is to be seen on the field.
        const float rigSeconds = 1.2f,
            margin = .3f;
        // From the very first frame: until then, the hero is seen from behind before a bare backdrop.
        var camera = NotifyKinds.Create<NotifyCameraAnim>(0, 0);
        camera.camAnimPrefabName = "camera/chain_skill";
        // It cuts to the hero and back: on its way, the camera would look past the hero.
        camera.blendInTime = camera.blendOutTime = 0;
        camera.duration = (strike + 1) / 30f - margin;
        camera.camAnimSpeed = rigSeconds / camera.duration;
        yield return camera;

        var backdrop = NotifyKinds.Create<NotifyChangeBgColor>(0, 0);
        (backdrop.r, backdrop.g, backdrop.b, backdrop.a) = Engine.Palette.Plum;
        yield return backdrop;

        // The same words as when the hero was summoned.
        var voice = NotifyKinds.Create<NotifyVoice>(1, 1);
        voice.tableID = figure.Unit;
        yield return voice;
        if (!isDrawn($"fx/rays_{Element}"))
            yield break;
        // The end of the film removes them.
        var rays = NotifyKinds.Create<NotifyEffectLife>(0, strike);
        rays.effectPrefabName = $"fx/rays_{Element}";
        rays.attachDummyBoneName = "Fx_Center";
        rays.bAttachToBoneDirectly = true;
        rays.scaleX = rays.scaleY = rays.scaleZ = 1;
        yield return rays;
    }

    static bool IsChain(string action) => action is ActionRule.ChainSkill or ActionRule.ChainFilm;

    /// <summary>A chain skill gathers its power, and its blow slows the world and shakes it. A rush has its blow still to come.</summary>
    IEnumerable<AnimSetNotifyData> Climax(Move move, int strike, int frames)
    {
        // Loose effects are hidden with everybody else.
        if (Effect(2, $"fx/aura_{Element}", "Fx_Bottom") is { } aura)
        {
            aura.bAttachToBoneDirectly = true;
            yield return aura;
        }
        yield return Shake(strike, "heavy", 1);
        if (!move.Rushes)
        {
            yield return SlowMotion(strike + 1, BlowSlowSeconds);
            yield break;
        }
        var haste = NotifyKinds.Create<NotifyAnimSpeed>(strike, frames);
        haste.animSpeed = RushHaste;
        yield return haste;
    }

    static NotifyChainSkillGameSpeed SlowMotion(int frame, float seconds)
    {
        var slow = NotifyKinds.Create<NotifyChainSkillGameSpeed>(frame, frame);
        slow.duration = seconds;
        return slow;
    }

    IEnumerable<AnimSetNotifyData> Around(Move move, string action, int strike, int leap)
    {
        if (!move.IsAttack)
        {
            if (cast != "")
                yield return Sound(1, $"cast_{cast}");
            if (shout != "" && action != ActionRule.ChainFilm)
                yield return Cry(1, shout);
            if (Effect(1, $"fx/cast_{cast}", "Fx_Bottom") is { } glow)
                yield return glow;
            if (!isHero)
                foreach (var notify in Warning(move, strike, leap > 0 ? leap : strike - 1))
                    yield return notify;
            if (Sweep(move, action, strike) is { } sweep)
                yield return sweep;
            if (Spirit(move, strike) is { } spirit)
                yield return spirit;
            if (Hurts(move) && !IsChain(action))
                yield return isBoss ? Shake(strike, "heavy", .6f) : Shake(strike, "critical", 1);
        }
        var swing = Math.Max(1, strike - Swing);
        yield return Sound(swing, $"swing_{weapon}");
        if (!Shoots && Hurts(move) && Arc(swing, action, move.IsAttack) is { } arc)
            yield return arc;
    }

    static bool Hurts(Move move) => move.Abilities.Any(ability => ability != null && !IsFriendly(ability));

    /// <summary>The blows of a combination come from above and from below in turn; a skill's is larger.</summary>
    NotifyEffect? Arc(int frame, string action, bool isAttack)
    {
        if (Effect(frame, $"fx/swing_{weapon}", "", MathF.Min(figure.Carry, 3) * (isAttack ? .55f : .7f)) is not { } arc)
            return null;
        arc.offsetY = figure.Height / 2;
        arc.rotationZ = action switch
        {
            "Attack_02" => 105,
            "Attack_03" => -110,
            _ => -70,
        };
        return arc;
    }

    /// <summary>Shows the ground that a skill strikes from where its caster stands. One that lands elsewhere shows itself.</summary>
    NotifyEffect? Sweep(Move move, string action, int strike)
    {
        if (!Hurts(move))
            return Effect(strike, $"fx/blast_{Element}", "", IsChain(action) ? 4 : 2);
        if (move is not { Aim: { drag_type: EDragableType.Character } aim, HasOneTarget: false, Rushes: false })
            return null;
        if (aim is { hit_check: EHitAreaType.Area, area_angle: >= 180 })
            return Effect(strike, $"fx/blast_{Element}", "", aim.area_far_distance);
        var gust =
            aim.hit_check == EHitAreaType.Area
                ? Effect(strike - 1, $"fx/gust_{Element}", "", aim.area_far_distance)
                : Effect(strike - 1, $"fx/jet_{Element}", "", aim.linear_distance * 2);
        gust?.offsetY = .8f;
        return gust;
    }

    /// <summary>Flies ahead to where the skill will burst.</summary>
    NotifyFireSpiritPawn? Spirit(Move move, int strike)
    {
        const int flight = 14;
        if (!isDrawn($"fx/spirit_{Element}") || !Hurts(move) || move is not { Aim.drag_type: not EDragableType.Character })
            return null;
        var frame = Math.Max(1, strike - flight);
        var spirit = NotifyKinds.Create<NotifyFireSpiritPawn>(frame, frame);
        spirit.spiritPawnPrefabName = $"fx/spirit_{Element}";
        spirit.startAnim = "Fly";
        spirit.offsetY = figure.Height * .6f;
        spirit.offsetZ = figure.Radius;
        spirit.scaleX = spirit.scaleY = spirit.scaleZ = 1;
        return spirit;
    }

    /// <summary>
    /// A monster winds up. The game shows the rest only for strong ones: a mark, the ground that will be struck, and the moment to
    /// break its guard. One blow stops a rush; any other skill goes on until the guard is down, and automatic play waits for those.
    /// </summary>
    IEnumerable<AnimSetNotifyData> Warning(Move move, int strike, int leap)
    {
        const int mark = 2;
        // It gathers itself slowly, and then strikes as fast as ever: slowed as well, a leap would float.
        var speed = MathF.Min(1, leap / (float)((isBoss ? BossWarning : MonsterWarning) - (strike - leap)));
        var seconds = ((leap - mark) / speed + (strike - 1 - leap)) / 30;
        yield return NotifyKinds.Create<NotifyPreSpot>(1, mark);
        if (move.Aim != null)
            yield return NotifyKinds.Create<NotifySpraySkillDecal>(1, strike);
        if (move.Rushes)
        {
            var spot = NotifyKinds.Create<NotifySpot>(mark, strike - 1);
            spot.skillSpotTime = seconds;
            yield return spot;
        }
        else
        {
            var spot = NotifyKinds.Create<NotifySpotNC>(mark, strike - 1);
            spot.skillSpotTime = seconds;
            yield return spot;
        }
        if (speed == 1)
            yield break;
        var slow = NotifyKinds.Create<NotifyAnimSpeed>(1, leap);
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
            return Shoots ? Shot(from, isBoss ? "aimed" : "shot") : Sector(from, to, figure.Carry, BlowAngle);
        if (move.Rushes)
            return Box(from, to, figure.Carry, aim?.linear_width ?? 2);
        if (aim == null || move.HasOneTarget)
            return Shoots ? Shot(from, isHero ? "aimed" : "shot") : AtTarget(from, move.Distance + figure.Carry);
        if (aim.hit_check != EHitAreaType.Area)
            return Box(from, to, aim.linear_distance * 2, aim.linear_width);
        if (aim.drag_type == EDragableType.Character)
            return Sector(from, to, aim.area_far_distance, MathF.Min(180, aim.area_angle / 2f));
        return Burst(from, aim.area_far_distance)
            ?? (
                Shoots
                    ? Sector(from, to, move.Distance + aim.area_far_distance, 25)
                    : Sector(from, to, aim.area_far_distance, 180)
            );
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

    /// <param name="kind">A "shot" strikes the first in its way, an "aimed" one is larger and strikes only its target.</param>
    AbilityNotifyData Shot(int frame, string kind)
    {
        if (Array.Find([$"fx/{kind}_{weapon}", $"fx/{kind}_{Element}"], name => isDrawn(name)) is not { } template)
            return AtTarget(frame, -1);
        var shot = NotifyKinds.Create<NotifyFireProjectile>(frame, frame);
        shot.projectileName = template;
        shot.isTargetDirection = true;
        shot.offsetPosY = .15f;
        shot.offsetPosZ = figure.Radius;
        return shot;
    }

    static NotifyTargetHit AtTarget(int frame, float reach)
    {
        var hit = NotifyKinds.Create<NotifyTargetHit>(frame, frame);
        hit.hitDistance = reach;
        return hit;
    }

    /// <summary>Something that goes off where the skill was aimed; nothing without a template for it.</summary>
    AbilityNotifyData? Burst(int frame, float radius)
    {
        var template = $"fx/burst_{Element}{(radius > WideBurst ? "_wide" : "")}";
        if (!isDrawn(template))
            return null;
        var burst = NotifyKinds.Create<NotifyFireAreaExplosion>(frame, frame);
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

    internal static NotifySound Sound(int frame, string name)
    {
        var sound = NotifyKinds.Create<NotifySound>(frame, frame);
        sound.soundName = AnimSetBuilder.SoundFolder + name;
        return sound;
    }

    /// <summary>One of three takes, as loud as the player wants voices.</summary>
    internal static NotifyCommonVoice Cry(int frame, string name)
    {
        var voice = NotifyKinds.Create<NotifyCommonVoice>(frame, frame);
        voice.voice1Name = AnimSetBuilder.SoundFolder + name;
        voice.voice2Name = $"{voice.voice1Name}-2";
        voice.voice3Name = $"{voice.voice1Name}-3";
        return voice;
    }

    static NotifyCameraShake Shake(int frame, string name, float scale)
    {
        var shake = NotifyKinds.Create<NotifyCameraShake>(frame, frame);
        shake.shakePrefabName = $"camera/shake_{name}";
        shake.shakeScale = scale;
        return shake;
    }

    NotifyEffect? Effect(int frame, string template, string bone, float size = 1)
    {
        if (!isDrawn(template))
            return null;
        var effect = NotifyKinds.Create<NotifyEffect>(frame, frame);
        effect.effectPrefabName = template;
        effect.attachDummyBoneName = bone;
        effect.scaleX = size;
        effect.scaleY = size;
        effect.scaleZ = size;
        return effect;
    }
}
