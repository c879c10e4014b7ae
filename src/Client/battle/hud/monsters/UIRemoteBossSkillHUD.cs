/*
 * Shows the cool time of one boss skill on its icon. PreStart binds the boss and the skill, resets
 * the widgets and makes the missing effects; until it has run, UpdateCoolTime returns at once.
 * After that, each UpdateCoolTime reads the seconds left from the boss's patterns and passes them
 * on to the fill, the number, the icon's shade and the buff effects. Time stop, the bonus cool
 * time and the one-shot effects lie outside that path and change only through their own public
 * methods.
 */
using System.Collections;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Battle;

/// <summary>What can be pressed of a boss's skill; it shows the skill's tooltip.</summary>
public sealed class UISlot_BossSkill : UISlot_Skill
{
    public int tooltip_title_id { get; private set; }
    public int tooltip_desc_id { get; private set; }

    /// <summary>Takes the title's place unless it is empty.</summary>
    public string custom_tooltip_title { get; private set; } = "";

    public void OnPostAwake(int inTooltipTitle, int inToolTipDesc, string inCustom_tooltip_title)
    {
        MyCollider = Get<BoxCollider>();
        tooltip_title_id = inTooltipTitle;
        tooltip_desc_id = inToolTipDesc;
        custom_tooltip_title = inCustom_tooltip_title;
    }
}

/// <summary>One skill of a giant, beside its bar: how long until it comes again, and whether it can come at all.</summary>
public sealed class UIRemoteBossSkillHUD : Component
{
    /// <summary>
    /// While the look is None, SetActiveCoolTime records its flag but touches no widget.
    /// SettingSkillType ends that state.
    /// </summary>
    enum CoolLook
    {
        None,
        Normal,
        Stack,
    }

    const string BonusUpClip = "UI_Animation_Ingame (PvP_BonusCoolTime_Up)",
        BonusDownClip = "UI_Animation_Ingame (PvP_BonusCoolTime_Down)";

    static readonly Color dimmed = new(0.5f, 0.5f, 0.5f, 1);

    public UISlot_BossSkill bossSkillSlot;
    public TextureWidget iconSkillTex;
    public Sprite? markDeactiveSkill;
    public Sprite markCoolTimeFill;
    public Label? numberCoolTime,
        numberStackCoolTime;
    public SceneObject[] stackTypeObject = [],
        chargeTypeObject = [];
    public Color color_NormalCooltime = new(0, 0, 0, 1),
        color_StackTypeCooltime = Color.FromBytes(255, 235, 4),
        color_TimeStopCooltime = new(1, 0, 0, 1);

    public SceneObject? bonusCoolTimeRootObject;
    public ClipPlayer? bonusCoolTimeAnim;
    public Sprite? markBonusCoolTimeFill;
    public Label? numberBonusCoolTime,
        bonusCoolTime;

    // Effects; those that the slot doesn't bring along are made from the HUD's templates.
    public SceneObject effectRootOrg;
    /// <summary>
    /// Parent of the copies made by PlayAbove; the effects made by Prepare hang under effectRootOrg
    /// instead. Without it PlayAbove shows nothing.
    /// </summary>
    public SceneObject? effectRootObject;
    public SceneObject? statusFXCooltimeAcce,
        statusFXCooltimeDece,
        statusFXTimeStop,
        statusFXSilence;
    public SceneObject? sourceCoolSubt,
        sourceCoolAdd,
        sourceStatusReleaseFX,
        sourceBonusCoolTimeFX;

    CoolLook cooltimeType;
    ABossMonsterPawn? pawn;
    AIActBase? skillInfo;

    /// <summary>The number that was written last.</summary>
    (int Seconds, string Text) written = (0, "0");

    /// <summary>
    /// True only while the skill cools and no stack is left: SetActiveCoolTime(true, 0) sets it,
    /// (true, 1) clears it.
    /// </summary>
    public bool isSkillCoolTime { get; private set; }

