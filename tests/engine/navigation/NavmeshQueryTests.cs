/*
 * Checks straight traces and nearest-point searches on the navmesh against results that are worked
 * out independently. Most tests lay the same level: a hall with a pillar in it, a room and a
 * corridor beside it, and a ramp up to a bridge. Inside, Crossing and Distance do plain 2D
 * geometry on its outline, seen from above, so that random traces can be judged without asking the
 * navmesh. Slide combines two traces into one movement step, as a walking character would need it.
 * Each test creates its own game first, and the navmesh must be laid before it is queried.
 */
using System;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class NavmeshQueryTests
{
    /// <summary>
    /// Height at which the navmesh lies over a floor at height 0. On the bridge, the tests expect 3
    /// + Floor.
    /// </summary>
    private const float Floor = Floors.Lift;

    [Fact]
    public void Straight_path_on_the_navmesh_is_blocked_exactly_at_the_border()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        // The expected outline of the navmesh, seen from above. The hall's edge is open where the ramp begins, and the sides of the ramp
        // belong to the outline. The bridge doesn't, because it is higher.
        Vector2[][] outline =
        [
            [new(4f, 10f), new(10f, 10f), new(10f, 8f), new(12f, 8f), new(12f, 24f), new(14f, 24f), new(14f, 8f), new(20f, 8f),
                new(20f, 2f), new(10f, 2f), new(10f, 0f), new(0f, 0f), new(0f, 10f), new(2f, 10f)],
            [new(3.5f, 3.5f), new(3.5f, 6.5f), new(6.5f, 6.5f), new(6.5f, 3.5f), new(3.5f, 3.5f)],
            [new(2f, 10f), new(2f, 16f)],
            [new(4f, 10f), new(4f, 16f)],
        ];
        // The fixed seed gives the same pairs of points in each run, so a failure can be repeated.
        var random = new Random(3);
        int blocked = 0, judged = 0;
        for (var i = 0; i < 10_000; i++)
        {
            Vector2 from = Inside(random), to = Inside(random);
            // Very close to a corner, rounding decides whether the line hits or misses, so such
            // pairs aren't judged.
            if (outline.SelectMany(line => line).Any(corner => Distance(corner, from, to) < 0.002f)) continue;
            // The crossing is a fraction of the way from start to target. Infinity means that no
            // edge is met, and a value above 1 lies behind the target, so both count as free.
            var crossing = float.PositiveInfinity;
            foreach (var line in outline)
                for (var k = 0; k + 1 < line.Length; k++) crossing = MathF.Min(crossing, Crossing(from, to, line[k], line[k + 1]));
            var isBlocked = Navigation.Trace(new Vector3(from.x, Floor, from.y), new Vector3(to.x, Floor, to.y), out var hit);
            Assert.True(isBlocked == crossing <= 1f, $"{from} to {to}");
            // A free trace must report the whole way. With a way of 10, a crossing at 0.4 gives a
            // distance of 4, and no crossing gives 10.
            Assert.Equal(MathF.Min(crossing, 1f) * Vector2.Distance(from, to), hit.Distance, 0.003f);
            if (isBlocked) blocked++;
            judged++;
        }

        // Guards against a test that passes without testing much: few pairs may be skipped, and
        // both outcomes must occur more than 1,000 times.
        Assert.True(judged > 9_900 && blocked > 1_000 && blocked < judged - 1_000);
    }

    [Fact]
    public void Straight_path_from_a_corner_cannot_leave_the_navmesh()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        // At the corner of the hall, 90° of all directions lead onto the floor; at the corner of the pillar, 270° do.
        foreach (var (corner, first, last) in new[] { (new Vector3(0f, Floor, 0f), 0, 90), (new Vector3(3.5f, Floor, 3.5f), 90, 360) })
            for (var heading = 0; heading < 360; heading++)
            {
                var way = Quaternion.Euler(0f, heading, 0f) * Vector3.Forward;
                // Both limits are included, because a way along the border is free. The second
                // condition lets heading 0 count as 360 at the pillar, where 0 + 360 <= 360 holds.
                // At the hall's corner it never applies, as last is 90 there.
                var isFree = heading >= first && heading <= last || heading + 360 <= last;
                Assert.True(Navigation.Trace(corner, corner + way, out var hit) != isFree, $"{corner} towards {heading}");
                if (isFree) continue;
                // A way that leaves the navmesh right at its start is stopped on the spot, and the
                // normal must point against it.
                Assert.True(hit.Distance == 0f && Props.Near(hit.Position, corner) && Props.Near(hit.Normal.Length, 1f)
                    && Vector3.Dot(hit.Normal, way) < 0f);
            }
    }

    [Fact]
    public void Straight_path_along_a_triangle_edge_inside_the_navmesh_is_not_blocked()
    {
        using var game = new SteppedGame();
        var mesh = Floors.HallAndBridge().Lay();
        // Serves just the failure message. Both directions are stored because the loop below may
        // walk a border edge either way.
        var border = Floors.Border(mesh).SelectMany(edge => new[] { edge, (edge.To, edge.From) }).ToHashSet();
        for (var i = 0; i < mesh.Indices.Length; i++)
        {
            // Three indices in a row form a triangle, so its third corner leads back to its first:
            // i = 5 is followed by 3, not 6.
            int from = mesh.Indices[i], to = mesh.Indices[i % 3 == 2 ? i - 2 : i + 1];
            Assert.False(Navigation.Trace(mesh.Corners[from], mesh.Corners[to], out var hit),
                $"{mesh.Corners[from]} to {mesh.Corners[to]}, border: {border.Contains((from, to))}");
            Assert.True(Props.Near(hit.Position, mesh.Corners[to]));
        }

        // This line touches the corner of the pillar, but doesn't cross it.
        Assert.False(Navigation.Trace(new Vector3(2.5f, Floor, 4.5f), new Vector3(4.5f, Floor, 2.5f), out _));
        // A way of length zero on the navmesh isn't blocked either.
        Assert.False(Navigation.Trace(new Vector3(3f, Floor, 3f), new Vector3(3f, Floor, 3f), out _));
    }

    [Fact]
    public void Straight_path_from_just_outside_the_navmesh_starts_at_the_border()
    {
        using var game = new SteppedGame();
        // Without a navmesh there is nowhere to walk, so a trace counts as blocked. The same must
        // hold below for a navmesh that was built without any floor.
        Assert.True(Navigation.Trace(default, Vector3.Right, out _));
        Assert.False(Navigation.FindNearest(default, float.PositiveInfinity, out _));
        Assert.Empty(Navigation.Triangles.Corners);
        var walkable = new SceneObject("Walkable").Add<NavigationMesh>();
        walkable.Triangles = new NavigationMeshBuilder().Build();
        Assert.True(Navigation.Trace(default, Vector3.Right, out _));
        walkable.Triangles = Floors.HallAndBridge().Build();
        // The start lies 0.09 beside the hall and well above it, which is still accepted. It is
        // moved onto the border at x = 0, so the distance to x = 3 is 3, not 3.09.
        Assert.False(Navigation.Trace(new Vector3(-0.09f, 1.9f, 5f), new Vector3(3f, 0f, 5f), out var hit));
        Assert.True(Props.Near(hit.Distance, 3f) && Props.Near(hit.Position.y, Floor));
        // One start is slightly too far to the side, the other too high. Both are reported as
        // blocked at the unchanged start, and the zero normal tells this apart from a hit on a
        // border.
        foreach (var start in new[] { new Vector3(-0.11f, 0f, 5f), new Vector3(1f, 2.2f, 5f) })
        {
            Assert.True(Navigation.Trace(start, new Vector3(3f, 0f, 5f), out hit));
            Assert.True(hit.Position == start && hit.Normal == default && hit.Distance == 0f);
        }
    }

    [Fact]
    public void Nearest_navmesh_point_is_found_on_the_correct_storey()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        // From a height of 2.5, the bridge at 3 is nearer than the corridor below it. From a
        // height of 1, the corridor is.
        Assert.True(Navigation.FindNearest(new Vector3(13f, 2.5f, 17f), 5f, out var hit)
            && Props.Near(hit.Position, new Vector3(13f, 3f + Floor, 17f)));
        Assert.True(Navigation.FindNearest(new Vector3(13f, 1f, 17f), 5f, out hit)
            && Props.Near(hit.Position, new Vector3(13f, Floor, 17f)));
        // The hall begins at x = 0, exactly 3 away. A reach of 3 finds it, while 2.999 doesn't.
        Assert.True(Navigation.FindNearest(new Vector3(-3f, Floor, 5f), 3f, out hit) && Props.Near(hit.Distance, 3f));
        Assert.False(Navigation.FindNearest(new Vector3(-3f, Floor, 5f), 2.999f, out _));
        Assert.True(Navigation.FindNearest(new Vector3(-900f, 50f, 5f), float.PositiveInfinity, out hit)
            && Props.Near(hit.Position, new Vector3(0f, Floor, 5f)));
    }

    [Fact]
    public void Straight_path_on_the_navmesh_does_not_enter_excluded_areas()
    {
        using var game = new SteppedGame();
        var builder = new NavigationMeshBuilder();
        // The mud is a strip across the hall from x = 4 to x = 6, so the straight path from 1 to 9
        // has to cross it.
        builder.Floor("Mud", 4f, 0f, 6f, 10f, area: 5);
        builder.Floor("Hall", 0f, 0f, 10f, 10f);
        builder.Lay();
        Vector3 from = new(1f, Floor, 5f), to = new(9f, Floor, 5f);
        Assert.False(Navigation.Trace(from, to, out _));
        // The mask has one bit per area. With bit 5 cleared, the edge of the mud acts like a
        // border, and its normal points back to the start.
        Assert.True(Navigation.Trace(from, to, out var hit, ~(1 << 5)) && Props.Near(hit.Position, new Vector3(4f, Floor, 5f))
            && Props.Near(hit.Normal, Vector3.Left));
        // Inside the mud at x = 4.9, the left edge is 0.9 away and the right one 1.1, so the
        // answer is 4. The next search allows nothing but the mud and finds the same edge from the
        // other side.
        Assert.True(Navigation.FindNearest(new Vector3(4.9f, Floor, 5f), 1f, out hit, ~(1 << 5)) && Props.Near(hit.Position.x, 4f));
        Assert.True(Navigation.FindNearest(from, 9f, out hit, 1 << 5) && Props.Near(hit.Position.x, 4f) && hit.Area == 5);
    }

    [Fact]
    public void Hero_pushed_against_the_navmesh_border_slides_along_it()
    {
        using var game = new SteppedGame();
        Floors.HallAndBridge().Lay();
        // The hero is pushed diagonally against the pillar. He must slide along its side and get past the corner.
        var position = new Vector3(3f, Floor, 4f);
        // One step is 0.02 long, so 600 steps allow a way of 12. That is enough for the detour
        // along the pillar, and the loop ends early shortly before the hall's far side at x = 10.
        var way = new Vector3(1f, 0f, 0.35f).Normalized * (1.2f / 60f);
        for (var step = 0; step < 600 && position.x < 9.9f; step++)
        {
            var before = position;
            position = Slide(position, way);
            // Being stuck shows as a step that is much shorter than 0.02. The search after it has
            // a tiny reach, so that drifting off the navmesh is noticed in the step where it
            // happens.
            Assert.True(Vector3.Distance(before, position) > 0.001f, $"stands still at {position}");
            Assert.True(Navigation.FindNearest(position, 0.002f, out _), $"left the mesh at {position}");
        }

        Assert.True(position.x > 9f, $"{position}");
    }

    /// <summary>
    /// Walks up to the border and spends the rest of the step along it. If a step of 0.02 is
    /// stopped after 0.005, the remaining 0.015 go sideways, since the direction is normalized
    /// after the projection. The second trace may be blocked too, for example in a corner, and its
    /// end is then the result.
    /// </summary>
    private static Vector3 Slide(Vector3 position, Vector3 way)
    {
        if (!Navigation.Trace(position, position + way, out var hit)) return hit.Position;
        var along = Vector3.ProjectOnPlane(way, hit.Normal).Normalized * (way.Length - hit.Distance);
        Navigation.Trace(hit.Position, hit.Position + along, out hit);
        return hit.Position;
    }

    /// <summary>
    /// Draws points from a rectangle of 20 by 24 until one lies on the ground floor: in the hall
    /// but not in the pillar's hole, in the room or in the corridor. The ramp and the bridge are
    /// left out, so the 2D outline is enough to judge a trace.
    /// </summary>
    private static Vector2 Inside(Random random)
    {
        while (true)
        {
            float x = random.NextSingle() * 20f, z = random.NextSingle() * 24f;
            var isHall = x < 10f && z < 10f && (MathF.Abs(x - 5f) > 1.5f || MathF.Abs(z - 5f) > 1.5f);
            if (isHall || (x > 10f && z is > 2f and < 8f) || (x is > 12f and < 14f && z > 8f)) return new Vector2(x, z);
        }
    }

    /// <summary>
    /// Solves from + way * along = a + edge * onEdge with cross products. From (0, 0) to (4, 0)
    /// against the edge from (1, -1) to (1, 1), turn is 8, along is 0.25 and onEdge is 0.5.
    /// Parallel lines have no single crossing and give infinity. The result may exceed 1, so the
    /// caller compares it with the length of the way.
    /// </summary>
    private static float Crossing(Vector2 from, Vector2 to, Vector2 a, Vector2 b)
    {
        Vector2 way = to - from, edge = b - a, start = a - from;
        var turn = way.x * edge.y - way.y * edge.x;
        if (turn == 0f) return float.PositiveInfinity;
        float along = (start.x * edge.y - start.y * edge.x) / turn, onEdge = (start.x * way.y - start.y * way.x) / turn;
        return along >= 0f && onEdge is >= 0f and <= 1f ? along : float.PositiveInfinity;
    }

    private static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        // Clamping keeps the nearest point between the two ends, so a corner behind the target is
        // measured from the target.
        var along = Math.Clamp(Vector2.Dot(point - from, way) / way.SqrLength, 0f, 1f);
        return Vector2.Distance(point, from + way * along);
    }
}
