/*
 * Settles competing requests to tint, rim-light or hide a pawn's body and writes the outcome into
 * its materials. OnCreated records the untinted look, OnPreStart fills the colour tables, and
 * PreStart_InitializeCSV drops old requests and repaints; pushes rely on the first two having run.
 * Colour requests are counted per type while rim requests are switches, and a change of winner
 * triggers the repaint. The ambient light lies beneath both: it is stored when a volume is entered
 * or left, and painted where no request covers it. Materials are changed in place, so a new tint
 * begins by undoing the last one.
 */
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Client.FShader_CharacterRimLight;
using static Kestrin.Data.EMatPriorityImpactType;

namespace Kestrin.Client.Battle;

/// <summary>On a unit's template: outside of tinting volumes it keeps its own colours, whatever the scene's light.</summary>
public sealed class UActorMaterialOption : Component
{
    public bool enable_FixOriginalColors;
}

/// <summary>
/// Tints a pawn's body. Many ask for a colour or a rim light at once; the request with the lowest number is shown, never a mixture,
/// and without any the ambient colours.
/// </summary>
public sealed class UActorMaterialColor : Component
{
    /// <summary>How a material looked before anything tinted it.</summary>
    sealed record Original(Material Material, Picture? Texture, Color Color, Color SpecColor, Rim Rim);

    readonly record struct Rim(Color Color, float Amp, float Exp);

    /// <summary>How much of a hit's colour is added to a boss's own.</summary>
    const float BossFlashShare = 0.14f;

    /// <summary>
    /// Open requests per type. The enum value is both index and rank, so the first entry that isn't
    /// zero wins: counts of 0, 0, 1, 2 show type 2, although type 3 has more requests.
    /// </summary>
    readonly int[] priorityMaterialCounts = new int[(int)Max];
    readonly Color[] priorityMaterialColors = new Color[(int)Max];
    readonly bool[] rimEnablePriority = new bool[(int)ERimColorPriority.Max];
    readonly Rim[] priorityRims = new Rim[(int)ERimColorPriority.Max];

    SkinnedRenderer? mainSkinnedMesh;

    /// <summary>By material slot; none for a slot with another shader than the figures', which keeps its own texture.</summary>
    Original?[] originals = [];
    Original? first;

    /// <summary>What a change of material has pushed out of the first slot.</summary>
    Material? replaced;
    /// <summary>
    /// Null where the template has no such component; the scene's light then applies as if the
    /// option were off.
    /// </summary>
    UActorMaterialOption? actorMaterialOption;
    AAmbientLight_Collider? ambientCollider;
    Color ambientMainColor = Color.White,
        ambientSpecColor = Color.White,
        ambientRimColor = Color.White;
    float ambiendRimEXP,
        currentAlpha = 1;

    /// <summary>Real seconds for which the flash of a hit still shows.</summary>
    float hitDuration = -1;
    EMatPriorityImpactType hitDurationType;
    int hiddenMeshCount;

    public EMatPriorityImpactType currImpactType { get; private set; }
    public ERimColorPriority currRimPriorityType { get; private set; }

    /// <summary>Who asks for <see cref="ChangeMaterial"/> sets these first.</summary>
    public Material? revMaterial { get; set; }
    /// <summary>
    /// Setting this paints nothing by itself. While ChangeMaterial is already the winner, pushing
    /// it again repaints nothing either; ReflashColorByNotify does.
    /// </summary>
    public Color revColor { get; set; } = Color.White;

    public float DefaultDiffusePower { get; set; } = 1;
    /// <summary>
    /// These read the look recorded at creation, from the first slot with a known shader, and not
    /// the tint shown now. The constants serve a body without such a slot.
    /// </summary>
    public Color MainColor => first?.Color ?? Color.White;
    public Color MainSpecColor => first?.SpecColor ?? Color.White;
    public Color MainRimColor => first?.Rim.Color ?? Color.White;
    public float MainRimExp => first?.Rim.Exp ?? 4;
    public float MainRimAmp => first?.Rim.Amp ?? 2;

    /// <summary>
    /// Empty once the mesh is missing or gone, which turns the painting loops into no-ops.
    /// ReplaceMaterial and RestoreMaterial assign through this property, so they need it to yield
    /// the array that the renderer draws from.
    /// </summary>
    Material[] Materials => mainSkinnedMesh.Alive()?.Materials ?? [];
    static UGameplayResourceDatas? Tuning => UGameplayInfo.instance?.gameplayRes;

