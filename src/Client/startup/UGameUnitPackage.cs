using System.Numerics;
using Kestrin.Client.Battle;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>On every unit's template: its size on the ground, and what turns a fresh copy into a hero of the lobby.</summary>
public sealed partial class UGameUnitPackage : Component
{
    public float navRadius = 0.9f,
        navHeight = 2;

    /// <summary>A hero below this point, hidden; nothing for one that has no figure.</summary>
    public static ALobbyPawn? PlaceLobbyUnit(int inUnitTableID, int inUnitVisualTableID, SceneObject? point, int inTeamSlot)
    {
        if (
            point == null
            || Tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual
            || Templates.Place(visual.unit_prefeb, point) is not { } figure
        )
            return null;
        figure.SetLayerBelow(point.Layer);
        if (figure.Get<UGameUnitPackage>()?.BuildLobbyUnitPackage(inUnitTableID, inUnitVisualTableID, inTeamSlot) != true)
        {
            World.Destroy(figure);
            return null;
        }
        figure.Send(nameof(AActor.PreStart));
        figure.SetActive(false);
        return figure.Get<ALobbyPawn>();
    }

    /// <summary>False, and nothing changed, for a unit that the tables don't know.</summary>
    public bool BuildLobbyUnitPackage(int inUnitTableID, int inUnitVisualTableID, int inTeamSlot)
    {
        var tables = Tables;
        if (tables.GetUnitTable(inUnitTableID) == null || tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual)
            return false;
        var pawn = Object.Add<ALobbyPawn>();
        pawn.StaticVar(inUnitTableID, inUnitVisualTableID, inTeamSlot);
        pawn.ActorScale = new Vector3(visual.lobby_scale);
        Get<NavAgent>()?.Enabled = false;
        if (Get<Collider>() is { } collider)
            collider.IsTrigger = true;
        return true;
    }
}
