using System;
using System.Globalization;

namespace Vimbrel.Benchmarks;

/// <summary>Whether anything is lost when the lights go out.</summary>
internal sealed class JourneyKillsBenchmarks : IBenchmarks
{
    /// <summary>More is asked for with the environment variable VIMBREL_KILLS.</summary>
    private static int Kills =>
        int.TryParse(Environment.GetEnvironmentVariable("VIMBREL_KILLS"), CultureInfo.InvariantCulture, out var kills) ? kills : 10;

    public void Run(Report report) =>
        report.Figure($"{Kills} kills at random moments of play", JourneyVictim.CountLosses(Kills), "losses", 0.0);
}