    /// <summary>
    /// Has to run before anything tints the body, since whatever the materials hold now counts as
    /// the original look. ConvertAll keeps one entry per slot, nulls included, and OriginalOf
    /// depends on those matching indexes.
    /// </summary>
    public override void OnCreated()
    {
        mainSkinnedMesh = Below<SkinnedRenderer>();
        originals = Array.ConvertAll(Materials, Record);
        first = Array.Find(originals, original => original != null);
        actorMaterialOption = Get<UActorMaterialOption>();
    }

    static Original? Record(Material material)
    {
        if (material.Shader is not (Shaders.RimLight or Shaders.RimLightEmissive))
            return null;
        var rim = new Rim(material.GetColor(Name_RimColor), material.GetFloat(Name_RimAmp), material.GetFloat(Name_RimExp, 1));
        return new Original(material, material.MainPicture, material.Color, material.GetColor(Name_SpecColor), rim);
    }

    /// <summary>
    /// Hit colours depend on whether the pawn is the local player's, so that must be settled before
    /// this call. ChangeMaterial gets no entry because it is painted with revColor.
    /// </summary>
    public void OnPreStart()
    {
        if (Tuning is not { } res)
            return;
        var isOwn = Get<APawn>() is { IsLocalPlayer: true };
        var colors = priorityMaterialColors;
        colors[(int)None] = Color.White;
        colors[(int)InBufRange] = res.inBufRange_Color;
        colors[(int)WeakBreakTimeTakeHit] = res.weakBreakTakeHit_Color;
        colors[(int)DraggableSkillTarget] = res.draggableTarget_Color;
        colors[(int)TakeCriticalHit] = isOwn ? res.ourCriticalHit_Color : res.enemyCriticalHit_Color;
        colors[(int)TakeHit] = isOwn ? res.ourDefaultHit_Color : res.enemyDefaultHit_Color;
        colors[(int)Freezing] = res.freezing_Color;
        colors[(int)ElectricShock] = res.electricShock_Color;
        colors[(int)Burning] = res.burning_Color;
        colors[(int)Bleeding] = res.bleeding_Color;
        colors[(int)Poisoning] = res.poisoning_Color;

        SetRim(ERimColorPriority.None, Color.White, 1, 1);
        SetRim(
            ERimColorPriority.SkillImmune_Red,
            res.skillImmuneRed_RimColor,
            res.skillImmuneRed_RimAMP,
            res.skillImmuneRed_RimEXP
        );
        SetRim(
            ERimColorPriority.SkillImmune_Blue,
            res.skillImmuneBlue_RimColor,
            res.skillImmuneBlue_RimAMP,
            res.skillImmuneBlue_RimEXP
        );
        SetRim(ERimColorPriority.SkillImmune_NC, res.skillImmuneNC_RimColor, res.skillImmuneNC_RimAMP, res.skillImmuneNC_RimEXP);
        SetRim(ERimColorPriority.ReserveSkill, res.revSkill_RimColor, res.revSkill_RimAMP, res.revSkill_RimEXP);

        void SetRim(ERimColorPriority type, Color color, float amp, float exp) =>
            priorityRims[(int)type] = new Rim(color, amp, exp);
    }

    /// <summary>The pawn begins a new life.</summary>
    public void PreStart_InitializeCSV()
    {
        // Both winners must be None before the ambient light is reset below, because TakeAmbient
        // paints only what no request covers. RestoreMaterial comes before it too, so that the
        // paint reaches the body's own first material and not a replacement.
        currImpactType = None;
        currRimPriorityType = ERimColorPriority.None;
        hitDuration = -1;
        hitDurationType = None;
        Array.Clear(priorityMaterialCounts);
        Array.Clear(rimEnablePriority);
        RestoreMaterial();
        SetExitColliderAmbient(null, isForce: true);
        ResetHiddenMesh();
        ReflashHiddenMesh();
    }

    public override void OnFrame()
    {
        if (hitDuration <= 0)
            return;
        // The time runs on while a lower-numbered request covers the flash. The hit is then popped
        // unseen and doesn't reappear when that request ends.
        hitDuration -= (float)Clock.RealDelta;
        if (hitDuration <= 0)
            PopMaterialColor(hitDurationType);
    }

    // --- the body's colour ---

    public void PushMaterialColor(EMatPriorityImpactType inType)
    {
        if (inType is <= None or >= Max)
            return;
        var counts = priorityMaterialCounts;
        // The two kinds of hit share one flash, so the newer replaces the older whatever their
        // ranks. A TakeHit during a critical flash leaves counts of 0 and 1, and the colour
        // changes at once.
        if (inType is TakeCriticalHit or TakeHit)
            counts[(int)TakeCriticalHit] = counts[(int)TakeHit] = 0;
        // These two types are held at 1, so a single pop ends them however often they were pushed.
        // Other types need a pop for each push.
        counts[(int)inType] = inType is ChangeMaterial or DraggableSkillTarget ? 1 : counts[(int)inType] + 1;
        ReflashMaterialColor();
    }

