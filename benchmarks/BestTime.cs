using System;
using System.Diagnostics;

namespace Vimbrel.Benchmarks;

/// <summary>The best time of very short work. Two levels cannot stand side by side, so what disturbs the
/// machine must be sorted out this way.</summary>
internal static class BestTime
{
    private const int Calls = 200;
    private const int Rounds = 100;

    /// <summary>Microseconds a call.</summary>
    public static double Of(Action work, double warmUp = 1.5)
    {
        WarmUp(work, warmUp);
        var best = double.PositiveInfinity;
        for (var round = 0; round < Rounds; round++) best = Math.Min(best, Measure(work));
        return best;
    }

    /// <summary>How many times the yardstick's time the work takes; both are measured turn about.</summary>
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

    /// <summary>The same for work that needs a level of its own: the levels are built turn about, several times.</summary>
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

    /// <summary>Code gets its final form in the background, once it has been called often; on a busy machine
    /// that takes more than half a second.</summary>
    public static void WarmUp(Action work, double seconds = 1.5)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;) work();
    }
}