    public void PreStart(
        ABossMonsterPawn inPawn,
        AIActBase inSkillInfo,
        int icon_id,
        int tooltip_title_id,
        int tooltip_desc_id,
        string custom_skill_title
    )
    {
        pawn = inPawn;
        skillInfo = inSkillInfo;
        iconSkillTex.Picture = Tables.GetGameImgTable(icon_id)?.GetImgTexture();
        bossSkillSlot.OnPostAwake(tooltip_title_id, tooltip_desc_id, custom_skill_title);
        if (UGameplayInfo.instance?.gameplayHUD is { } hud)
        {
            bossSkillSlot.event_PressDown.Set(() => hud.OnRemoteCTRL_PressDOWNBossSkill(false));
            bossSkillSlot.event_PressUP.Set(() => hud.OnRemoteCTRL_PressUPBossSkill(null));
            bossSkillSlot.event_DragOut.Set(hud.OnRemoteCTRL_DragOutBossSkill);
        }
        // The look has to be set first, or the next call would leave the fill, the numbers and the
        // icon's colour untouched.
        SettingSkillType(inSkillInfo);
        SetActiveCoolTime(false, 1);
        // The skill counts as unusable until the first UpdateCoolTime has checked the boss's
        // health and buffs.
        SetActiveSkillIcon(false);
        numberStackCoolTime?.Text = "";
        foreach (var decoration in stackTypeObject.Concat(chargeTypeObject))
            decoration.SetActive(false);
        bonusCoolTimeRootObject?.SetActive(false);

        // Without a running battle there are no templates: effects that the slot brings along are
        // still hidden, the others stay null and are skipped wherever they are used.
        var templates = UGameplayInfo.instance?.gameplayUIRes;
        Prepare(ref statusFXCooltimeAcce, templates?.statusFXCooltimeAcce);
        Prepare(ref statusFXCooltimeDece, templates?.statusFXCooltimeDece);
        Prepare(ref statusFXTimeStop, templates?.statusFXTimeStop);
        Prepare(ref statusFXSilence, templates?.statusFXSilence);
        Prepare(ref sourceCoolSubt, templates?.sourceCoolSubt);
        Prepare(ref sourceCoolAdd, templates?.sourceCoolAdd);
        Prepare(ref sourceStatusReleaseFX, templates?.sourceStatusReleaseFX);
        Prepare(ref sourceBonusCoolTimeFX, templates?.sourceBonusCoolTimeFX);
    }

    /// <summary>
    /// Works on the field itself through ref: an effect that is already there is kept, so a second
    /// PreStart makes no second copy. Either way it ends hidden.
    /// </summary>
    void Prepare(ref SceneObject? effect, SceneObject? template)
    {
        if (template != null)
            effect ??= UGameStatices.AddWidgetChild(effectRootOrg, template);
        effect?.SetActive(false);
    }

    /// <summary>A boss has neither stacks nor charges.</summary>
    public void SettingSkillType(AIActBase skillInfo)
    {
        cooltimeType = CoolLook.Normal;
        markCoolTimeFill.Color = color_NormalCooltime;
        SetActiveCoolTime(isSkillCoolTime, 1);
    }

    // --- the cool time ---

    public void UpdateCoolTime()
    {
        if (!Object.ActiveInHierarchy || skillInfo == null || pawn?.Patterns is not { } patterns)
            return;
        // A skill without an entry gives 0 and so counts as ready.
        var left = patterns.skillCools.GetValueOrDefault(skillInfo.ID);
        // Rounded up, so that the number reaches 0 only when the cool time is really over: 3.4
        // seconds show 4, and 0.2 still show 1.
        var seconds = (int)MathF.Ceiling(left);
        SetActiveCoolTime(seconds > 0, 0);
        SetActiveSkillIcon(_IsPossibleUsingSkill());
        // The fill is the share that is left: 3 of 12 seconds give 0.25. A skill with a cool time
        // of 0 gets 0 instead of a division by zero.
        ReflashCoolTime(seconds, skillInfo.CoolTime > 0 ? left / skillInfo.CoolTime : 0, false);
        ShowStatus(pawn);
    }

    /// <summary>
    /// Asks for health and silence only, not for the cool time, so a cooling skill can still count
    /// as possible. Without a boss, its stats or a skill the answer is false.
    /// </summary>
    public bool _IsPossibleUsingSkill() =>
        pawn is { MyActorStat: { } stat }
        && skillInfo?.CheckHP(stat.HealthRatio) == true
        && (skillInfo.IsDebuffCollTimeImmune || !pawn.HasOnceBuff(EOnceApplyType.Silence));

    /// <summary>
    /// The mark stands for "not usable", hence the inverted value.
    /// </summary>
    public void SetActiveSkillIcon(bool isActive) => markDeactiveSkill?.Object.SetActive(!isActive);

    public void SetActiveCoolTime(bool isActive, int inStackCount)
    {
        isSkillCoolTime = isActive && inStackCount == 0;
        if (cooltimeType == CoolLook.None)
            return;
        var isNormal = cooltimeType == CoolLook.Normal;
        markCoolTimeFill.Object.SetActive(isActive);
        numberCoolTime?.Object.SetActive(isActive && isNormal);
        numberStackCoolTime?.Object.SetActive(isActive && !isNormal);
        // In the normal look the icon is dimmed as long as the skill cools; in the other look only
        // when no stack is left, whether it cools or not.
        iconSkillTex.Color = (isNormal ? !isActive : inStackCount > 0) ? Color.White : dimmed;
    }

    /// <summary>
    /// Writes the usual widgets or the bonus ones and empties the other pair, so the two never show
    /// a number together. With (5, 0.5, true) the usual fill is 0 and its text empty, while the
    /// bonus fill is 0.5 and its number "5".
    /// </summary>
    public void ReflashCoolTime(int inSecond, float inRate, bool isRemainingBonusCoolTime)
    {
        // A new string is made only when the whole second changes, though this may run in every
        // frame.
        if (written.Seconds != inSecond)
            written = (inSecond, inSecond.ToString());
        var usual = isRemainingBonusCoolTime ? "" : written.Text;
        markCoolTimeFill.FillAmount = isRemainingBonusCoolTime ? 0 : inRate;
        numberCoolTime?.Text = cooltimeType == CoolLook.Normal ? usual : "";
        numberStackCoolTime?.Text = cooltimeType == CoolLook.Normal ? "" : usual;
        markBonusCoolTimeFill?.FillAmount = isRemainingBonusCoolTime ? inRate : 0;
        numberBonusCoolTime?.Text = isRemainingBonusCoolTime ? written.Text : "";
    }

