using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>For a skill that helps the party: all of it lights up wherever the finger is, and a ring pulses out from the hero.</summary>
public class ADraggableSkill_Buf : ADraggableSkill
{
    const float SmallestField = 2;

    /// <summary>The share of its full size by which the ring grows in a real second.</summary>
    const float aniTimeScale = 0.5f;

    AimPiece? fieldPiece,
        dot;
    float fieldMaxScale = SmallestField,
        curScale = SmallestField;

    public override void OnCreated()
    {
        base.OnCreated();
        lineWidth = 0.5f;
        randerDir = false;
        fieldPiece = new AimPiece(Object, "FieldMesh", Res.draggable_Round_BufMAT, Res.draggable_BufColor);
        dot = new AimPiece(Object, "DotMesh", Res.draggable_Dot_BufMAT, Res.draggable_BufColor);
    }

    protected override void Begin(ARemotePawn hero)
    {
        curScale = SmallestField;
        fieldMaxScale = 2 * (ActiveSkill?.distance ?? 0);
        fieldPiece?.PlaceRound(Raised(hero.ActorPosition, 0.3f), fieldMaxScale);
        DrawDot();
        ChangePawnColor(true);
    }

    /// <summary>Nothing is aimed at a place, so its line follows the hero even while the finger is off the ground.</summary>
    protected override void Track(ARemotePawn hero, bool hasPoint)
    {
        PlaceLine(hero);
        line?.Scroll(Res.rangeLineTexAniSpeed);
        DrawField();
        DrawDot();
    }

    void DrawDot() => dot?.PlaceRound(Raised(tracePosition, Res.rangeRoundHeight), 2);

    public void DrawField()
    {
        if (OwnerPawn is not { } hero)
            return;
        curScale += fieldMaxScale * UICamera.RealDelta * aniTimeScale;
        fieldPiece?.PlaceRound(Raised(hero.ActorPosition, 0.03f), Math.Min(curScale, fieldMaxScale));
        if (curScale >= fieldMaxScale)
            curScale = SmallestField;
    }

    protected override void End() => ChangePawnColor(false);

    public void ChangePawnColor(bool inRange)
    {
        if (OwnerPawn is not { } hero)
            return;
        foreach (var ally in UGameplayInfo.instance?.GetRemotes(hero) ?? [])
        {
            if (!ally.Lives())
                continue;
            if (!inRange)
                ally.PopMaterialColor(EMatPriorityImpactType.InBufRange);
            else if (!ally.IsDeath)
                ally.PushMaterialColor(EMatPriorityImpactType.InBufRange);
        }
    }
}
