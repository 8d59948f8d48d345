using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics;
using System.Threading;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class FrameBenchmarks : IBenchmarks
{
    private const double Frame = 1.0 / 60.0;

    public void Run(Report report)
    {
        Callbacks(report);
        Waiting(report);
        Loading(report);
    }

    private static void Callbacks(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        var components = new Component[5000];
        for (var i = 0; i < components.Length; i++)
        {
            var sceneObject = new SceneObject("Thing");
            components[i] = i % 2 == 0 ? sceneObject.Add<Idle>() : sceneObject.Add<OtherIdle>();
        }

        // Prevents physics steps, so that a frame calls each component only once, like the baseline.
        Time.PhysicsStep = 1000f;
        host.Step(Frame);
        void Step() => host.Step(Frame);
        void Loop()
        {
            foreach (var component in components) component.OnFrame();
        }

        report.Figure("a frame of 5,000 empty callbacks, beside a plain loop of calls", BestTime.Ratio(Step, Loop), "×", 3.0);
        report.Bytes("a frame of 5,000 empty callbacks", Step);
    }

    private static void Waiting(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        var owner = new SceneObject("Owner").Add<Idle>();
        for (var i = 0; i < 1000; i++)
        {
            owner.StartRoutine(Wait((i % 4) switch
            {
                0 => null,
                1 => Engine.Wait.FrameEnd,
                2 => Engine.Wait.Seconds(1e9f),
                _ => Engine.Wait.Until(static () => false),
            }));
        }

        report.Bytes("a frame of 1,000 waiting routines", () => host.Step(Frame));

        static IEnumerator Wait(Wait? wait)
        {
            while (true) yield return wait;
        }
    }

    /// <summary>Compares frame durations while a large scene is loading in the background with those before the loading.</summary>
    private static void Loading(Report report)
    {
        using var host = new SteppedHost { HasWorkers = true };
        GameLoop.Begin(host);
        Scenes.AddSource(new LargeScene());
        for (var i = 0; i < 5000; i++) new SceneObject("Thing").Add<Busy>();
        // Runs frames for 1.5 seconds first, because the JIT compiler optimizes code only after a while.
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < 1.5;) host.Step(Frame);
        var before = MedianOf(() => false, 1000);
        var load = Scenes.Load("Large");
        load.AllowActivation = false;
        var during = MedianOf(() => load.Progress >= 0.9f, int.MaxValue);
        report.Figure($"the median frame during a background load, beside one of {before * 1e6:0} µs before", during / before, "×", 1.2);

        double MedianOf(Func<bool> isOver, int most)
        {
            var times = new List<double>();
            while (!isOver() && times.Count < most)
            {
                var start = Stopwatch.GetTimestamp();
                host.Step(Frame);
                times.Add(Stopwatch.GetElapsedTime(start).TotalSeconds);
            }

            times.Sort();
            return times[times.Count / 2];
        }
    }

    private sealed class Idle : Component
    {
        protected internal override void OnFrame()
        {
        }
    }

    private sealed class OtherIdle : Component
    {
        protected internal override void OnFrame()
        {
        }
    }

    private sealed class Busy : Component
    {
        protected internal override void OnFrame() => Transform.LocalRotation = Quaternion.AngleAxis(Time.Now, Vector3.Up);
    }

    private sealed class LargeScene : ISceneSource, ISceneContent
    {
        private int[] numbers = [];

        public ISceneContent? FindScene(string name) => this;

        public void Read()
        {
            // Causes as much work and garbage as reading a large level.
            for (var round = 0; round < 200; round++)
            {
                numbers = new int[20_000];
                for (var i = 0; i < numbers.Length; i++) numbers[i] = i.ToString(System.Globalization.CultureInfo.InvariantCulture).Length;
                Thread.Sleep(1);
            }
        }

        public IEnumerable<float> Make()
        {
            for (var i = 0; i < 3000; i++)
            {
                new SceneObject("Thing").Add<Idle>();
                yield return i / 3000f;
            }
        }
    }
}
