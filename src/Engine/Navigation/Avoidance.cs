using System.Numerics;

namespace Kestrin.Engine;

/// <summary>How agents pass each other. Of two the one with the higher priority number gives way; equal ones share the effort.</summary>
static class Avoidance
{
    /// <summary>Seconds that an agent looks ahead.</summary>
    const float Ahead = 1.2f;

    /// <summary>Metres a second at which agents are pushed apart at most: who is set free within others must not jump.</summary>
    const float FastestPush = 6;

    /// <summary>Turns that are tried, in degrees; each step of quality adds one to both sides.</summary>
    static readonly float[] turns = [20, 42, 66, 95];

    static readonly List<NavAgent> near = [];

    /// <summary>The velocity closest to the wanted one that leads to no collision soon.</summary>
    internal static Vector2 Steer(NavAgent agent, Vector2 wanted, Vector2 goal)
    {
        near.Clear();
        var speed = wanted.Length();
        foreach (var other in Navigation.Agents)
        {
            if (other == agent || other.AvoidanceQuality == 0)
                continue;
            // A firm one stays in the way, whatever its priority.
            if (!other.IsFirm && other.AvoidancePriority > agent.AvoidancePriority)
                continue;
            var away = (other.Flat - agent.Flat).Length();
            var touching = agent.Radius + other.Radius;
            if (away > touching + (speed + other.Going.Length()) * Ahead)
                continue;
            // An agent doesn't avoid the one that it walks up to.
            if ((other.Flat - goal).Length() < touching)
                continue;
            near.Add(other);
        }
        if (near.Count == 0 || Danger(agent, wanted) == 0)
        {
            agent.Side = 0;
            return wanted;
        }
        var best = wanted;
        var cost = float.MaxValue;
        var side = agent.Side;
        Try(wanted, 0, 0);
        for (var i = 0; i < Math.Min(agent.AvoidanceQuality, turns.Length); i++)
        {
            var (sin, cos) = MathF.SinCos(turns[i] / Angles.ToDegrees);
            Try(new(wanted.X * cos - wanted.Y * sin, wanted.X * sin + wanted.Y * cos), turns[i], 1);
            Try(new(wanted.X * cos + wanted.Y * sin, wanted.Y * cos - wanted.X * sin), turns[i], -1);
        }
        agent.Side = side;
        return best;

        void Try(Vector2 way, float turn, int to)
        {
            if (to != 0 && agent.MeetsWall(way * 0.2f))
                return;
            for (var share = 1f; share > 0.3f; share -= 0.5f)
            {
                // An agent that has begun to pass on one side keeps to it.
                var price =
                    turn / 120 + (1 - share) * 0.5f + Danger(agent, way * share) + (to == -agent.Side && to != 0 ? 0.3f : 0);
                if (price < cost)
                {
                    best = way * share;
                    cost = price;
                    side = to == 0 ? agent.Side : to;
                }
            }
        }
    }

    /// <summary>0 when this velocity is safe for the time ahead, 1 or more when it leads into somebody at once.</summary>
    static float Danger(NavAgent agent, Vector2 velocity)
    {
        var worst = 0f;
        foreach (var other in near)
        {
            var away = other.Flat - agent.Flat;
            var closing =
                other.AvoidancePriority == agent.AvoidancePriority && other.Going != Vector2.Zero
                    ? 2 * velocity - agent.Going - other.Going
                    : velocity - other.Going;
            var touching = agent.Radius + other.Radius;
            var along = Vector2.Dot(away, closing);
            var speed = closing.LengthSquared();
            var room = away.LengthSquared() - touching * touching;
            if (along <= 0 || speed < 1e-6f)
                continue;
            if (room <= 0)
            {
                worst = Math.Max(worst, 1 + along / MathF.Sqrt(speed * away.LengthSquared()));
                continue;
            }
            var root = along * along - speed * room;
            if (root > 0)
                worst = Math.Max(worst, 1 - (along - MathF.Sqrt(root)) / speed / Ahead);
        }
        return worst;
    }

    /// <summary>Positive when the first gives way, negative when the second does, 0 for both.</summary>
    static int WhoIsPushed(NavAgent a, NavAgent b) =>
        a.IsFirm == b.IsFirm ? a.AvoidancePriority.CompareTo(b.AvoidancePriority)
        : a.IsFirm ? -1
        : 1;

    /// <summary>Pushes overlapping agents apart.</summary>
    internal static void Separate(List<NavAgent> agents)
    {
        // The last to walk in a place would keep it in memory.
        near.Clear();
        var farthest = FastestPush * (float)Clock.Delta;
        for (var i = 0; i < agents.Count; i++)
        {
            var a = agents[i];
            if (a.AvoidanceQuality == 0)
                continue;
            for (var j = i + 1; j < agents.Count; j++)
            {
                var b = agents[j];
                var touching = a.Radius + b.Radius;
                var away = b.Flat - a.Flat;
                if (b.AvoidanceQuality == 0 || away.LengthSquared() >= touching * touching || !a.IsOnMesh || !b.IsOnMesh)
                    continue;
                var distance = away.Length();
                // Two in one point part along a way of their own.
                var way = distance > 1e-4f ? away / distance : new Vector2(MathF.Cos(i + j * 2.4f), MathF.Sin(i + j * 2.4f));
                var overlap = Math.Min((touching - distance) * 0.5f, farthest);
                var share = WhoIsPushed(a, b);
                if (share >= 0)
                    a.Push(way * -overlap * (share == 0 ? 0.5f : 1));
                if (share <= 0)
                    b.Push(way * overlap * (share == 0 ? 0.5f : 1));
            }
        }
    }
}
