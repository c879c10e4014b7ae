/*
 * Checks walking on a navigation mesh: arrival, written velocities, carved obstacles, avoidance
 * between agents, and baking from colliders. A test builds its mesh with Field or from a collider,
 * puts agents and obstacles on it, and then lets time pass with Steps, sixty of which make about
 * one second. Position, velocity and path are then read back from the agent, or the mesh is asked
 * directly through Navigation. The expected numbers rest on the measures of the field and the
 * speeds given in the helpers.
 */
using System.Numerics;

namespace Kestrin.Engine.Tests;

public class NavigationTests : WorldTest
{
    /// <summary>Twenty metres wide and forty long, in four quads that rise to 4 metres in the last one.</summary>
    static NavMesh Field()
    {
        // The points run in pairs, left then right, and each pair after the first closes a quad
        // with the one before it. The last quad climbs from 0 to 4 metres between z = 30 and z =
        // 40.
        var mesh = new SceneObject("Field").Add<NavMesh>();
        mesh.Strip =
        [
            new(-10, 0, 0),
            new(10, 0, 0),
            new(-10, 0, 10),
            new(10, 0, 10),
            new(-10, 0, 20),
            new(10, 0, 20),
            new(-10, 0, 30),
            new(10, 0, 30),
            new(-10, 4, 40),
            new(10, 4, 40),
        ];
        return mesh;
    }

    /// <summary>
    /// The place is set before the component is added, so the agent starts from it. An acceleration
    /// of 100 gains about 1.67 m/s a step, so 5 m/s is reached in three steps and hardly disturbs
    /// the travel times.
    /// </summary>
    static NavAgent Agent(Vector3 at, float speed = 5)
    {
        var o = new SceneObject("Agent");
        o.Transform.Position = at;
        var agent = o.Add<NavAgent>();
        agent.Speed = speed;
        agent.Acceleration = 100;
        return agent;
    }

    static NavObstacle Wall(Vector3 at, Vector3 size)
    {
        var o = new SceneObject("Wall");
        o.Transform.Position = at;
        var wall = o.Add<NavObstacle>();
        wall.Size = size;
        return wall;
    }

    /// <summary>
    /// Steps one frame at a time until the path is gone and returns the frames it took. The limit
    /// ends the loop for an agent that does not arrive, so the assertion after it fails instead of
    /// the run hanging.
    /// </summary>
    static int Walk(NavAgent agent, int most = 2000)
    {
        var frames = 0;
        while (agent.HasPath && frames < most)
        {
            Steps(1);
            frames++;
        }
        return frames;
    }

    /// <summary>
    /// Compares by straight distance, so errors on the three axes count together, and a distance
    /// equal to the reach still passes.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual, float reach = 0.01f) =>
        Assert.True((expected - actual).Length() <= reach, $"{actual} instead of {expected}");

    [Fact]
    public void AnAgentArrivesExactlyAndThenStands()
    {
        Field();
        var agent = Agent(new(0, 0, 5));
        // Giving a goal does not move the agent by itself: the velocity is still zero until the
        // next step.
        agent.Destination = new Vector3(0, 0, 10);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        Steps(1);
        Assert.NotEqual(Vector3.Zero, agent.Velocity);
        Steps(5);
        Near(new(0, 0, 5), agent.Velocity);
        // A lower speed also takes hold by way of the acceleration: from 5 to 2 needs two steps,
        // and three are given.
        agent.Speed = 2;
        Steps(3);
        Near(new(0, 0, 2), agent.Velocity);
        // Held fast near its goal it waits; it has not arrived.
        agent.Speed = 0;
        Steps(60);
        Assert.True(agent.HasPath);
        agent.Speed = 5;
        // About 4.5 metres are left after the short walk above, which at 5 m/s takes some 54
        // frames.
        Assert.InRange(Walk(agent), 40, 70);
        Assert.Equal(Vector3.Zero, agent.Velocity);
        Near(new(0, 0, 10), agent.Transform.Position, 0.001f);
        Assert.Equal(Quaternion.Identity, agent.Transform.Rotation);

        agent.Destination = new Vector3(0, 0, 38);
        Steps(10);
        // Stop clears the velocity at once, without a step, but keeps the goal: after Resume the
        // agent walks on with no new destination.
        agent.Stop();
        Assert.Equal(Vector3.Zero, agent.Velocity);
        var stood = agent.Transform.Position;
        Steps(10);
        Assert.Equal(stood, agent.Transform.Position);
        agent.Resume();
        Walk(agent);
        // The goal was given at height 0, but the agent ends on the slope: 8 of its 10 metres
        // along, at 0.8 * 4 = 3.2.
        Near(new(0, 3.2f, 38), agent.Transform.Position);
    }

