using System;
using System.Collections.Generic;
using System.Diagnostics;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class ContentBenchmarks : IBenchmarks
{
    public void Run(Report report)
    {
        GameLoop.Begin(new SteppedHost());
        var template = Templates.Make(Lantern.Build);
        report.Figure("copy a template, against building it by hand", MedianRatio(() => template.Copy(), () => Lantern.Build()), "×", 3.0);
    }

    /// <summary>Objects pile up while they are made, so they are cleared away between the measured stretches.</summary>
    private static double MedianRatio(Action work, Action yardstick)
    {
        var ratios = new List<double>();
        for (var round = 0; round < 60; round++) ratios.Add(Seconds(work) / Seconds(yardstick));
        ratios.RemoveRange(0, 20);
        ratios.Sort();
        return ratios[ratios.Count / 2];
    }

    private static double Seconds(Action make)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < 300; i++) make();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        for (var i = Scenes.Active.Roots.Count - 1; i >= 0; i--) Scenes.Active.Roots[i].Destroy();
        GameLoop.Advance(0.01);
        return seconds;
    }

    private sealed class Lantern : Component
    {
        public string title = "";
        public float brightness;
        public float range;
        public Color color;
        public Vector3 offset;
        public int[] steps = [];
        public List<Lantern> neighbours = [];
        public Transform? flame;
        public Lantern? next;
        public bool burns;

        public static SceneObject Build()
        {
            var root = new SceneObject("Lantern");
            Lantern? last = null;
            for (var i = 0; i < 5; i++)
            {
                var part = new SceneObject("Part");
                part.Transform.SetParent(root.Transform);
                part.Transform.LocalPosition = new Vector3(i, 0f, 0f);
                var lantern = part.Add<Lantern>();
                lantern.title = "A lantern";
                lantern.brightness = 0.5f;
                lantern.range = 3f;
                lantern.color = Color.White;
                lantern.offset = Vector3.Up;
                lantern.steps = [1, 2, 3];
                lantern.flame = part.Transform;
                lantern.next = last;
                lantern.burns = true;
                if (last is not null) lantern.neighbours.Add(last);
                last = lantern;
            }

            return root;
        }
    }
}
