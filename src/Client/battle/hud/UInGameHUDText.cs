using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What the floating texts and bars of pawns hang below.</summary>
public sealed class UInGameHUDText : BattleSingle<UInGameHUDText>
{
    /// <summary>Begins above the bars.</summary>
    int topDepth = 100;

    /// <summary>Of a letter, in font sizes. A guess is near enough, and costs no layout.</summary>
    const float LetterWidth = 0.65f,
        LetterHeight = 0.85f;

    /// <summary>In a crowd a text overlaps others rather than leave the pawn that it belongs to.</summary>
    const float HighestLift = 130;

    /// <summary>The middles and sizes of the texts that were placed in this frame.</summary>
    readonly List<(Vector2 Middle, Vector2 Size)> taken = [];

    public static SceneObject? Instance => instance?.Object;

    /// <summary>A depth above all texts so far, and so much more. Counted, since a search of all widgets would cost time at every blow.</summary>
    public int TakeDepth(int extra) => topDepth += 1 + extra;

    /// <summary>Lifts a text above those that it would cover. It keeps its lift, so that it doesn't drop when they fade.</summary>
    public void KeepClear(Label text, ref float lift)
    {
        var place = text.Transform.LocalPosition;
        var size = new Vector2(text.Text.Length * LetterWidth, LetterHeight) * text.FontSize;
        for (var i = 0; i < taken.Count && lift < HighestLift; i++)
        {
            var way = new Vector2(place.X, place.Y + lift) - taken[i].Middle;
            var needed = (size + taken[i].Size) / 2;
            if (MathF.Abs(way.X) >= needed.X || MathF.Abs(way.Y) >= needed.Y)
                continue;
            lift = MathF.Min(HighestLift, lift + needed.Y - way.Y + 1);
            // Up there it may cover one that it was clear of.
            i = -1;
        }
        place.Y += lift;
        text.Transform.LocalPosition = place;
        taken.Add((new Vector2(place.X, place.Y), size));
    }

    public override void OnLate() => taken.Clear();

    /// <summary>Puts a widget where the player sees this point of the field.</summary>
    public static void PlaceOver(Vector3 point, Transform widget)
    {
        if (UGameplayInfo.instance is { } battle)
            UGameStatices.GetWorldToWidgetLocation(battle.localCamera?.WorldCamera, battle.uiMainCamera, point, widget);
    }
}
