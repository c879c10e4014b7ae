/*
 * Finds the pawn or escape point that an action aims at or looks to. StartAimed calls SetTarget
 * before it asks for a state, and the choice of skills and the start of an assault use the same
 * searches. Consider filters the candidates and sorts them into found, and Pick takes one by its
 * order. As found is shared, a search clears it and picks before another may begin.
 */
using System.Numerics;
using Kestrin.Engine;
using static Kestrin.Client.Battle.AIDef;

namespace Kestrin.Client.Battle;

/// <summary>Whom an action aims at, and where the monster looks meanwhile.</summary>
public sealed partial class AIController
{
    const float RightAngle = 90;

    /// <summary>The allies or escape points that a search may pick from, the nearest first.</summary>
    readonly List<(Component Candidate, float Distance)> found = [];

    public APawn? TargetPawn { get; private set; }
    public Vector3 TargetPos { get; private set; }
    public Transform? LookTarget { get; private set; }
    public APawn? LookTargetPawn { get; private set; }

    void SetTarget(AIActBase _act)
    {
        TargetPawn = FIndTarget(_act.Target, _act.SearchData);
        // Without a point TargetPos keeps its former value. TargetPawn is null for a point target,
        // which StartAimed allows.
        if (_act.Target == GazeTarget.Point && FindPoint(_act.SearchData) is { } point)
            TargetPos = point.Transform.Position;
        LookTargetPawn = _act.LookTarget == GazeTarget.Enemy ? AI.FindEnemy() : FIndTarget(_act.LookTarget, _act.LookSearchData);
        LookTarget = _act.LookTarget == GazeTarget.Point ? FindPoint(_act.LookSearchData)?.Transform : LookTargetPawn?.Transform;
    }

    APawn? FIndTarget(GazeTarget inTarget, USearchTypeData inSearchData) =>
        inTarget switch
        {
            // An action for an ally has left that ally as the enemy.
            GazeTarget.Enemy => Pawn.GetEnemy() is AMonsterPawn ? AI.FindEnemy() : Pawn.GetEnemy(),
            GazeTarget.Ally => FindAlly(inSearchData),
            _ => null,
        };

    APawn? FindAlly(USearchTypeData search)
    {
        found.Clear();
        foreach (var ally in UGameplayInfo.instance?.SceneSpawnMonsters ?? [])
            if (ally != Pawn)
                Consider(ally, ally.spawnUniqueKey, Movement?.TargetDistance(ally.ActorPosition, false) ?? 0, search);
        return Pick(search) as APawn;
    }

    AEscapePoint? FindPoint(USearchTypeData inSearchData)
    {
        // Null also when the monster has no enemy; ProcessAssault then asks for the follow state
        // instead of the escape.
        if (ASpawnKismet.instance?.GetEscapePointGroup() is not { } group || Pawn.GetEnemy() == null)
            return null;
        found.Clear();
        foreach (var point in group.escapePoints)
            Consider(point, point.id, Vector3.Distance(Pawn.ActorPosition, point.Transform.Position), inSearchData);
        return Pick(inSearchData) as AEscapePoint;
    }

    void Consider(Component candidate, int key, float distance, USearchTypeData search)
    {
        // A distance equal to the limit passes, and AnyKey lets any key through.
        if (distance > search.SearchDistance || search.SearchValue != USearchTypeData.AnyKey && search.SearchValue != key)
            return;
        var angle = Vectors.Angle(candidate.Transform.Position - Pawn.ActorPosition, Pawn.ActorDirection);
        // An angle of exactly 90 counts as neither front nor back.
        if (
            search.SearchType == SearchType.Front && angle >= RightAngle
            || search.SearchType == SearchType.Back && angle <= RightAngle
        )
            return;
        var place = found.Count;
        // Equal distances keep their order: 5 put into 2, 5, 9 goes to place 2.
        while (place > 0 && ComparisonDistance(found[place - 1].Distance, distance) > 0)
            place--;
        found.Insert(place, (candidate, distance));
    }

    static int ComparisonDistance(float a, float b) => a.CompareTo(b);

    Component? Pick(USearchTypeData search)
    {
        // The order counts from 1: with 4 found, the second is place 1 for Near and 2 for Far. An
        // order out of range, or nothing found, ends as null below.
        var place = search.SearchDistanceType switch
        {
            SearchDistanceType.Near => search.SearchOder - 1,
            SearchDistanceType.Far => found.Count - search.SearchOder,
            _ => Rng.Int(0, found.Count),
        };
        return UGameStatices.IsAbleArrayLength(found.Count, place) ? found[place].Candidate : null;
    }
}
