/*
 * Runs navigation agents through small scenes and checks their paths, their movement and how they
 * react to obstacles. A test first creates a SteppedGame, then lays a navmesh, adds agents and
 * obstacles, requests a path and advances time by hand. Length measures the path an agent has
 * planned, and ShortestOverCorners computes the best possible length independently for comparison.
 * The game must exist before the scene is filled, and it is disposed at the end of the test or
 * level.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class NavigationAgentTests
{
    /// <summary>
    /// Agents stand on the navmesh, which lies this far above the floor, so expected positions
    /// contain it as their height.
    /// </summary>
    private const float Floor = Floors.Lift;

    [Fact]
    public void Agent_takes_the_shortest_path_around_a_pillar()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        // At z = 5.1 the agent is slightly nearer to the pillar's front side: the detour to z =
        // 6.5 is 1.4 m, the one to z = 3.5 is 1.6 m. This makes the shortest path unique.
        var agent = Agent(new Vector3(1f, Floor, 5.1f));
        var destination = new Vector3(9f, 0f, 5.1f);
        Assert.True(agent.RequestPath(destination));
        Assert.Equal(destination, agent.Destination);
        // The pillar from 4 to 6 grows by the clearance to 3.5 to 6.5. The path has two slanted
        // legs of about 2.87 m and 3 m along the pillar, about 8.73 m in all.
        Assert.Equal(2f * MathF.Sqrt(2.5f * 2.5f + 1.4f * 1.4f) + 3f, Length(agent), 0.001f);
        Assert.True(Props.Near(agent.SteeringTarget, new Vector3(3.5f, Floor, 6.5f)));

        var seconds = 0;
        // The limit of 20 keeps the test from running forever if the agent doesn't arrive.
        for (; agent.HasPath && seconds < 20; seconds++) game.Step(1.0);
        Assert.True(Props.Near(agent.Transform.Position, new Vector3(9f, Floor, 5.1f), 0.01f), $"{agent.Transform.Position}");
        Assert.Equal(3, seconds);
        Assert.True(agent.Velocity == default && agent.SteeringTarget == agent.NextPosition);

        // The path leads up the ramp and along the bridge, above the corridor.
        agent.Destination = new Vector3(13f, 3f, 17f);
        game.Step(20.0);
        Assert.True(Props.Near(agent.Transform.Position, new Vector3(13f, 3f + Floor, 17f), 0.01f), $"{agent.Transform.Position}");
    }

    [Fact]
    public void Agent_finds_the_shortest_path_among_random_obstacles()
    {
        // The fixed seed produces the same levels and routes in every run, so a failure can be
        // repeated.
        var random = new Random(5);
        var compared = 0;
        for (var level = 0; level < 12; level++)
        {
            using var game = new SteppedGame();
            var builder = new NavigationMeshBuilder { Clearance = 0.2f };
            builder.Floor("Hall", 0f, 0f, 20f, 20f);
            for (var i = 0; i < 12; i++)
            {
                float x = random.NextSingle() * 20f, z = random.NextSingle() * 20f, width = 0.3f + random.NextSingle() * 2f,
                    depth = 0.3f + random.NextSingle() * 2f;
                // The four corners lie left, front, right and back of the centre, which makes a
                // diamond. Its slanted sides give paths that don't follow the axes.
                builder.Block("Block", -1f, 1f, new(x - width, z), new(x, z + depth), new(x + width, z), new(x, z - depth));
            }

            var mesh = builder.Lay();
            // A shortest path around straight-edged obstacles bends only at corners of the border,
            // so these are the only places the comparison needs besides start and end.
            var turns = Floors.Border(mesh).Select(edge => mesh.Corners[edge.From]).Distinct().ToList();
            var agent = Agent(default);
            for (var i = 0; i < 12; i++)
            {
                Vector3 from = new(random.NextSingle() * 20f, Floor, random.NextSingle() * 20f),
                    to = new(random.NextSingle() * 20f, Floor, random.NextSingle() * 20f);
                // Points inside an obstacle or its clearance have no navmesh within 1 mm and are
                // skipped.
                if (!Navigation.FindNearest(from, 0.001f, out _) || !Navigation.FindNearest(to, 0.001f, out _)) continue;
                var expected = ShortestOverCorners(from, to, turns);
                // Infinity means that obstacles separate the two points completely, so there is no
                // length to compare.
                if (float.IsInfinity(expected)) continue;
                Assert.True(agent.Place(from) && agent.RequestPath(to));
                Assert.True(Props.Near(expected, Length(agent), 0.01f),
                    $"level {level}, {from} to {to}: {Length(agent)} in place of {expected}");
                compared++;
            }
        }

        // Without this, the test would also pass if nearly all of the 144 pairs were skipped.
        Assert.True(compared > 50, $"{compared}");
    }

    [Fact]
    public void Agent_takes_a_detour_if_a_door_on_its_path_is_closed()
    {
        using var game = new SteppedGame();
        // Two rooms connected by a short and a long path.
        var builder = new NavigationMeshBuilder { Clearance = 0f };
        builder.Floor("Left", 0f, 0f, 5f, 10f);
        builder.Floor("Right", 6f, 0f, 11f, 10f);
        builder.Floor("Near door", 5f, 4f, 6f, 5f);
        builder.Floor("Far door", 5f, 9f, 6f, 10f);
        builder.Lay();
        var agent = Agent(new Vector3(2f, Floor, 4.5f));
        agent.Radius = 0.2f;
        var to = new Vector3(9f, Floor, 4.5f);
        Assert.True(agent.RequestPath(to));
        Assert.Equal(7f, Length(agent), 0.001f);

        // Obstacle and agent radius add up to 0.8 + 0.2 = 1 m, which closes a door that is 1 m
        // wide.
        var doors = new[] { Obstacle(new Vector3(5.5f, 0f, 4.5f)), Obstacle(new Vector3(5.5f, 0f, 9.5f)) };
        doors[1].Enabled = false;
        Assert.True(agent.RequestPath(to));
        // Through the far door the way is twice √(3² + 4.5²) plus 1 m, about 11.8 m.
        Assert.InRange(Length(agent), 11f, 12.5f);
        doors[1].Enabled = true;
        // With both doors closed the request still succeeds, but the path ends on this side of the
        // right room.
        Assert.True(agent.RequestPath(to));
        Assert.True(agent.Corners[^1].x < 6.001f);
        game.Step(6.0);
        Assert.True(agent.Transform.Position.x < 5f);
        // Trace returns true when it meets the navmesh border. Obstacles don't cut the navmesh, so
        // the straight line still counts as free.
        Assert.False(Navigation.Trace(new Vector3(2f, Floor, 4.5f), to, out _));

        doors[0].Enabled = doors[1].Enabled = false;
        Assert.True(agent.Place(new Vector3(2f, Floor, 4.5f)) && agent.RequestPath(to));
        Assert.Equal(7f, Length(agent), 0.001f);
    }

    [Fact]
    public void Agent_reset_to_the_same_position_in_every_frame_does_not_drift_away()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        var agent = Agent(new Vector3(3.1f, 1f, 13.7f));
        agent.MovesObject = agent.TurnsObject = false;
        // The object starts below the ramp's surface, and Place moves it onto the navmesh. Only
        // the position after that can serve as the reference.
        Assert.True(agent.Place(agent.Transform.Position));
        var stand = agent.Transform.Position;
        for (var step = 0; step < 600; step++)
        {
            agent.Destination = new Vector3(9f, 0f, 1f);
            game.StepFrames(1);
            Assert.True(agent.HasPath && agent.NextPosition != stand);
            Assert.True(agent.Place(agent.Transform.Position));
            // Assert.Equal compares exactly. Placing a point that is already on the navmesh must
            // return the very same point, or tiny errors would add up over 600 frames.
            Assert.Equal(stand, agent.Transform.Position);
        }
    }

    [Fact]
    public void Agent_moved_to_another_place_continues_its_path_from_there()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        var agent = Agent(new Vector3(1f, Floor, 1f));
        // The agent now moves only its own NextPosition, so the object must stay at x = 1 while
        // the agent walks on.
        agent.MovesObject = false;
        agent.Destination = new Vector3(9f, Floor, 1f);
        agent.NextPosition = new Vector3(5f, Floor, 2f);
        Assert.Equal(new Vector3(5f, Floor, 2f), agent.NextPosition);
        game.StepFrames(10);
        Assert.True(agent.NextPosition.x > 5f && agent.Velocity.x > 0f && agent.Transform.Position.x == 1f);
        Time.Scale = 0f;
        // Velocity is zero as soon as time stands still, without a step in between. The scale is
        // restored before the next frames.
        Assert.Equal(default, agent.Velocity);
        Time.Scale = 1f;
        agent.Speed = 0f;
        game.StepFrames(2);
        Assert.True(agent.HasPath && agent.Velocity == default);

        agent.Enabled = false;
        Assert.False(agent.HasPath || agent.IsOnMesh || agent.RequestPath(new Vector3(9f, Floor, 1f)));
        // Place works on a disabled agent too and moves the object. When enabled again, the agent
        // starts from there, without its old path.
        Assert.True(agent.Place(new Vector3(8f, Floor, 8f)) && agent.Transform.Position.x == 8f);
        Assert.False(agent.Place(new Vector3(8f, 30f, 8f)));
        agent.Enabled = true;
        Assert.True(agent.IsOnMesh && !agent.HasPath && agent.NextPosition.x == 8f);
        Assert.False(agent.RequestPath(new Vector3(8f, 30f, 8f)) || agent.RequestPath(new Vector3(float.NaN, 0f, 8f)));
    }

    [Fact]
    public void Walking_agents_avoid_obstacles_and_each_other()
    {
        using var game = new SteppedGame();
        var builder = new NavigationMeshBuilder();
        builder.Floor("Hall", 0f, 0f, 20f, 20f);
        builder.Lay();
        // The obstacle stands exactly on the straight line of the single agent, and the other two
        // walk towards each other on one line, so nobody can arrive without swerving.
        Obstacle(new Vector3(10f, 0f, 5f));
        var (single, there, back) = (Agent(new Vector3(2f, Floor, 5f)), Agent(new Vector3(2f, Floor, 15f)),
            Agent(new Vector3(18f, Floor, 15f)));
        single.Destination = new Vector3(18f, Floor, 5f);
        there.Destination = new Vector3(18f, Floor, 15f);
        back.Destination = new Vector3(2f, Floor, 15f);
        float toObstacle = 99f, toEachOther = 99f;
        for (var step = 0; step < 600; step++)
        {
            game.StepFrames(1);
            toObstacle = MathF.Min(toObstacle, Vector3.Distance(single.Transform.Position, new Vector3(10f, Floor, 5f)));
            toEachOther = MathF.Min(toEachOther, Vector3.Distance(there.Transform.Position, back.Transform.Position));
        }

        // The lower limits show that nobody walks through anything, the upper limits that nobody
        // swerves further than needed.
        Assert.InRange(toObstacle, 1.25f, 1.4f);
        Assert.InRange(toEachOther, 0.9f, 1.2f);
        Assert.All([single, there], agent =>
            Assert.True(Props.Near(agent.Transform.Position.x, 18f, 0.05f), $"{agent.Transform.Position}"));
        Assert.True(Props.Near(back.Transform.Position.x, 2f, 0.05f), $"{back.Transform.Position}");
    }

    private static NavigationAgent Agent(Vector3 position) => Props.Make<NavigationAgent>(position, "Agent");

    private static NavigationObstacle Obstacle(Vector3 position)
    {
        var obstacle = Props.Make<NavigationObstacle>(position, "Obstacle");
        obstacle.Radius = 0.8f;
        return obstacle;
    }

    /// <summary>
    /// Corners doesn't include the agent's own position, so the sum starts at NextPosition. Heights
    /// are ignored, so a ramp counts only with its length on the ground.
    /// </summary>
    private static float Length(NavigationAgent agent)
    {
        var length = 0f;
        var from = agent.NextPosition;
        foreach (var corner in agent.Corners)
        {
            length += Vector2.Distance(new Vector2(from.x, from.z), new Vector2(corner.x, corner.z));
            from = corner;
        }

        return length;
    }

    /// <summary>
    /// Dijkstra's algorithm over all places that see each other. Start and end are appended last,
    /// so they are at ^2 and ^1. The result is infinity if the end can't be reached.
    /// </summary>
    private static float ShortestOverCorners(Vector3 from, Vector3 to, List<Vector3> turns)
    {
        var places = new List<Vector3>(turns) { from, to };
        var length = Enumerable.Repeat(float.PositiveInfinity, places.Count).ToArray();
        var isDone = new bool[places.Count];
        length[^2] = 0f;
        while (true)
        {
            var at = -1;
            for (var i = 0; i < places.Count; i++)
                if (!isDone[i] && length[i] < float.PositiveInfinity && (at < 0 || length[i] < length[at])) at = i;
            // The nearest open place can't get any shorter, as distances aren't negative. The
            // search can therefore stop once that place is the end.
            if (at < 0 || at == places.Count - 1) return length[^1];
            isDone[at] = true;
            for (var i = 0; i < places.Count; i++)
            {
                var further = length[at] + Vector3.Distance(places[at], places[i]);
                // Trace comes last, so it runs only for places that would gain from this way.
                if (!isDone[i] && further < length[i] && !Navigation.Trace(places[at], places[i], out _)) length[i] = further;
            }
        }
    }
}
