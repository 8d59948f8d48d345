/*
 * Measures how signals are delivered and how a state spreads through connected relays. Steady
 * keeps 10,000 signals waiting in the TriggerManager and in a plain priority queue, and lets both
 * send each delivered signal again after a delay from the same table. Ring links 1,000 relays in a
 * circle and times one propagation. Time is advanced by hand in steps of one frame, so that only
 * the delivery is measured and not a whole frame.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Reflection;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Benchmarks;

internal sealed class SignalBenchmarks : IBenchmarks
{
    private const int Waiting = 10_000;
    private const int Relays = 1_000;
    private const double Frame = 1.0 / 60.0;

    public void Run(Report report)
    {
        Steady(report, "10,000 waiting signals that come again after one delay", static _ => 2f);
        // The delays lie between 0.1 and 4.1 seconds, so signals are sent again in a different
        // order than they arrive.
        Steady(report, "10,000 waiting signals that come again after any delay", static random => 0.1f + 4f * (float)random.NextDouble());
        Ring(report);
    }

    /// <summary>
    /// Measures the delivery of signals. Each delivered signal is sent again, so that the same number of signals is waiting in every frame.
    /// </summary>
    private static void Steady(Report report, string name, Func<System.Random, float> delay)
    {
        GameLoop.Begin(new SteppedHost());
        var random = new System.Random(1);
        // The length is a power of two, so that "& 4095" wraps the index around: 4096 becomes 0
        // again. This also holds after the counter overflows to negative numbers.
        var delays = new float[4096];
        for (var i = 0; i < delays.Length; i++) delays[i] = delay(random);
        var echo = new SceneObject("Echo").Add<Echo>();
        echo.Delays = delays;
        GameLoop.Advance(Frame);
        GameLoop.Advance(Frame);

        // Has room for all waiting signals from the start, so that the queue doesn't grow during
        // the measurement.
        var plain = new PriorityQueue<Signal, float>(Waiting + 1);
        var next = 0;
        for (var i = 0; i < Waiting; i++)
        {
            // Spreads the first deliveries evenly over two seconds; signal 5000 is due after one
            // second. That is 120 frames with about 83 signals each, and not one frame with all of
            // them.
            var due = i * 2f / Waiting;
            var parameter = new PingParameter();
            TriggerManager.Enqueue(new PingableStateBehaviour.TimedPing(echo, echo, parameter, new Priority(Time.Now + due + 0.001f)));
            plain.Enqueue(new Signal(parameter), due + 0.001f);
        }

        // The method isn't public, so it is found by its name, which must stay the same. The
        // delegate avoids the cost of a reflection call in each measured frame.
        var deliver = typeof(TriggerManager)
            .GetMethod("OnFrame", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Action>(TriggerManager.Instance);
        double plainNow = 0.0;
        report.Compare(
            name,
            () =>
            {
                Time.FrameNow += Frame;
                deliver();
            },
            () =>
            {
                plainNow += Frame;
                var now = (float)plainNow;
                // Each signal that is due goes back with a later time, because all delays are
                // positive. So the loop ends, and the number of waiting signals stays the same.
                while (plain.TryPeek(out var signal, out var due) && due <= now)
                {
                    plain.Dequeue();
                    plain.Enqueue(signal, now + delays[next++ & 4095]);
                }
            },
            3.0);
    }

    private static void Ring(Report report)
    {
        GameLoop.Begin(new SteppedHost());
        var relays = new ActivatableRelay[Relays];
        for (var i = 0; i < Relays; i++)
        {
            relays[i] = new SceneObject("Relay").Add<ActivatableRelay>();
            // Gives each relay its own identifier, from 1 to 1000, which fits into a short.
            relays[i].Identifier = (short)(i + 1);
            if (i > 0) relays[i - 1].targets.Add(relays[i]);
        }

        // Closes the ring: the last relay leads back to the first, so the propagation must cope
        // with a cycle.
        relays[^1].targets.Add(relays[0]);
        GameLoop.Advance(Frame);
        GameLoop.Advance(Frame);
        var best = double.PositiveInfinity;
        for (var i = 0; i < 50; i++)
        {
            // Restores the same state before each pass and outside the measured time. The best of
            // 50 passes counts, because other processes can only make a pass slower.
            foreach (var relay in relays) relay.SetState(true);
            var start = Stopwatch.GetTimestamp();
            ActivatableManager.Instance.Propagate();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }

        report.Figure("the pass after a load through a ring of 1,000 relays", best, "ms", 4.0);
    }

    private readonly record struct Signal(PingParameter Parameter);

    private sealed class Echo : PingableStateBehaviour
    {
        private int next;

        public float[] Delays { get; set; } = [];

        /// <summary>
        /// Sends the received parameter again after the next delay in the table, which keeps the
        /// number of waiting signals constant without creating new parameters.
        /// </summary>
        public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
            Ping(sender, parameter, Delays[next++ & 4095], 0);

        public override void SetState(IReader reader)
        {
        }

        public override void GetState(IWriter writer)
        {
        }
    }
}
