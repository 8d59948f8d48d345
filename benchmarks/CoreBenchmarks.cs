using System;
using System.Runtime.CompilerServices;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;

namespace Vimbrel.Benchmarks;

internal sealed class CoreBenchmarks : IBenchmarks
{
    private int heard;

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static float Read(Thing thing) => thing.Speed;

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static float ReadHeight(Thing thing) => thing.Height;

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static float ReadWeight(Thing thing) => thing.Weight;

    public void Run(Report report)
    {
        Events(report);
        Members(report);
    }

    private void Events(Report report)
    {
        var safe = new SafeAction();
        Action? plain = null;
        for (var i = 0; i < 8; i++)
        {
            var listener = new Listener(this);
            safe.Subscribe(listener.Hear);
            plain += listener.Hear;
        }

        report.Compare("raise an event with 8 handlers", safe.Invoke, plain!, 3);
    }

    private static void Members(Report report)
    {
        const int Calls = 1000;
        var thing = new Thing();
        var sum = 0f;
        report.Compare(
            "read a property by name",
            () =>
            {
                for (var i = 0; i < Calls; i++) sum += thing.GetValue<float>("Speed");
            },
            () =>
            {
                for (var i = 0; i < Calls; i++) sum += Read(thing);
            },
            5);
        report.Compare(
            "read three properties by name in turn",
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    sum += thing.GetValue<float>("Speed") + thing.GetValue<float>("Height") + thing.GetValue<float>("Weight");
            },
            () =>
            {
                for (var i = 0; i < Calls; i++) sum += Read(thing) + ReadHeight(thing) + ReadWeight(thing);
            },
            5);
        report.Compare(
            "call a method by name",
            () =>
            {
                for (var i = 0; i < Calls; i++) thing.InvokeVoid("Step");
            },
            () =>
            {
                for (var i = 0; i < Calls; i++) thing.Step();
            },
            5);
    }

    private sealed class Listener(CoreBenchmarks owner)
    {
        public void Hear() => owner.heard++;
    }

    private sealed class Thing
    {
        private int steps;
        public float Speed { get; set; } = 1f;
        public float Height { get; set; } = 2f;
        public float Weight { get; set; } = 3f;

        [MethodImpl(MethodImplOptions.NoInlining)]
        public void Step() => steps++;
    }
}
