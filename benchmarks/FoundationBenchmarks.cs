using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Benchmarks of navmesh outlines, texts and tweens.</summary>
internal sealed class FoundationBenchmarks : IBenchmarks
{
    private float sum;

    public void Run(Report report)
    {
        var floor = Floor(71);
        report.Compare("the outline of 10,000 walkable triangles, of reading their corners", () => sum += BorderGraph.Build(floor).Length,
            () => Read(floor), 20, mostBytes: 200_000);

        var host = new SteppedHost();
        GameLoop.Begin(host);
        var texts = DataAsset.Create<LanguageSource>();
        for (var i = 0; i < 2000; i++) texts.Set($"Menu/TEXT_{i}", "English [en-US]", $"Text {i}");
        Resources.Provide("Localization/Texts", texts);
        report.Compare("a text by its id, of two look-ups", () => sum += LocalizationManager.Get("TEXT_1000").Length,
            () => sum += texts.Get("Menu/TEXT_1000", "English [en-US]")!.Length + texts.Get("Menu/TEXT_1001", "English [en-US]")!.Length,
            3);

        for (var i = 0; i < 1000; i++) Swing();
        report.Bytes("a frame of 1,000 moving tweens", () => host.Step(1.0 / 60.0));
    }

    /// <summary>Creates an object that grows and shrinks forever.</summary>
    private static void Swing()
    {
        var tween = new SceneObject("Swing").Add<TInterpolator>();
        var size = tween.Object.Add<LocalScaleInterpolatee>();
        size.target = tween.Object.Add<QuenbyCore.Identifiable.ControlledTransform>();
        tween.durationIn = tween.durationOut = 1f;
        tween.autoReverseOnForwardCompletion = tween.autoReverseOnBackwardsCompletion = true;
        tween.AddInterpolatee(size);
        tween.SetTarget(1f);
    }

    private void Read(NavigationTriangles mesh)
    {
        for (var i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Corners[mesh.Indices[i]], b = mesh.Corners[mesh.Indices[i + 1]], c = mesh.Corners[mesh.Indices[i + 2]];
            sum += Vector3.Cross(b - a, c - a).y;
        }
    }

    /// <summary>Creates a floor of squares of 1 m, with two triangles each.</summary>
    private static NavigationTriangles Floor(int size)
    {
        var corners = new Vector3[(size + 1) * (size + 1)];
        var indices = new int[size * size * 6];
        for (int x = 0, i = 0; x <= size; x++)
        {
            for (var z = 0; z <= size; z++)
            {
                var at = x * (size + 1) + z;
                corners[at] = new Vector3(x, 0f, z);
                if (x == size || z == size) continue;
                foreach (var corner in (System.ReadOnlySpan<int>)[at, at + 1, at + size + 1, at + size + 1, at + 1, at + size + 2])
                    indices[i++] = corner;
            }
        }

        return new NavigationTriangles(corners, indices, new int[size * size * 2]);
    }
}