    [Fact]
    public void AWrittenVelocityHoldsForOneStepAndNeverLeavesTheGround()
    {
        Field();
        var agent = Agent(new(9, 0, 5));
        for (var i = 0; i < 60; i++)
        {
            // Written anew before each step, because a written velocity lasts for one step only.
            // It reads back unchanged even when the edge of the mesh stops the sideways part.
            agent.Velocity = new Vector3(5, 0, 5);
            Steps(1);
            Assert.Equal(new Vector3(5, 0, 5), agent.Velocity);
        }
        // Sixty steps at 5 m/s carry z from 5 to 10, while x would come to 14 and is held at the
        // edge, 10.
        Near(new(10, 0, 10), agent.Transform.Position);
        Steps(10);
        Assert.Equal(Vector3.Zero, agent.Velocity);

        // Move acts at once, without a step. From x = 10 it leads to 6, and the 7 metres upward
        // are dropped because the agent stays on the ground.
        agent.Move(new Vector3(-4, 7, 0));
        Near(new(6, 0, agent.Transform.Position.Z), agent.Transform.Position);
        // A disabled agent follows neither Move nor a destination, so x stays at 6.
        agent.Enabled = false;
        agent.Move(new Vector3(-4, 0, 0));
        agent.Destination = Vector3.Zero;
        Steps(5);
        Assert.Equal(6, agent.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void WaysLeadAroundWhatIsCarvedAndFollowItsChanges()
    {
        Field();
        // The wall spans x from -10 to 6 and z from 14.5 to 15.5, which leaves only the right side
        // open, from 6 to 10. While it does not carve, rays and paths go straight through it.
        var wall = Wall(new(-2, 0, 15), new(16, 2, 1));
        wall.Carving = false;
        var agent = Agent(new(0, 0, 5));
        Assert.False(agent.Ray(new(0, 0, 25), out _));
        agent.Destination = new Vector3(0, 0, 25);
        Steps(30);
        Assert.Equal(0, agent.Transform.Position.X, 0.001f);

        // Carving is taken up in the next step, and the agent already under way must find a new
        // path. The ray now ends at 14.2: the face of the wall at 14.5 less a margin of 0.3.
        wall.Carving = true;
        Steps(1);
        Assert.True(agent.Ray(new(0, 0, 25), out var end));
        Near(new(0, 0, 14.2f), end, 0.1f);
        var widest = 0f;
        while (agent.HasPath)
        {
            Steps(1);
            widest = Math.Max(widest, agent.Transform.Position.X);
            // The forbidden strip is the wall with its margin, narrowed by 0.1 on each side to
            // allow for rounding.
            Assert.False(agent.Transform.Position is { Z: > 14.3f and < 15.7f, X: < 6.2f });
        }
        // The shortest way passes the wall's end at 6 plus the margin of 0.3; a much larger value
        // would mean a needless detour.
        Assert.InRange(widest, 6.2f, 6.6f);
        Near(new(0, 0, 25), agent.Transform.Position);

        // The other side is out of reach: as near as possible.
        wall.Size = new Vector3(40, 2, 1);
        var corners = new List<Vector3>();
        Steps(1);
        // FindPath returns false when the goal cannot be reached but still fills the corners, and
        // the last one is the nearest point on this side of the wall.
        Assert.False(Navigation.FindPath(new(0, 0, 5), new(3, 0, 25), corners));
        Near(new(3, 0, 14.2f), corners[^1]);
        Steps(1);

        // An agent is pushed aside when an obstacle appears on it.
        wall.Transform.Position = new Vector3(0, 0, 24.5f);
        Steps(2);
        // The wall now covers z from 24 to 25, and with the margin up to 25.3, so the agent
        // standing at 25 is moved to that edge.
        Near(new(0, 0, 25.3f), agent.Transform.Position);
    }

    [Fact]
    public void AnObstacleThatCarvesOnlyWhenStillDoesNotWhileItMoves()
    {
        Field();
        // With a radius of 1 the capsule begins at z = 9, and the margin of 0.3 puts the end of
        // the ray at 8.7.
        var ball = Wall(new(0, 0, 10), Vector3.One);
        ball.Shape = ObstacleShape.Capsule;
        ball.Radius = 1;
        ball.CarvingOnlyStationary = true;
        Steps(2);
        Assert.True(Navigation.Ray(new(0, 0, 5), new(0, 0, 15), out var end));
        Near(new(0, 0, 8.7f), end);
        // A small shift is enough to lift the carving for the next step; one further step without
        // movement brings it back.
        ball.Transform.Position += new Vector3(0.1f, 0, 0);
        Steps(1);
        Assert.False(Navigation.Ray(new(0, 0, 5), new(0, 0, 15), out _));
        Steps(1);
        Assert.True(Navigation.Ray(new(0, 0, 5), new(0, 0, 15), out _));
    }

    [Fact]
    public void AgentsPassEachOtherAndTheHigherNumberGivesWay()
    {
        Field();
        // Two agents meet exactly head on along z while two cross their way along x. Only the
        // first gets a priority of its own, and it must keep to x = 0 while the others give way.
        var agents = new[] { Agent(new(0, 0, 5)), Agent(new(0, 0, 25)), Agent(new(-9, 0, 15.3f)), Agent(new(9, 0, 15)) };
        agents[0].AvoidancePriority = 40;
        agents[0].Destination = new Vector3(0, 0, 25);
        agents[1].Destination = new Vector3(0, 0, 5);
        agents[2].Destination = new Vector3(9, 0, 15);
        agents[3].Destination = new Vector3(-9, 0, 15);
        // The longest way is 20 metres, or 4 seconds at 5 m/s, so 400 steps leave time for the
        // detours. Agents at rest settle 1 metre apart; 0.8 allows them to squeeze a little in
        // passing.
        for (var i = 0; i < 400; i++)
        {
            Steps(1);
            Assert.Equal(0, agents[0].Transform.Position.X, 0.01f);
            foreach (var a in agents)
            foreach (var b in agents)
                Assert.True(
                    a == b || (a.Transform.Position - b.Transform.Position).Length() > 0.8f,
                    $"{a.Transform.Position} {b.Transform.Position} in frame {i}"
                );
        }
        Assert.All(agents, agent => Assert.False(agent.HasPath));
    }

    [Fact]
    public void AFirmAgentIsPushedByNobody()
    {
        Field();
        var firm = Agent(new(0, 0, 5));
        firm.IsFirm = true;
        var other = Agent(new(0.3f, 0, 5));
        // The lower number would normally make the firm agent give way. Being firm outweighs that,
        // so the other is pushed from 0.3 metres to the full metre.
        other.AvoidancePriority = firm.AvoidancePriority - 10;
        Steps(60);
        Near(new(0, 0, 5), firm.Transform.Position);
        Assert.Equal(1, (firm.Transform.Position - other.Transform.Position).Length(), 0.05f);
    }

    /// <summary>
    /// With 0 the way leads exactly through the firm agent, where neither side is nearer; with 0.3
    /// it passes 0.15 metres beside its centre.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.3f)]
    public void EvenWhoGivesWayToNobodyWalksRoundAFirmAgent(float aside)
    {
        Field();
        var firm = Agent(new(0, 0, 5));
        firm.IsFirm = true;
        var other = Agent(new(aside, 0, 1));
        other.AvoidancePriority = firm.AvoidancePriority - 10;
        other.Destination = new(0, 0, 9);
        Steps(240);
        Near(new(0, 0, 9), other.Transform.Position);
    }

    [Fact]
    public void StandingInOneAnotherTheyPartWithoutWalking()
    {
        Field();
        var a = Agent(new(0, 0, 5));
        var b = Agent(new(0, 0, 5));
        var ghost = Agent(new(0, 0, 5));
        // Without avoidance the ghost neither is pushed nor counts for the other two.
        ghost.AvoidanceQuality = 0;
        Steps(1);
        // One step may move the agent by 0.15 metres at most, so they part gradually and do not
        // jump. Being pushed is not reported as velocity either.
        Assert.InRange(a.Transform.Position.Z, 4.85f, 5.15f);
        Steps(60);
        Assert.Equal(1, (a.Transform.Position - b.Transform.Position).Length(), 0.05f);
        Assert.Equal(Vector3.Zero, a.Velocity);
        Near(new(0, 0, 5), ghost.Transform.Position);
    }

    [Fact]
    public void GroundIsBakedWhereItIsLevelEnough()
    {
        var ground = new SceneObject("Ground").Add<MeshCollider>();
        ground.Mesh = new Mesh
        {
            // A floor, a cliff of 5 metres, and a floor above it.
            Positions =
            [
                new(0, 0, 0),
                new(10, 0, 0),
                new(10, 0, 10),
                new(0, 0, 10),
                new(10, 5, 11),
                new(0, 5, 11),
                new(10, 5, 20),
                new(0, 5, 20),
            ],
            Indices = [0, 2, 1, 0, 3, 2, 3, 4, 2, 3, 5, 4, 5, 6, 4, 5, 7, 6],
            VertexCount = 8,
            IndexCount = 18,
        };
        // Here the mesh gets no strip but a collider to bake from. The queries follow without a
        // step, so the result must be there as soon as it is asked for.
        var mesh = new SceneObject("Ways").Add<NavMesh>();
        mesh.Ground = [ground];
        Assert.False(Navigation.Ray(new(1, 0, 1), new(9, 0, 9), out _));
        // The cliff climbs 5 metres over a depth of 1 and is left out, so a ray from the lower
        // floor to the upper one is stopped.
        Assert.True(Navigation.Ray(new(1, 0, 1), new(5, 0, 15), out _));
        // The point lies 1 metre below the upper floor; the answer keeps x and z and corrects the
        // height.
        Assert.True(Navigation.Nearest(new(5, 4, 12), out var above));
        Near(new(5, 5, 12), above);
        // This agent stands 40 metres beyond the edge of the ground, and a valid goal does not
        // bring it onto the mesh.
        var lost = Agent(new(50, 0, 5));
        lost.Destination = new Vector3(5, 0, 5);
        Steps(1);
        Assert.False(lost.IsOnMesh);

        // What lies storeys above all ground is no goal.
        var agent = Agent(new(5, 0, 5));
        agent.Destination = new Vector3(5, 50, 5);
        Steps(1);
        Assert.False(agent.HasPath);
    }
}
