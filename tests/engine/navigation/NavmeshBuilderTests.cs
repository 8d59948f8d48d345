/*
 * Checks the triangles that NavigationMeshBuilder makes from floors, ramps, doorsteps and blocks,
 * and the errors it throws for layouts that don't fit together. Most tests describe a layout, call
 * Build and examine the result directly, without a running game. Floors.Border finds the outer
 * edges and throws if two triangles use an edge in the same direction, and Seams searches those
 * edges for vertices that split them. Only the test that traces ways needs a game, because Trace
 * works on the navmesh in the scene.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Xunit;

namespace Engine.Tests;

public sealed class NavmeshBuilderTests
{
    [Fact]
    public void Navmesh_border_is_a_closed_outline_around_floors_and_obstacles()
    {
        var mesh = Floors.HallAndBridge().Build();
        var border = Floors.Border(mesh);
        // The expected length of the navmesh's border in metres: hall 40, room + 20, corridor + 32, pillar 12, the sides of the ramp
        // without its opening in the hall, and the bridge without the end of the ramp.
        var byHand = 40f + 20f + 32f + 12f + 2f * MathF.Sqrt(45f) - 2f + 30f;
        // The corridor adds twice 16 m because 1 m of its 17 m lies inside the room. The pillar's
        // sides grow from 2 to 3 m by the clearance, so its outline is 12 m.
        Assert.Equal(byHand, border.Sum(edge => Vector3.Distance(mesh.Corners[edge.From], mesh.Corners[edge.To])), 0.01f);
        // One border edge leaves each border corner, and the next line shows that one arrives
        // there too. Together this means closed loops that don't touch each other.
        Assert.All(border.GroupBy(edge => edge.From), group => Assert.Single(group));
        Assert.Equal(border.Select(edge => edge.From).Order(), border.Select(edge => edge.To).Order());
        Assert.All(mesh.Corners, corner => Assert.InRange(corner.y, Floors.Lift, 3f + Floors.Lift + 0.001f));
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Corners[mesh.Indices[i]], b = mesh.Corners[mesh.Indices[i + 1]], c = mesh.Corners[mesh.Indices[i + 2]];
            // The cross product points up only if the corners run clockwise seen from above and
            // the triangle isn't degenerate.
            Assert.True(Vector3.Cross(b - a, c - a).y > 0f);
        }

        // The same layout must give the same corners and indices in the same order, not just the
        // same shape.
        var again = Floors.HallAndBridge().Build();
        Assert.True(mesh.Corners.SequenceEqual(again.Corners) && mesh.Indices.SequenceEqual(again.Indices));
    }

    [Fact]
    public void Navmesh_of_overlapping_rooms_has_no_gaps()
    {
        var refused = 0;
        for (var seed = 0; seed < 400; seed++)
        {
            // The seed is the number of the layout, so a failing one can be built again on its
            // own.
            var random = new Random(seed);
            float Between(float low, float high) => low + (high - low) * random.NextSingle();
            var builder = new NavigationMeshBuilder();
            // Counting down draws the number of rooms only once, from 3 to 8. In the condition of
            // a loop it would be drawn anew in each pass.
            for (var i = random.Next(3, 9); i > 0; i--)
            {
                // A third of the rooms stay parallel to the axes, so that parallel edges occur
                // besides arbitrary angles.
                var corners = Square(new Vector3(Between(-10f, 10f), 0f, Between(-10f, 10f)), Between(2f, 8f), Between(2f, 8f),
                    random.Next(3) == 0 ? 0f : Between(0f, 360f));
                builder.Walk("Room", random.Next(5) == 0 ? 1 : 0, corners);
            }

            for (var i = random.Next(8); i > 0; i--)
            {
                var corners = Square(new Vector3(Between(-10f, 10f), 0f, Between(-10f, 10f)), Between(0.2f, 1f), Between(0.2f, 1f),
                    Between(0f, 360f));
                builder.Block("Pillar", -1f, 1f, [.. corners.Select(corner => new Vector2(corner.x, corner.z))]);
            }

            try
            {
                var mesh = builder.Build();
                // The result isn't needed: the call throws InvalidOperationException for badly
                // joined triangles, which isn't caught below and fails the test.
                Floors.Border(mesh);
                Assert.Empty(Seams(mesh));
            }
            catch (InvalidDataException error)
            {
                // Random rooms can really end up a hair's breadth apart, so a reported gap is a
                // valid answer. Other rejections are counted, and at most 4 in 400 layouts are
                // tolerated.
                if (!error.Message.Contains("have a gap", StringComparison.Ordinal)) refused++;
            }
        }

        Assert.InRange(refused, 0, 4);
    }

    [Theory]
    [InlineData("steep", "is steeper than 45°")]
    [InlineData("bent", "isn't flat")]
    [InlineData("dented", "isn't convex")]
    [InlineData("ramp into the middle", "meets \"Hall\" in its middle")]
    [InlineData("through the floor", "meets \"Hall\" in its middle")]
    [InlineData("house at the foot of the stairs", "an object blocks the way")]
    [InlineData("a hand's breadth away", "have a gap near")]
    [InlineData("a thumb's breadth higher", "have a gap near")]
    public void Navmesh_on_which_the_hero_could_get_stuck_is_rejected(string fault, string message)
    {
        var builder = new NavigationMeshBuilder();
        // Build must stay inside this call, since the problem may come to light only when all the
        // pieces are known. The part at fault is named Odd in each case, and the message must
        // contain that name.
        var error = Assert.Throws<InvalidDataException>(() =>
        {
            builder.Floor("Hall", 0f, 0f, 10f, 10f);
            switch (fault)
            {
                case "steep":
                    // The ramp rises 3 m over 2 m, about 56°.
                    builder.Walk("Odd", 0, new(0f, 0f, 10f), new(0f, 3f, 12f), new(2f, 3f, 12f), new(2f, 0f, 10f));
                    break;
                case "bent":
                    // Only one of the four corners is raised, so they don't share a plane.
                    builder.Walk("Odd", 0, new(0f, 0f, 10f), new(0f, 1f, 12f), new(2f, 0f, 12f), new(2f, 0f, 10f));
                    break;
                case "dented":
                    // The third corner lies inside the triangle of the other three.
                    builder.Walk("Odd", 0, new(0f, 0f, 10f), new(0f, 0f, 14f), new(1f, 0f, 11f), new(4f, 0f, 10f));
                    break;
                case "ramp into the middle":
                    // The slope is allowed, 3 m over 6 m, but its foot is at z = 5, far from the
                    // edge of the hall.
                    builder.Walk("Odd", 0, new(2f, 0f, 5f), new(2f, 3f, 11f), new(4f, 3f, 11f), new(4f, 0f, 5f));
                    break;
                case "house at the foot of the stairs":
                    builder.Block("House", 0f, 4f, new(2f, 8f), new(2f, 9.9f), new(5f, 9.9f), new(5f, 8f));
                    // The doorstep lies almost entirely inside the house, which ends at z = 9.9.
                    builder.Doorstep("Odd", new(3f, 0f, 9f), new(3f, 0f, 10f), new(4f, 0f, 10f), new(4f, 0f, 9f));
                    break;
                case "a hand's breadth away":
                    builder.Floor("Odd", 2f, 10.07f, 8f, 12f);
                    break;
                case "a thumb's breadth higher":
                    builder.Floor("Odd", 2f, 10f, 8f, 12f, height: 0.02f);
                    break;
                default:
                    // This is the case "through the floor": the ramp rises from -1 to 3 m and
                    // crosses the height of the hall at z = 6.5.
                    builder.Walk("Odd", 0, new(2f, -1f, 5f), new(2f, 3f, 11f), new(4f, 3f, 11f), new(4f, -1f, 5f));
                    break;
            }

            builder.Build();
        });
        Assert.Contains("\"Odd\"", error.Message);
        Assert.Contains(message, error.Message);
    }

    [Fact]
    public void Navmesh_connects_adjacent_floors_and_steps()
    {
        var builder = new NavigationMeshBuilder { Clearance = 0.3f };
        // This overload takes the area and the corners and keeps the clearance of 0.3 m from outer
        // edges, unlike Walk. Where yard and lane touch at x = 6, the way must stay open.
        builder.Floor("Yard", 0, new(0f, 0f, 0f), new(0f, 0f, 6f), new(6f, 0f, 6f), new(6f, 0f, 0f));
        builder.Floor("Lane", 0, new(6f, 0f, 2f), new(6f, 0f, 4f), new(9f, 0f, 4f), new(9f, 0f, 2f));
        builder.Floor("Terrace", 0, new(0f, 1f, 6f), new(0f, 1f, 9f), new(6f, 1f, 9f), new(6f, 1f, 6f));
        builder.Walk("Steps", 0, new(2.3f, 0f, 4f), new(2.3f, 1f, 6f), new(3.7f, 1f, 6f), new(3.7f, 0f, 4f));
        builder.Block("Steps", -0.1f, 0.9f, new(2f, 4f), new(2f, 6f), new(4f, 6f), new(4f, 4f));
        // The doorsteps bridge the strips that the clearance takes away at both ends of the steps.
        // The upper one reaches to z = 6.6, past the terrace's edge at 6.3.
        builder.Doorstep("Steps", new(2.3f, 0f, 3.4f), new(2.3f, 0f, 4f), new(3.7f, 0f, 4f), new(3.7f, 0f, 3.4f));
        builder.Doorstep("Steps", new(2.3f, 1f, 6f), new(2.3f, 1f, 6.6f), new(3.7f, 1f, 6.6f), new(3.7f, 1f, 6f));
        // The game must exist before Lay, which adds the navmesh to the scene where Trace looks
        // for it.
        using var game = new Vimbrel.Tests.Kit.SteppedGame();
        var mesh = builder.Lay();
        Assert.Empty(Seams(mesh));
        // The floors span 0 to 9 m, so after the clearance the corners lie between 0.3 and 8.7,
        // with 1 cm of tolerance.
        Assert.All(mesh.Corners, static corner => Assert.True(corner.x is > 0.29f and < 8.71f && corner.z is > 0.29f and < 8.71f));
        Vector3[] way = [new(8.5f, 0f, 3f), new(3f, 0f, 3f), new(3f, 1f, 7f), new(1f, 1f, 8f)];
        for (var i = 1; i < way.Length; i++)
            Assert.False(Navigation.Trace(way[i - 1], way[i], out var border), $"Nobody gets from {way[i - 1]} past {border.Position}.");
    }

    [Fact]
    public void Obstacle_blocks_the_navmesh_only_on_its_own_storey()
    {
        var builder = new NavigationMeshBuilder { Clearance = 0f };
        // The mud overlaps the hall and was added first. Its 16 m² must keep area 3 and be missing
        // from the hall.
        builder.Floor("Mud", 0f, 0f, 4f, 4f, area: 3);
        builder.Floor("Hall", 0f, 0f, 10f, 10f);
        builder.Floor("Gallery", 0f, 0f, 10f, 10f, 5f);
        builder.Block("Pillar", -1f, 4f, new(8f, 8f), new(8f, 9f), new(9f, 9f), new(9f, 8f));
        var mesh = builder.Build();
        var size = new Dictionary<(int, bool), float>();
        for (var i = 0; i < mesh.Areas.Length; i++)
        {
            Vector3 a = mesh.Corners[mesh.Indices[i * 3]], b = mesh.Corners[mesh.Indices[i * 3 + 1]],
                c = mesh.Corners[mesh.Indices[i * 3 + 2]];
            // The height separates the storeys: the hall is near 0 m and the gallery near 5 m.
            var key = (mesh.Areas[i], a.y > 4f);
            size[key] = size.GetValueOrDefault(key) + Vector3.Cross(b - a, c - a).Length * 0.5f;
        }

        Assert.Equal(16f, size[(3, false)], 0.01f);
        // 100 m² less 16 for the mud and 1 for the pillar. The pillar ends at 4 m, so the gallery
        // keeps its full 100.
        Assert.Equal(83f, size[(0, false)], 0.01f);
        Assert.Equal(100f, size[(0, true)], 0.01f);
    }

    /// <summary>
    /// Returns the corners clockwise seen from above, starting at the left back, in the order that
    /// Floors.Floor also uses. The sizes are halves, and the heading in degrees turns the square
    /// about its middle.
    /// </summary>
    private static Vector3[] Square(Vector3 middle, float halfWidth, float halfDepth, float heading)
    {
        var turn = Quaternion.Euler(0f, heading, 0f);
        return
        [
            middle + turn * new Vector3(-halfWidth, 0f, -halfDepth), middle + turn * new Vector3(-halfWidth, 0f, halfDepth),
            middle + turn * new Vector3(halfWidth, 0f, halfDepth), middle + turn * new Vector3(halfWidth, 0f, -halfDepth),
        ];
    }

    /// <summary>Returns the vertices that lie on a border edge between its two ends.</summary>
    private static IEnumerable<int> Seams(NavigationTriangles mesh)
    {
        // A vertex inside a border edge means that the triangles on both sides don't share a whole
        // edge, so they look adjacent but aren't connected.
        foreach (var (from, to) in Floors.Border(mesh))
        {
            Vector3 start = mesh.Corners[from], edge = mesh.Corners[to] - start;
            foreach (var corner in mesh.Indices.Distinct())
            {
                // This is the position of the corner's projection on the edge, 0 at its start and
                // 1 at its end. The corner counts if it is less than 2 mm from that point.
                var along = Vector3.Dot(mesh.Corners[corner] - start, edge) / edge.SqrLength;
                if (corner != from && corner != to && along is > 0f and < 1f
                    && (start + edge * along - mesh.Corners[corner]).Length < 0.002f)
                    yield return corner;
            }
        }
    }
}
