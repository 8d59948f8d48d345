using System;
using System.Globalization;

namespace Vimbrel.Benchmarks;

/// <summary>Whether anything is lost when the lights go out.</summary>
internal sealed class JourneyKillsBenchmarks : IBenchmarks
{
    /// <summary>More is asked for with the environment variable VIMBREL_KILLS.</summary>
    private static int Kills =>
        int.TryParse(Environment.GetEnvironmentVariable("VIMBREL_KILLS"), CultureInfo.InvariantCulture, out var kills) ? kills : 10;

    public void Run(Report report)
    {
        var (losses, longest) = JourneyVictim.Kill(Kills);
        report.Figure($"{Kills} ends at random moments of play", losses, "losses", 0.0);
        report.Figure("what such an end cost at most", longest, "s", 2.0);
    }
}
