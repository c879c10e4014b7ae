/*
 * Turns what happens to a pawn into texts, sounds, effects and colours. A blow enters through
 * PostHittedEffect, which picks recoil, spark and sound and then hands the amount to
 * DrawDamageText; the texts of this class go through AddBattleText to the pawn's battleTextHUD.
 * The spark depends on HitResultData, so that record has to be filled before the blow is shown.
 * Styles and prefabs come from UGameplayInfo.instance, and where it, the text HUD or a component
 * is missing, the call shows nothing instead of failing. The remaining methods pass colours,
 * shadow, ring and layer on to the objects that carry them.
 */
using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What is seen and heard of what happens to a pawn.</summary>
public partial class APawn
{
    /// <summary>In place of a damage: the pawn is immune.</summary>
    public const int ImmuneDamage = -1;

    /// <summary>Seconds for which a text outlasts the pawn that it follows.</summary>
    const float HUDTextLinger = 2;

    /// <summary>
    /// How far its action carries its body from where it stands, as in a leap or a throw. What hangs over it goes along, but stays
    /// calm while it only sways, recoils or crouches.
    /// </summary>
    public Vector3 BodyShift
    {
        get
        {
            // A dead zone in metres for a pawn of scale 1; it grows with the pawn, so at scale 2
            // it is 0.7.
            const float calm = 0.35f;
            if (MyAnimComp?.rootBone.Alive() is not { } body)
                return Vector3.Zero;
            var way = body.Position - ActorPosition;
            // A root bone below the actor's position counts as level with it, so crouching never
            // pulls the texts down.
            way.Y = Math.Max(0, way.Y);
            // The dead zone is subtracted, not used as a mere threshold, so the shift grows from
            // zero without a jump. At scale 1, a root bone 1.35 straight above the actor's
            // position gives a shift of 1 upwards, and one 0.3 above gives none.
            return Vectors.Unit(way) * Math.Max(0, way.Length() - calm * ActorScale.X);
        }
    }

    /// <summary>The middle of the body, wherever its action carries it.</summary>
    public Vector3 BodyCenter => ActorCenterPosition + BodyShift;

    bool IsInFullBreak => MyActiveSkillBuff is { IsFullBreakTime: true };

    // --- texts ---

