using System;
using System.Diagnostics;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Finds the shortest of many measurements, the one that other processes have disturbed least. Used to compare two levels, which can't be
/// loaded at the same time.
/// </summary>
internal static class BestTime
{
    private const int Calls = 200;
    private const int Rounds = 100;

    /// <summary>Returns the shortest time per call in microseconds.</summary>
    public static double Of(Action work, double warmUp = 1.5)
    {
        WarmUp(work, warmUp);
        var best = double.PositiveInfinity;
        for (var round = 0; round < Rounds; round++) best = Math.Min(best, Measure(work));
        return best;
    }

    /// <summary>
    /// Returns the time of the work divided by the time of the baseline. Both are measured alternately, and the best times count.
    /// </summary>
    public static double Ratio(Action work, Action yardstick)
    {
        WarmUp(work);
        WarmUp(yardstick);
        double best = double.PositiveInfinity, bestYardstick = double.PositiveInfinity;
        for (var round = 0; round < Rounds * 2; round++)
        {
            best = Math.Min(best, Measure(work));
            bestYardstick = Math.Min(bestYardstick, Measure(yardstick));
        }

        return best / bestYardstick;
    }

    /// <summary>
    /// Returns the time of the work in a large level divided by its time in a small level. Both levels are built alternately several times,
    /// and the best times count.
    /// </summary>
    public static double Ratio(Func<Action> buildLarge, Func<Action> buildSmall)
    {
        double large = double.PositiveInfinity, small = double.PositiveInfinity;
        for (var round = 0; round < 4; round++)
        {
            small = Math.Min(small, Of(buildSmall(), 0.4));
            large = Math.Min(large, Of(buildLarge(), 0.4));
        }

        return large / small;
    }

    private static double Measure(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Calls; i++) work();
        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / Calls;
    }

    /// <summary>
    /// Runs the work until the JIT compiler has optimized it in the background. This takes more than half a second on a busy machine.
    /// </summary>
    public static void WarmUp(Action work, double seconds = 1.5)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;) work();
    }
}
