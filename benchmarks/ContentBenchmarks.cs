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

        var lantern = new SceneObject("Lantern").Add<Lantern>();
        var calls = new WiredCalls().Add(lantern, nameof(Lantern.Light), true).Add(lantern, nameof(Lantern.Snuff));
        report.Bytes("run wired calls", calls.Invoke);
        Documents(report);
    }

    /// <summary>
    /// Measures how many times longer it takes to create a level from its stored document than with plain code. The absolute time isn't
    /// reported, because the game spreads this work over several frames.
    /// </summary>
    private static void Documents(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        var builder = new ContentBuilder();
        builder.Bundle("level").AddScene("Level", BuildLevel);
        builder.Write(host.DataFolder);
        PackagedData.Initialize(host.DataFolder);
        PackagedData.OpenBundle("AssetBundles/level");
        host.Step(0.01);

        var ratios = new List<double>();
        for (var round = 0; round < 15; round++)
        {
            var start = Stopwatch.GetTimestamp();
            Scenes.Build("ByHand", BuildLevel);
            var byHand = Stopwatch.GetElapsedTime(start);
            host.Step(0.01);
            Scenes.Load("Level");
            start = Stopwatch.GetTimestamp();
            host.Step(0.01);
            ratios.Add(Stopwatch.GetElapsedTime(start) / byHand);
        }

        ratios.Sort();
        report.Figure("make a scene of 6,000 objects from its document, against building it by hand", ratios[ratios.Count / 2], "×", 12.0);

        static void BuildLevel()
        {
            for (var i = 0; i < 1000; i++) Lantern.Build();
        }
    }

    /// <summary>
    /// Returns the median ratio of the work's time to the baseline's. Created objects are destroyed between the measurements, because their
    /// number would affect the times.
    /// </summary>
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

        public void Light(bool on) => burns = on;
        public void Snuff() => burns = false;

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
