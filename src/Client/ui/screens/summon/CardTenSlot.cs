using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>A card of the spread: a figure that lies on a button, with a hero on its other side.</summary>
public sealed class CardTenSlot : Component
{
    const string SelectAnimName = "CH_Summon_10Continuity_Cards_Select",
        ConfirmAnimName = "UI_Animation_Summon_CardConfirm";
    const int BestCommonGrade = 3,
        TopGrade = 5;
    const float TurnTime = 0.1f;

    /// <summary>
    /// The hero's side, which moves onto the figure, and what the figure stands on. The side stays hidden until the hero is to be
    /// seen, for a new card whirls.
    /// </summary>
    public SceneObject unitRoot,
        cardRoot;

    /// <summary>Of cards of 5 stars: until they are opened, and from then on.</summary>
    public SceneObject rareEffects,
        rareLight;
    public SceneObject mileageMark;
    public Button button;
    public ClipPlayer clips;
    public TextureWidget unitTexture;
    public Label nameLabel;
    public Sprite gradeSprite,
        faceSprite;

    SceneObject? foil;

    public int Hero { get; private set; }
    public int Grade { get; private set; }
    public ACardActor? Actor { get; private set; }
    public bool IsOpened { get; set; }
    public bool IsTurning => clips.IsPlaying() || Actor is { IsOpening: true };

    public void Deal(int hero, int grade, SceneObject figure, int faceImage)
    {
        Hero = hero;
        Grade = grade;
        Actor = UGameStatices.AddWidgetChild<ACardActor>(cardRoot, figure);
        Actor?.cardGrade = grade;
        mileageMark.SetActive(grade <= BestCommonGrade && Player.summonCinematicResult.selectSlot is { HasEarnedMileage: true });
        unitTexture.Picture = UGameStatices.GetUnitTexture(hero, 0);
        UGameStatices.SetUnitName(hero, nameLabel);
        UGameStatices.SetUnitGrade(grade, gradeSprite, 0, null, GRADE_WIDTH_TYPE.Small);
        UGameStatices.SetImage(faceImage, faceSprite);
    }

    public void Appear()
    {
        Object.SetActive(true);
        clips.Replay(Grade < TopGrade ? "UI_Animation_Summon_CardIn" : "UI_Animation_Summon_CardIn_5");
        if (Actor == null)
            return;
        Actor.PreStart();
        Actor.PreStart_InitializeCSV();
        if (Actor.GetBoneTransform("face") is { } side)
            PutOn(side, unitRoot);
        Actor.PlayAnim(Actor.rotateAnimName, TurnTime);
    }

    /// <summary>Lets a landed card of 5 stars shimmer until it is opened.</summary>
    public void AddFoil(SceneObject template)
    {
        if (Actor?.GetBoneTransform("lamp") is { } lamp && !IsOpened)
            foil = UGameStatices.AddWidgetChild(lamp.Object, template);
    }

    /// <summary>Keeps its size, whatever the size of the figure.</summary>
    static void PutOn(Transform bone, SceneObject widgets)
    {
        widgets.SetParent(bone.Object, keepWorld: false);
        UGameStatices.ZeroTransform(widgets.Transform);
        widgets.Transform.LocalScale /= bone.Object.Above<ACardActor>()!.Transform.LocalScale;
    }

    /// <summary>Shows the back.</summary>
    public void OpenCard()
    {
        rareLight.SetActive(false);
        cardRoot.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Shows the hero.</summary>
    public void CloseCard()
    {
        rareLight.SetActive(Grade == TopGrade);
        cardRoot.Transform.LocalRotation = Angles.Turn(0, 180, 0);
    }

    public void HideRareEffects()
    {
        rareEffects.SetActive(false);
        foil.Alive()?.SetActive(false);
    }

    /// <summary>Whirls about itself, and ends as it was.</summary>
    public void Spin() => Actor?.PlayAnim(SelectAnimName, 0);

    /// <summary>Turns to the hero; a card of 5 stars holds its breath before.</summary>
    /// <param name="atOnce">It has shown the hero already.</param>
    public void Confirm(bool atOnce = false)
    {
        unitRoot.SetActive(true);
        rareLight.SetActive(Grade == TopGrade);
        if (Grade < TopGrade)
            clips.Replay(ConfirmAnimName);
        else if (atOnce)
            clips.Replay($"{ConfirmAnimName}_{Grade}");
        else
            Actor?.CardOpen(clips);
    }

    public void Fly(Vector3 to, float seconds, Curve? curve) => TweenPosition.Begin(Object, seconds, to).Curve = curve;
}

/// <summary>Places, curves and seconds of the cards' flights.</summary>
public sealed class SummonCinematicValue : Component
{
    public Curve? resultAnimTpCurveFor3Grade,
        resultAnimTpCurveFor4Grade,
        resultAnimTpCurveFor5Grade,
        cardInTpCurve,
        cardOutTpCurve;
    public Vector3[] cardPosition,
        cardOutPosition;
    public float resultAnimTpDurationFor3Grade = 1,
        resultAnimTpDurationFor4Grade = 1,
        resultAnimTpDurationFor5Grade = 1,
        cardInTpDuration = 1,
        cardOutTpDuration = 1,
        bonusIntroAnimDuration = 1,
        bonusOutroAnimDuration = 1,
        selectBGEffectDuration = 1,
        waitTimeForIllust = 1,
        selectCardEffectCreateDelayTime = 1;

    /// <summary>Moves all cards aside when there is a bonus card, too.</summary>
    public Vector3 shiftForBonus;

    public Curve? FlightCurve(int grade) =>
        grade switch
        {
            5 => resultAnimTpCurveFor5Grade,
            4 => resultAnimTpCurveFor4Grade,
            _ => resultAnimTpCurveFor3Grade,
        };

    public float FlightSeconds(int grade) =>
        grade switch
        {
            5 => resultAnimTpDurationFor5Grade,
            4 => resultAnimTpDurationFor4Grade,
            _ => resultAnimTpDurationFor3Grade,
        };
}