    public void ReflashBonusCoolTime(int inSecond) => bonusCoolTime?.Text = inSecond < 1 ? "" : inSecond.ToString();

    public void PlayBonusCoolTimeUpAnim()
    {
        if (bonusCoolTimeAnim == null)
            return;
        bonusCoolTimeRootObject?.SetActive(true);
        bonusCoolTimeAnim.Play(BonusUpClip);
    }

    public void PlayBonusCoolTimeDownAnim()
    {
        if (bonusCoolTimeAnim != null)
            StartTask(CloseBonus(bonusCoolTimeAnim));
    }

    /// <summary>
    /// The root may be hidden only after the closing clip has ended, so this looks once a frame
    /// whether it still plays.
    /// </summary>
    IEnumerator CloseBonus(ClipPlayer clips)
    {
        PlayBonusCoolTimeFX();
        clips.Play(BonusDownClip);
        while (clips.IsPlaying())
            yield return null;
        bonusCoolTimeRootObject?.SetActive(false);
    }

    // --- what buffs do to the skill ---

    void ShowStatus(APawn boss)
    {
        // Only one status is shown, and the order decides: a boss that is both accelerated and
        // silenced shows the acceleration. An effect that could not be made is null and is treated
        // like no status.
        var effect =
            boss.HasOnceBuff(EOnceApplyType.CoolAcc) ? statusFXCooltimeAcce
            : boss.HasOnceBuff(EOnceApplyType.CoolDeacc) ? statusFXCooltimeDece
            : boss.HasOnceBuff(EOnceApplyType.Silence) ? statusFXSilence
            : null;
        if (effect == null)
        {
            // The release effect belongs to the end of a status, not to each frame without one.
            if (IsShown(statusFXCooltimeAcce))
                ShowStatus_CooltimeAcce(false);
            if (IsShown(statusFXCooltimeDece))
                ShowStatus_CooltimeDece(false);
            // Silence has no release effect, so it can be switched off in every frame without a
            // check.
            ShowStatus_Silence(false);
            return;
        }
        // The status is already on show; going on would start release effects again in each frame.
        if (IsShown(effect))
            return;
        ShowStatus_CooltimeAcce(effect == statusFXCooltimeAcce);
        ShowStatus_CooltimeDece(effect == statusFXCooltimeDece);
        ShowStatus_Silence(effect == statusFXSilence);
    }

    static bool IsShown(SceneObject? effect) => effect is { ActiveSelf: true };

    public void ShowStatus_CooltimeAcce(bool isActive) => ShowOrRelease(statusFXCooltimeAcce, isActive);

    public void ShowStatus_CooltimeDece(bool isActive) => ShowOrRelease(statusFXCooltimeDece, isActive);

    public void ShowStatus_Silence(bool isActive) => statusFXSilence?.SetActive(isActive);

    /// <summary>
    /// UpdateCoolTime doesn't look at time stop, so colour and effect stay until this is called
    /// with false. The fill then returns to the colour of its look.
    /// </summary>
    public void ShowStatus_TimeStop(bool isActive)
    {
        markCoolTimeFill.Color =
            isActive ? color_TimeStopCooltime
            : cooltimeType == CoolLook.Normal ? color_NormalCooltime
            : color_StackTypeCooltime;
        ShowOrRelease(statusFXTimeStop, isActive);
    }

    /// <summary>
    /// Each call with false plays the release effect, even if the status was not on show.
    /// </summary>
    void ShowOrRelease(SceneObject? effect, bool isActive)
    {
        effect?.SetActive(isActive);
        if (!isActive)
            PlayReleaseStatusFX();
    }

    public void PlayReleaseStatusFX() => PlayInPlace(sourceStatusReleaseFX);

    public void ShowStatus_StartCooltimeSubt() => PlayInPlace(sourceCoolSubt);

    public void ShowStatus_StartCooltimeAdd(bool inSpwanEffectRoot) => PlayAbove(sourceCoolAdd);

    public void PlayBonusCoolTimeFX() => PlayAbove(sourceBonusCoolTimeFX);

    /// <summary>
    /// The source stays as the hidden pattern; a fresh copy beside it, under the same parent, is
    /// what becomes visible.
    /// </summary>
    static void PlayInPlace(SceneObject? source)
    {
        if (source is { Parent: { } parent })
            UGameStatices.AddWidgetChild(parent, source).SetActive(true);
    }

    /// <summary>
    /// The copy goes under effectRootObject but appears where the source's parent stands, and its
    /// layer is set from the root's.
    /// </summary>
    void PlayAbove(SceneObject? source)
    {
        if (source is not { Parent: { } parent } || effectRootObject == null)
            return;
        var copy = World.Copy(source, effectRootObject, parent.Transform.Position);
        copy.SetLayerBelow(effectRootObject.Layer);
        copy.SetActive(true);
    }
}
