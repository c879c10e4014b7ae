using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>The widgets of one skill on a hero's panel, with its own copies of the status effects.</summary>
public sealed class SkillWidgets : Component
{
    public UISlot_Skill slot;
    public TextureWidget iconSkillTex;

    /// <summary>Holds the icon with all its marks; a tutorial lifts it.</summary>
    public SceneObject? skillIconPivot;
    public Sprite? markReserveSkill,
        markDeactiveSkill;

    // The cool-down. Skills that store their uses have a number of their own, beside the icon.
    public Sprite? markCoolTimeFill;
    public Label? numberCoolTime,
        numberStackCoolTime;

    // Stored uses: frames, and the lights in them.
    public List<SceneObject> stackTypeObject = [],
        stackTypeActiveObject = [],
        chargeTypeObject = [],
        chargeTypeActiveObject = [];

    /// <summary>Shows how much of a guard the skill breaks.</summary>
    public SceneObject? stackObject;
    public Sprite? stackCountImg;

    /// <summary>Points at the skill while a monster can be broken by it.</summary>
    public SceneObject? skillSpotObject;

    // While bonus time speeds the cool-down up.
    public SceneObject? bonusCoolTimeRootObject;
    public ClipPlayer? bonusCoolTimeAnim;
    public Sprite? markBonusCoolTimeFill;
    public Label? numberBonusCoolTime,
        bonusCoolTime;

    // While the chain skill is ready.
    public SceneObject? chainSkill_Root;
    public Sprite? chainSkill_IconLight;

    /// <summary>Parents of the effects that play once, and of those that are kept.</summary>
    public SceneObject? effectRootObject,
        effectRootOrg;

    // Shown while their status lasts.
    public SceneObject? StatusFXCooltimeAcce { get; private set; }
    public SceneObject? StatusFXCooltimeDece { get; private set; }
    public SceneObject? StatusFXTimeStop { get; private set; }
    public SceneObject? StatusFXSilence { get; private set; }

    // Never shown themselves: their clones play once and remove themselves.
    public SceneObject? SourceCoolSubt { get; private set; }
    public SceneObject? SourceCoolAdd { get; private set; }
    public SceneObject? SourceStatusReleaseFX { get; private set; }
    public SceneObject? SourceBonusCoolTimeFX { get; private set; }
    public SceneObject? SourceCoolTimeCompleteFX { get; private set; }

    /// <summary>Hides all marks. The next team of the festival goes on with the effects that were copied for the first.</summary>
    public void SetUp(UGameplayUIDatas? templates)
    {
        StatusFXCooltimeAcce = Hidden(StatusFXCooltimeAcce, templates?.statusFXCooltimeAcce);
        StatusFXCooltimeDece = Hidden(StatusFXCooltimeDece, templates?.statusFXCooltimeDece);
        StatusFXTimeStop = Hidden(StatusFXTimeStop, templates?.statusFXTimeStop);
        StatusFXSilence = Hidden(StatusFXSilence, templates?.statusFXSilence);
        SourceCoolSubt = Hidden(SourceCoolSubt, templates?.sourceCoolSubt);
        SourceCoolAdd = Hidden(SourceCoolAdd, templates?.sourceCoolAdd);
        SourceStatusReleaseFX = Hidden(SourceStatusReleaseFX, templates?.sourceStatusReleaseFX);
        SourceBonusCoolTimeFX = Hidden(SourceBonusCoolTimeFX, templates?.sourceBonusCoolTimeFX);
        SourceCoolTimeCompleteFX = Hidden(SourceCoolTimeCompleteFX, templates?.sourceCoolTimeCompleteFX);

        skillSpotObject?.SetActive(false);
        chainSkill_Root?.SetActive(false);
        bonusCoolTimeRootObject?.SetActive(false);
        numberStackCoolTime?.Text = "";
        ShowFirst(stackTypeObject, 0);
        ShowFirst(chargeTypeObject, 0);
    }

    SceneObject? Hidden(SceneObject? copy, SceneObject? template)
    {
        if (copy == null && template != null && effectRootOrg != null)
            copy = UGameStatices.AddWidgetChild(effectRootOrg, template, isApplyPrefabPos: true);
        copy?.SetActive(false);
        return copy;
    }

    public static void ShowFirst(List<SceneObject> markers, int count)
    {
        for (var i = 0; i < markers.Count; i++)
            markers[i].SetActive(i < count);
    }

    public void PlayOnce(SceneObject? source) => PlayOnce(source, effectRootObject);

    public void PlayRelease() => PlayOnce(SourceStatusReleaseFX, effectRootOrg);

    static void PlayOnce(SceneObject? source, SceneObject? root)
    {
        // On a hidden panel the clone would never get to remove itself.
        if (source?.Parent == null || root is not { ActiveInHierarchy: true })
            return;
        var clone = UGameStatices.AddWidgetChild(root, source, isApplyPrefabPos: true);
        clone.Transform.Position = source.Parent.Transform.Position;
        clone.Transform.LocalRotation = source.Transform.LocalRotation;
        clone.SetActive(true);
    }
}