    public void DrawDamageText(APawn? inFromPawn, int inDamage, bool isCritical, EClientGameDataID inAttrType)
    {
        // ShowBattleText creates the HUD during PreStart_InitializeCSV, and just where a
        // UInGameHUDText exists.
        if (!battleTextHUD.Lives() || UGameplayInfo.instance?.gameplayUIRes is not { } styles)
            return;
        if (inDamage == ImmuneDamage)
            AddBattleText(
                Tables.GetGameStringTableText(TextKey.InGame_Resist_Immune),
                styles.Damage_Immune_Prefab,
                styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.Immune)
            );
        else if (inDamage == 0)
            AddBattleText("0", styles.Damage_Zero_Prefab, styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.Zero));
        // Immune and zero have had their text by now and end here; any other negative amount ends
        // here without one.
        if (inDamage < 1)
            return;

        var slot = SlotOf(inFromPawn);
        // The style of the number is looked up before anything critical is drawn, so without it
        // the critical word is left out too.
        if (styles.GetDamageFontPrefab(IsInFullBreak, isCritical, false, IsLocalPlayer, slot, inAttrType, false) is not { } font)
            return;
        if (isCritical)
            AddBattleText(
                Tables.GetGameStringTableText(TextKey.InGame_Critical_Text),
                styles.GetDamageFontPrefab(IsInFullBreak, true, false, IsLocalPlayer, slot, inAttrType, true),
                styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.Critical)
            );
        // A critical number takes one depth whatever its attribute; an ordinary one is layered by
        // attribute.
        var depth = isCritical ? styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.CriticalDmg) : styles.GetDamageFontDepth(inAttrType);
        AddBattleText(inDamage.ToString(), font, depth);
    }

    public void DrawHealText(int inHeal)
    {
        // The bone is sought in the skeleton itself, while AddBattleText places the text through
        // the overridable TextAnchor. A pawn without that bone therefore shows no heal, even if
        // its TextAnchor would offer another place.
        if (
            UGameplayInfo.instance?.gameplayUIRes is { Damage_Heal_Prefab: { } font } styles
            && GetBoneTransform(font.hudTextPivotName) != null
        )
            AddBattleText(inHeal.ToString(), font, styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.Heal));
    }

    /// <summary>A word such as "Miss".</summary>
    public void DrawStatusEffectText(APawn? inFromPawn, int inStringID)
    {
        if (inStringID == 0 || UGameplayInfo.instance?.gameplayUIRes is not { } styles)
            return;
        var font = styles.GetDamageFontPrefab(
            isBreak: false,
            isCritical: false,
            isMiss: true,
            IsLocalPlayer,
            SlotOf(inFromPawn),
            EClientGameDataID.ATTR_Neutral_DamageRate,
            isString: false
        );
        AddBattleText(Tables.GetGameStringTableText(inStringID), font, styles.GetDamageFontDepth(DAMAGE_FONT_DEPTH.Miss));
    }

    public void DeleteMyHUDText()
    {
        // The slot stays filled here; OnDestroyed clears the array.
        if (inGameHudTexts[0].Alive() is { } text)
            World.Destroy(text.Object, HUDTextLinger);
    }

    /// <summary>
    /// A missing style drops the text silently, so callers may pass on a lookup's result unchecked.
    /// The style also sets how long the text stays and on which bone it hangs.
    /// </summary>
    void AddBattleText(string text, UIBattleTextHUD_Options? font, int depth)
    {
        if (font != null)
            battleTextHUD.Alive()?.AddDetailText(text, font.duration, font, depth, TextAnchor(font.hudTextPivotName), 0);
    }

    /// <summary>Whose style the numbers of this attacker take; monsters take a leader's.</summary>
    static ETeamSlotType SlotOf(APawn? attacker) =>
        attacker switch
        {
            AMonsterPawn => ETeamSlotType.TeamSlot_Leader,
            ARemotePawn hero => hero.TeamSlotType,
            _ => ETeamSlotType.TeamSlot_INVALID,
        };

    // --- a blow arrives ---

    /// <summary>For every damage that gets through. The player's own heroes neither recoil nor spark.</summary>
    public void PostHittedEffect(APawn? inFromPawn, int inDamage, bool isCritical, int inHitSoundFXID)
    {
        if (UGameplayInfo.instance?.gameplayRes is not { } resources)
            return;
        if (!IsLocalPlayer)
        {
            if (!ignoreAnimRecoil)
                MyActorRecoil?.PlayActorRecoil();
            DrawTakeHitEffect(inFromPawn, isCritical);
        }
        // A full break outranks a critical hit, and both replace the blow's own sound, which is
        // the one played at the pawn's place.
        if (IsInFullBreak)
            UGameStatices.Play2DSound(
                Rng.Int(0, 3) switch
                {
                    0 => resources.takeHitBreakWeakTimeSoundFXClip_1,
                    1 => resources.takeHitBreakWeakTimeSoundFXClip_2,
                    _ => resources.takeHitBreakWeakTimeSoundFXClip_3,
                }
            );
        else if (isCritical)
            UGameStatices.Play2DSound(resources.takeCriticalHitSoundFXClip);
        else
            UGameStatices.PlaySoundFX(ActorPosition, inHitSoundFXID);
        DrawDamageText(inFromPawn, inDamage, isCritical, UGameStatices.GetAttributeBattleStyleType(inFromPawn, this));
    }

    public void DrawTakeHitEffect(APawn? inFromPawn, bool isCritical)
    {
        if (UGameplayInfo.instance?.gameplayRes is not { } resources)
            return;
        // The blow's own effect comes first, then that of a full break, which ignores
        // isDrawDefaultHitEffect; the default needs that flag.
        if (HitResultData.hitFXData is { Enable: true } own)
            DrawOwnHitEffect(inFromPawn, own);
        else if (IsInFullBreak)
            DrawUsualHitEffect(inFromPawn, resources.takeHitBreakWeakTimeFXPrefab, resources);
        else if (HitResultData.isDrawDefaultHitEffect)
            DrawUsualHitEffect(inFromPawn, resources.takeHitFXPrefab, resources);
        // Comes on top of whichever effect was chosen above, or alone if there was none.
        if (isCritical)
            SpawnHitEffect(resources.takeCriticalHitFXPrefab, ActorCenterPosition, ActorRotation);
    }

    void DrawOwnHitEffect(APawn? attacker, FHitFXData effect)
    {
        if (effect.bAttach)
        {
            UGameStatices.SpawnAttachEffect(effect.prefab, Object, effect.boneName, effect.offset, effect.rotation, effect.scale);
            return;
        }
        // The offset is given in the pawn's axes, so it is turned into the world's before it is
        // scaled and added to the bone's place.
        var place = GetBoneOrSelf(effect.boneName).Position + Transform.DirectionToWorld(effect.offset) * effect.scale;
        // Without a living attacker the effect faces where the pawn faces.
        var towards = attacker.Lives() ? UGameStatices.GetDirection2D(ActorPosition, attacker.ActorPosition) : ActorDirection;
        UGameStatices.SpawnEffect(effect.prefab, place, Angles.Look(towards) * effect.rotation, effect.scale);
    }

    /// <summary>Somewhere on the side from which the blow came.</summary>
    void DrawUsualHitEffect(APawn? attacker, SceneObject? template, UGameplayResourceDatas resources)
    {
        if (!attacker.Lives())
        {
            SpawnHitEffect(template, ActorCenterPosition, ActorRotation);
            return;
        }
        // X of the two limits is the distance from the centre towards the attacker, Y the height.
        // Both grow with the pawn: a roll of 0.5 at scale 2 becomes 1.
        var distance = Rng.Float(resources.takeHitOffsetMin.X, resources.takeHitOffsetMax.X) * ActorScale.X;
        var height = Rng.Float(resources.takeHitOffsetMin.Y, resources.takeHitOffsetMax.Y) * ActorScale.X;
        var towards = UGameStatices.GetDirection2D(ActorPosition, attacker.ActorPosition);
        SpawnHitEffect(template, ActorCenterPosition + towards * distance + Vector3.UnitY * height, Angles.Look(towards));
    }

    void SpawnHitEffect(SceneObject? template, Vector3 position, Quaternion rotation)
    {
        if (!template.Lives())
            return;
        var size = (this as AMonsterPawn)?.LevelMonsterTable.table?.hit_fx_scale ?? 1;
        // The template's own scale is kept as the base: 0.5 with a monster's hit_fx_scale of 2
        // gives 1. Pawns other than monsters, and monsters without a level row, use a factor of 1.
        UGameStatices.SpawnEffect(template, position, rotation, template.Transform.LocalScale * size);
    }

    // --- its colours ---

    public void TakeHitMaterialColor(bool isCritical) =>
        PushMaterialColor(isCritical ? EMatPriorityImpactType.TakeCriticalHit : EMatPriorityImpactType.TakeHit);

    /// <summary>
    /// MyActorMatColor exists from PreStart until OnDestroyed; outside that span the colour calls
    /// here do nothing.
    /// </summary>
    public void PushMaterialColor(EMatPriorityImpactType inType) => MyActorMatColor?.PushMaterialColor(inType);

    public void PopMaterialColor(EMatPriorityImpactType inType) => MyActorMatColor?.PopMaterialColor(inType);

    public void SetChangeRimLightColor(ERimColorPriority inType, bool isActive) =>
        MyActorMatColor?.SetChangeRimLightColor(inType, isActive);

    public void SetForceAlpha(float inAlpha) => MyActorMatColor?.SetForceAlpha(inAlpha);

    public void SetEnterColliderAmbient(AAmbientLight_Collider inAmbient) => MyActorMatColor?.SetEnterColliderAmbient(inAmbient);

    public void SetExitColliderAmbient(AAmbientLight_Collider? inAmbient, bool isForce) =>
        MyActorMatColor?.SetExitColliderAmbient(inAmbient, isForce);

    // --- below and around it ---

    public void ShowBottomShadow(bool isShow) => MyBottomShadow.Alive()?.SetActive(isShow);

    public void SetBottomShadowAlpha(float inAlpha) => SetMarkAlpha(MyBottomShadow, inAlpha);

    public void ShowBottomRing(bool isShow) => BottomRingObj.Alive()?.SetActive(isShow);

    public void SetBottomRingAlpha(float inAlpha) => SetMarkAlpha(BottomRingObj, inAlpha);

    static void SetMarkAlpha(SceneObject? mark, float alpha)
    {
        // Inactive renderers are searched too, so a hidden shadow or ring can be faded before it
        // is shown.
        if (mark.Alive()?.Below<MeshRenderer>(inactive: true)?.Material is not { } material)
            return;
        // Materials differ in which colour property they have. The colour is read from the same
        // property that is written, so its red, green and blue survive and the alpha alone
        // changes.
        var name = material.Has(MainColors.Tint) ? MainColors.Tint : MainColors.Plain;
        material.SetColor(name, material.GetColor(name).WithAlpha(alpha));
    }

    /// <summary>
    /// StrikeLayersOf builds its mask from the striker's layer, so this also changes which pawns
    /// its blows can find.
    /// </summary>
    public void SetLayer(string inLayerName) => Object.SetLayerBelow(Layers.Named(inLayerName));

    public void OnChangeCameraBgStart(Color inColor) =>
        UGameplayInfo.instance?.localCamera?.SetBgColor(inColor.R, inColor.G, inColor.B, inColor.A);

    // --- what only monsters and heroes show ---

    public virtual void DrawWeakBreak(APawn? inInstigator) { }

    public virtual void DrawResistWeakBreak(APawn? inInstigator, bool isNotify) { }

    public virtual void DrawReflect(APawn? inInstigator) { }

    public virtual void PlayBeAttackedVoice() { }
}
