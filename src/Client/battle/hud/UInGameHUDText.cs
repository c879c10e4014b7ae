using System.Numerics;
using Kestrin.Engine;

namespace Kestrin.Client.Battle;

/// <summary>What the floating texts and bars of pawns hang below.</summary>
public sealed class UInGameHUDText : BattleSingle<UInGameHUDText>
{
    /// <summary>Begins above the bars.</summary>
    int topDepth = 100;

    public static SceneObject? Instance => instance?.Object;

    /// <summary>A depth above all texts so far, and so much more. Counted, since a search of all widgets would cost time at every blow.</summary>
    public int TakeDepth(int extra) => topDepth += 1 + extra;

    /// <summary>Puts a widget where the player sees this point of the field.</summary>
    public static void PlaceOver(Vector3 point, Transform widget)
    {
        if (UGameplayInfo.instance is { } battle)
            UGameStatices.GetWorldToWidgetLocation(battle.localCamera?.WorldCamera, battle.uiMainCamera, point, widget);
    }
}
