using System.Numerics;
using Kestrin.Data;
using Kestrin.Engine;

namespace Kestrin.Client;

/// <summary>On every unit's template: its size on the ground, and what turns a fresh copy into a hero of the lobby.</summary>
public sealed partial class UGameUnitPackage : Component
{
    public float navRadius = 0.9f, navHeight = 2;

    /// <summary>False, and nothing changed, for a unit that the tables don't know.</summary>
    public bool BuildLobbyUnitPackage(int inUnitTableID, int inUnitVisualTableID, int inTeamSlot)
    {
        var tables = UGameTableManager.Instance;
        if (tables.GetUnitTable(inUnitTableID) == null || tables.GetUnitVisualTable(inUnitVisualTableID) is not { } visual) return false;
        var pawn = Object.Add<ALobbyPawn>();
        pawn.StaticVar(inUnitTableID, inUnitVisualTableID, inTeamSlot);
        pawn.ActorScale = new Vector3(visual.lobby_scale);
        if (Get<Collider>() is { } collider) collider.IsTrigger = true;
        return true;
    }
}
