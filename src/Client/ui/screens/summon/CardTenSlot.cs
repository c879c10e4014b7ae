using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;
using static Kestrin.Data.UGameDefine;

namespace Kestrin.Client.Summon;

/// <summary>A card of the spread, with a hero on its face.</summary>
public sealed class CardTenSlot : Component
{
    const int BestCommonGrade = 3;

    /// <summary>The face and the back.</summary>
    public SceneObject unitRoot,
        cardRoot;
    public SceneObject rareEffects,
        mileageMark;

    /// <summary>Around the face, by grade from 1.</summary>
    public SceneObject?[] rareFrames;
    public Button button;
    public ClipPlayer clips;
    public TextureWidget unitTexture;
    public Label nameLabel;
    public Sprite gradeSprite,
        faceSprite;

    public int Hero { get; private set; }
    public int Grade { get; private set; }
    public ACardActor? Actor { get; private set; }
    public bool IsOpened { get; set; }
    public bool IsTurning => clips.IsPlaying() || Actor?.IsPlayingAnim() == true;

    public void Deal(int hero, int grade, SceneObject back, int faceImage)
    {
        Hero = hero;
        Grade = grade;
        Actor = UGameStatices.AddWidgetChild<ACardActor>(cardRoot, back);
        Actor?.cardGrade = grade;
        mileageMark.SetActive(grade <= BestCommonGrade && Player.summonCinematicResult.selectSlot is { IsRubyPriced: true });
        unitTexture.Picture = UGameStatices.GetUnitTexture(hero, 0);
        UGameStatices.SetUnitName(hero, nameLabel);
        UGameStatices.SetUnitGrade(grade, gradeSprite, 0, null, GRADE_WIDTH_TYPE.Small);
        UGameStatices.SetImage(faceImage, faceSprite);
        rareFrames[grade - 1]?.SetActive(true);
        OpenCard();
    }

    public void Appear()
    {
        Object.SetActive(true);
        Play("UI_Animation_Summon_CardIn");
        Actor?.PreStart();
        Actor?.PlayAnim(Actor.rotateAnimName, 0.1f);
    }

    /// <summary>Shows the back.</summary>
    public void OpenCard() => ShowFace(false);

    /// <summary>Shows the face.</summary>
    public void CloseCard() => ShowFace(true);

    void ShowFace(bool isShown)
    {
        unitRoot.Transform.LocalScale = new Vector3(isShown ? 1 : 0, 1, 1);
        cardRoot.Transform.LocalScale = new Vector3(isShown ? 0 : 1, 1, 1);
    }

    public void Play(string clip) => clips.Replay(clip);

    public void Spin()
    {
        rareEffects.SetActive(false);
        Play("CH_Summon_10Continuity_Cards_Select");
        OpenCard();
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