    public void PopMaterialColor(EMatPriorityImpactType inType)
    {
        // A pop without a push is ignored. A count of -1 would differ from zero and win as if it
        // were a request.
        if (inType is <= None or >= Max || priorityMaterialCounts[(int)inType] == 0)
            return;
        priorityMaterialCounts[(int)inType]--;
        ReflashMaterialColor();
    }

    public void ReflashMaterialColor()
    {
        // Without requests the search gives -1, which Max turns into 0, the index of None.
        var winner = (EMatPriorityImpactType)Math.Max(0, priorityMaterialCounts.AsSpan().IndexOfAnyExcept(0));
        // A further hit of the kind already shown stops here, so it doesn't restart the timer of
        // the flash.
        if (winner == currImpactType)
            return;
        currImpactType = winner;
        // The own material returns first, so that the reset of colour, texture, glow and diffuse
        // power lands on it and not on the replacement.
        RestoreMaterial();
        RestoreMainColor();
        switch (winner)
        {
            case None:
                break;
            case ChangeMaterial:
                ReplaceMaterial();
                // Painting comes after the swap so that the clone takes the colour. It also gets
                // the first slot's recorded texture, if there is one.
                Paint(revColor, DefaultDiffusePower);
                break;
            case TakeCriticalHit or TakeHit:
                hitDurationType = winner;
                // Without tuning data the smallest positive number still arms the timer, and the
                // flash ends with the next frame in which time passes.
                hitDuration = Tuning?.takeHit_Duration ?? float.Epsilon;
                Flash(priorityMaterialColors[(int)winner]);
                break;
            // Types from Freezing upwards darken the body if the tuned power is below the default.
            // With a default of 1, a power of 0.4 is used as it is, while 1.2 falls through to the
            // default branch.
            case >= Freezing when Tuning is { } res && res.debuffDiffPower < DefaultDiffusePower:
                Paint(priorityMaterialColors[(int)winner], Math.Clamp(res.debuffDiffPower, 0, 1));
                break;
            default:
                Paint(priorityMaterialColors[(int)winner], DefaultDiffusePower);
                break;
        }
    }

    /// <summary>Shows <see cref="revColor"/> now, whichever request wins.</summary>
    public void ReflashColorByNotify() => Paint(revColor, 1);

    /// <summary>
    /// Writes the recorded colour with the new alpha straight away. The alpha is also kept, because
    /// Paint puts it on the colours that follow.
    /// </summary>
    public void SetForceAlpha(float inAlpha)
    {
        currentAlpha = inAlpha;
        foreach (var original in originals)
            original?.Material.Color = original.Color.WithAlpha(inAlpha);
    }

    /// <summary>A boss fills much of the screen and is struck all the time, so it only brightens a little.</summary>
    void Flash(Color color)
    {
        if (Get<APawn>() is not AMonsterPawn { IsBossMonster: true })
        {
            // Without its texture the body shows as a flat silhouette in the hit's colour. The
            // next RestoreMainColor brings the texture back.
            Paint(color, DefaultDiffusePower, removesTexture: true);
            return;
        }
        var glow = new Color(color.R * BossFlashShare, color.G * BossFlashShare, color.B * BossFlashShare);
        foreach (var material in Materials)
            if (material.Has(Name_Add_Color))
                material.SetColor(Name_Add_Color, glow);
    }

    void ReplaceMaterial()
    {
        if (revMaterial == null || Materials.Length == 0)
            return;
        replaced = Materials[0];
        // Others wear the same material, each in a colour of its own.
        Materials[0] = revMaterial.Clone();
    }

    void RestoreMaterial()
    {
        // Does nothing unless a replacement is in place, so callers needn't check first.
        if (replaced != null && Materials.Length > 0)
            Materials[0] = replaced;
        replaced = null;
    }

    void RestoreMainColor()
    {
        Paint(ambientMainColor, DefaultDiffusePower);
        foreach (var material in Materials)
        {
            if (material.Has(Name_Add_Color))
                material.SetColor(Name_Add_Color, new Color(0, 0, 0));
            if (material.Has(Name_SpecColor))
                material.SetColor(Name_SpecColor, ambientSpecColor);
        }
    }

