using System;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Benchmarks of line traces, nearest-point queries and path searches on the navmesh.</summary>
internal sealed class NavigationBenchmarks : IBenchmarks
{
    private int found;

    public void Run(Report report)
    {
        Begin(10);
        for (var i = 0; i < 5000; i++)
        {
            var block = new SceneObject("Block");
            block.Transform.Position = new Vector3(i % 70 * 3f, 0.5f, i / 70 * 3f);
            block.Add<BoxCollider>();
        }

        // All queries use the same positions, half a metre apart. A trace of one metre crosses at most three triangles.
        var places = new Vector3[64];
        for (var i = 0; i < places.Length; i++) places[i] = new Vector3(3.13f + i % 7 * 0.5f, 0.08f, 2.94f + i % 5 * 0.5f);
        var step = 0;
        Action trace = () => Count(Navigation.Trace(places[++step & 63], places[step & 63] + Vector3.Right, out _));
        Action nearest = () => Count(Navigation.FindNearest(places[++step & 63], 2f, out _));
        Action ray = () => Count(Physics.RayCast(places[++step & 63], Vector3.Right, out _, 3f));
        report.Figure("a trace over at most three triangles, of a ray among 5,000 colliders", BestTime.Ratio(trace, ray), "×", 1);
        report.Bytes("a trace", trace);
        Action On(int size, Action work)
        {
            Begin(size);
            return work;
        }

        report.Figure("a nearest point among 10,000 triangles, of one among 200",
            BestTime.Ratio(() => On(71, nearest), () => On(10, nearest)), "×", 2);
        report.Figure("a trace among 10,000 triangles, of one among 200", BestTime.Ratio(() => On(71, trace), () => On(10, trace)), "×", 2);
        report.Bytes("a nearest point", nearest);

        var agent = new SceneObject("Agent").Add<NavigationAgent>();
        agent.Place(new Vector3(3f, 0f, 3f));
        report.Bytes("a path across the level", () => Count(agent.RequestPath(new Vector3(65f, 0f, 60f))));
        report.Figure("a path across the level", BestTime.Of(() => Count(agent.RequestPath(new Vector3(65f, 0f, 60f)))) / 1000, "ms", 5);
    }

    /// <summary>Creates a slightly uneven floor of squares of 1 m, with two triangles each.</summary>
    private static void Begin(int size)
    {
        GameLoop.Begin(new SteppedHost());
        var corners = new Vector3[(size + 1) * (size + 1)];
        var indices = new int[size * size * 6];
        for (int x = 0, i = 0; x <= size; x++)
            for (var z = 0; z <= size; z++)
            {
                var at = x * (size + 1) + z;
                corners[at] = new Vector3(x, 0.08f + 0.05f * MathF.Sin(x + z), z);
                if (x == size || z == size) continue;
                foreach (var corner in (ReadOnlySpan<int>)[at, at + 1, at + size + 1, at + size + 1, at + 1, at + size + 2])
                    indices[i++] = corner;
            }

        new SceneObject("Walkable").Add<NavigationMesh>().Triangles = new NavigationTriangles(corners, indices, new int[size * size * 2]);
    }

    private void Count(bool hit) => found += hit ? 1 : 2;
}
