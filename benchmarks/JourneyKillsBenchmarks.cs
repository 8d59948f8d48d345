using System;
using System.Globalization;

namespace Vimbrel.Benchmarks;

/// <summary>Measures whether progress is lost when the game ends abruptly, for example in a power failure.</summary>
internal sealed class JourneyKillsBenchmarks : IBenchmarks
{
    /// <summary>How many times the game's process is killed. Can be changed with the environment variable VIMBREL_KILLS.</summary>
    private static int Kills =>
        int.TryParse(Environment.GetEnvironmentVariable("VIMBREL_KILLS"), CultureInfo.InvariantCulture, out var kills) ? kills : 10;

    public void Run(Report report)
    {
        var (losses, longest) = JourneyVictim.Kill(Kills);
        report.Figure($"{Kills} ends at random moments of play", losses, "losses", 0.0);
        report.Figure("what such an end cost at most", longest, "s", 2.0);
    }
}
