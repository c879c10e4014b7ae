/*
 * Turns a row of the buff visual table into what a player sees and hears on a pawn. Start, loop,
 * cycle and end effects each work out a scale and go through Attach, words go through the longer
 * ShowWord, and sounds through PlaySound. Nothing is remembered here: loop and cycle effects are
 * handed back to the caller, who has to remove them, and a tint that was pushed has to be popped
 * with the same look. Rows may leave parts out, and such a part is skipped without affecting the
 * others.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;
using static Kestrin.Data.UStringDefine;

namespace Kestrin.Client.Battle;

/// <summary>Shows the words, effects and sounds of a buff's look on a pawn, for active, passive and instant buffs alike.</summary>
static class BuffVisuals
{
    public static void ShowWord(APawn pawn, UTable_BuffVisual look, float? delay = null)
    {
        // A string id of 0 means that the look has no word.
        if (look.ui_string != 0)
            ShowWord(pawn, look.ui_string, look.Text_Color, look.Effect_Color, delay);
    }

    public static void ShowResist(APawn pawn)
    {
        if (UGameplayInfo.instance?.gameplayRes is { } colours)
            ShowWord(pawn, (int)EStrID.InGame_Resist, colours.resistSkillColor, colours.resistSkillEffectColor, null);
    }

    public static void ShowWord(APawn pawn, int stringID, Color colour, Color outline, float? delay)
    {
        if (UIRootCHAStateText.instance is not { } words || UGameplayInfo.instance is not { } battle)
            return;
        var text = Tables.GetGameStringTableText(stringID);
        if (UGameStatices.IsNullString(text))
            return;
        var depth = battle.gameplayUIRes.GetDamageFontDepth(DAMAGE_FONT_DEPTH.State);
        // Null shows the word at once, while a delay of 0 still takes the delayed call.
        if (delay is { } seconds)
            words.AddStateTextDelay(pawn.HUDText_Target, text, colour, outline, depth, seconds);
        else
            words.AddStateText(pawn.HUDText_Target, text, colour, outline, depth);
    }

    public static void PlayStart(APawn pawn, UTable_BuffVisual look)
    {
        var scale = look.Start_effect_scale_vector * AttachScale(pawn);
        Attach(
            pawn,
            look.start_effect_prefeb,
            look.start_effect_bone,
            look.Start_effect_offset_vector,
            look.Start_effect_rotation_vector,
            scale
        );
        // Played whether or not an effect was attached, so a look may consist of a sound alone.
        PlaySound(pawn, look.start_effect_sound_id);
    }

    /// <param name="keepsSize">It is as large on a giant as on a mouse.</param>
    public static SceneObject? PlayLoop(APawn pawn, UTable_BuffVisual look, bool keepsSize)
    {
        // Dividing cancels the scale of the pawn that the effect hangs on: a scale of 2 on a pawn
        // of scale 4 becomes 0.5, which shows as 2 again. The pawn's attach_scale is left out in
        // this case.
        var scale = keepsSize
            ? look.Loop_effect_scale_vector / pawn.ActorScale
            : look.Loop_effect_scale_vector * AttachScale(pawn);
        return Attach(
            pawn,
            look.loop_effect_prefeb,
            look.loop_effect_bone,
            look.Loop_effect_offset_vector,
            look.Loop_effect_rotation_vector,
            scale
        );
    }

    public static SceneObject? PlayCycle(APawn pawn, UTable_BuffVisual look)
    {
        PlaySound(pawn, look.cycle_effect_sound_id);
        var scale = look.Cycle_effect_scale_vector * AttachScale(pawn);
        // The caller gets the effect so that it can replace the last one; ApplyCycle in
        // UActiveBuffBase destroys the old effect of the same stacking kind.
        return Attach(
            pawn,
            look.cycle_effect_prefeb,
            look.cycle_effect_bone,
            look.Cycle_effect_offset_vector,
            look.Cycle_effect_rotation_vector,
            scale
        );
    }

    public static void PlayEnd(APawn pawn, UTable_BuffVisual look)
    {
        var scale = look.End_effect_scale_vector * AttachScale(pawn);
        Attach(
            pawn,
            look.end_effect_prefeb,
            look.end_effect_bone,
            look.End_effect_offset_vector,
            look.End_effect_rotation_vector,
            scale
        );
        PlaySound(pawn, look.end_effect_sound_id);
    }

    public static void PushTint(APawn? pawn, UTable_BuffVisual? look)
    {
        if (look is { material_color_type: not EMatPriorityImpactType.None })
            pawn?.PushMaterialColor(look.material_color_type);
    }

    public static void PopTint(APawn? pawn, UTable_BuffVisual? look)
    {
        // Has to test the same as PushTint, so that a look that pushed nothing pops nothing. A
        // buff must therefore call this while it still has its look and its owner.
        if (look is { material_color_type: not EMatPriorityImpactType.None })
            pawn?.PopMaterialColor(look.material_color_type);
    }

    static float AttachScale(APawn pawn) => pawn.UnitVisualTable?.attach_scale ?? 1;

    static SceneObject? Attach(APawn pawn, string name, string bone, Vector3 offset, Vector3 angles, Vector3 scale)
    {
        // Null tells the caller that there is nothing to keep, either because the look names no
        // effect or because no template has that name.
        if (UGameStatices.IsNullString(name) || Templates.Find(name) is not { } template)
            return null;
        return UGameStatices.SpawnAttachEffect(
            template,
            pawn.Object,
            bone,
            offset,
            Angles.Turn(angles),
            template.Transform.LocalScale * scale
        );
    }

    static void PlaySound(APawn pawn, int id)
    {
        if (id != 0)
            UGameStatices.PlaySoundFX(pawn.ActorPosition, id);
    }
}