    void Paint(Color color, float diffusePower, bool removesTexture = false)
    {
        var materials = Materials;
        for (var slot = 0; slot < materials.Length; slot++)
        {
            var material = materials[slot];
            material.SetAllMainColors(color.WithAlpha(currentAlpha));
            if (material.Has(Name_Diff_Power))
                material.SetFloat(Name_Diff_Power, diffusePower);
            // Slots without a record keep the picture they have, even during a flash.
            if (OriginalOf(slot) is { } original)
                material.MainPicture = removesTexture ? null : original.Texture;
        }
    }

    Original? OriginalOf(int slot) => slot < originals.Length ? originals[slot] : null;

    // --- its rim ---

    /// <summary>A switch, not a count: who switches it off does so for all.</summary>
    public void SetChangeRimLightColor(ERimColorPriority inType, bool isActive)
    {
        if (inType is <= ERimColorPriority.None or >= ERimColorPriority.Max)
            return;
        rimEnablePriority[(int)inType] = isActive;
        // The lowest switch that is on wins, and -1 for none becomes None. Switching a covered
        // type on or off therefore repaints nothing.
        var winner = (ERimColorPriority)Math.Max(0, Array.IndexOf(rimEnablePriority, true));
        if (winner == currRimPriorityType)
            return;
        currRimPriorityType = winner;
        PaintRim();
    }

    void PaintRim()
    {
        var materials = Materials;
        for (var slot = 0; slot < materials.Length; slot++)
        {
            var material = materials[slot];
            if (!material.Has(Name_RimColor))
                continue;
            // Ambient lights carry no amplitude, so each slot goes back to its recorded one, or to
            // 0 without a record.
            var rim =
                currRimPriorityType == ERimColorPriority.None
                    ? new Rim(ambientRimColor, OriginalOf(slot)?.Rim.Amp ?? 0, ambiendRimEXP)
                    : priorityRims[(int)currRimPriorityType];
            material.SetColor(Name_RimColor, rim.Color);
            material.SetFloat(Name_RimAmp, rim.Amp);
            material.SetFloat(Name_RimExp, rim.Exp);
        }
    }

    // --- the light in which it stands ---

    public void SetEnterColliderAmbient(AAmbientLight_Collider inAmbient)
    {
        ambientCollider = inAmbient;
        TakeAmbient(inAmbient);
    }

    /// <param name="isForce">Whichever volume it stands in.</param>
    public void SetExitColliderAmbient(AAmbientLight_Collider? inAmbient, bool isForce)
    {
        // Volumes may overlap. After entering A and then B, leaving A changes nothing; leaving B
        // leads to the light outside, not back to A.
        if (!isForce && inAmbient != ambientCollider)
            return;
        ambientCollider = null;
        // The scene's light comes first, unless the option forbids it or there is no scene light.
        // Next come the recorded colours of the first known slot, and failing those the last
        // ambient values are painted again.
        if (actorMaterialOption is not { enable_FixOriginalColors: true } && AAmbientLight_Scene.instance is { } scene)
            TakeAmbient(scene);
        else if (first != null)
            TakeAmbient(first.Color, first.SpecColor, first.Rim.Color, first.Rim.Exp);
        else
            TakeAmbient(ambientMainColor, ambientSpecColor, ambientRimColor, ambiendRimEXP);
    }

    void TakeAmbient(AAmbientLight light) => TakeAmbient(light.mainColor, light.specularColor, light.rimColor, light.rimEXP);

    void TakeAmbient(Color main, Color specular, Color rim, float rimExp)
    {
        ambientMainColor = main;
        ambientSpecColor = specular;
        ambientRimColor = rim;
        ambiendRimEXP = rimExp;
        // Under a tint the values are only stored; ReflashMaterialColor paints them when the
        // winner next changes.
        if (currImpactType == None)
            RestoreMainColor();
        if (currRimPriorityType == ERimColorPriority.None)
            PaintRim();
    }

    // --- hiding it ---

    public void PushHiddenMesh()
    {
        hiddenMeshCount++;
        ReflashHiddenMesh();
    }

    public void PopHiddenMesh()
    {
        // Stops at zero because the body shows only at exactly 0: a surplus pop to -1 would hide
        // it, and the next push would show it.
        hiddenMeshCount = Math.Max(0, hiddenMeshCount - 1);
        ReflashHiddenMesh();
    }

    public void ReflashHiddenMesh() => mainSkinnedMesh.Alive()?.Enabled = hiddenMeshCount == 0;

    /// <summary>Forgets all requests; the body shows again at the next refresh.</summary>
    public void ResetHiddenMesh() => hiddenMeshCount = 0;
}
