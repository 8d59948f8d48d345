using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;

namespace Vimbrel.Benchmarks;

/// <summary>Measures work against a baseline, and prints both.</summary>
internal sealed class Report
{
    private const int Rounds = 15;
    private const double WarmUp = 0.3;

    public List<string> Over { get; } = [];

    /// <summary>
    /// Compares the time per call of the work and the baseline. The ratio must not exceed the limit, and a call must not allocate more than
    /// <paramref name="mostBytes"/>.
    /// </summary>
    public void Compare(string name, Action work, Action yardstick, double limit, long mostBytes = 0)
    {
        int workCalls = Calibrate(work), yardstickCalls = Calibrate(yardstick);
        var ratios = new double[Rounds];
        var times = new double[Rounds];
        for (var round = 0; round < Rounds; round++)
        {
            // The work and the baseline are measured in each round, so that disturbances by other processes affect both.
            times[round] = Seconds(work, workCalls) / workCalls;
            ratios[round] = times[round] / (Seconds(yardstick, yardstickCalls) / yardstickCalls);
        }

        Array.Sort(ratios);
        Array.Sort(times);
        var ratio = ratios[Rounds / 2];
        var bytes = Allocated(work);
        Print(name, $"{Format(times[Rounds / 2])}, {ratio:0.00} × the yardstick (limit {limit:0.##}), {bytes} B", ratio <= limit
            && bytes <= mostBytes);
    }

    /// <summary>Measures and prints only how much memory a call allocates after the warm-up.</summary>
    public void Bytes(string name, Action work, long mostBytes = 0)
    {
        Calibrate(work);
        var bytes = Allocated(work);
        Print(name, $"{bytes} B (limit {mostBytes})", bytes <= mostBytes);
    }

    /// <summary>Prints a result that was measured elsewhere.</summary>
    public void Figure(string name, double value, string unit, double limit) =>
        Print(name, string.Create(CultureInfo.InvariantCulture, $"{value:0.###} {unit} (limit {limit:0.###})"), value <= limit);

    private void Print(string name, string figures, bool within)
    {
        Console.WriteLine($"  {(within ? "ok  " : "OVER")} {name}: {figures}");
        if (!within) Over.Add(name);
    }

    private static int Calibrate(Action work)
    {
        // Runs the work before it is measured, because players mostly run code that the JIT compiler has already optimized.
        Seconds(work, 30);
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < WarmUp;) work();
        var calls = 1;
        while (Seconds(work, calls) < 0.005 && calls < 1 << 24) calls *= 2;
        return calls;
    }

    private static double Seconds(Action work, int calls)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < calls; i++) work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static long Allocated(Action work)
    {
        work();
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    private static string Format(double seconds) => seconds switch
    {
        < 1e-6 => string.Create(CultureInfo.InvariantCulture, $"{seconds * 1e9:0.#} ns"),
        < 1e-3 => string.Create(CultureInfo.InvariantCulture, $"{seconds * 1e6:0.##} µs"),
        _ => string.Create(CultureInfo.InvariantCulture, $"{seconds * 1e3:0.##} ms"),
    };
}
