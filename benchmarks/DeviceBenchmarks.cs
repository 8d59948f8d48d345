using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;

namespace Vimbrel.Benchmarks;

internal sealed class DeviceBenchmarks : IBenchmarks
{
    private const int Kills = 1000;

    public void Run(Report report)
    {
        using var host = new SteppedHost();
        GameLoop.Begin(host);
        var save = new string('x', 4_000_000);
        Preferences.SetText("autosave", save);
        Preferences.SetInt("launches", 3);
        report.Bytes("read preferences", () =>
        {
            Preferences.GetText("autosave");
            Preferences.GetInt("launches");
        });
        Preferences.Flush();
        report.Figure("bytes on disk for each byte of a value",
            (double)new FileInfo(Path.Combine(host.DataFolder, "preferences")).Length / save.Length, "", 1.01);

        var broken = 0;
        Parallel.For(0, Kills, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, _ =>
        {
            if (!PreferencesVictim.SurvivesKill()) Interlocked.Increment(ref broken);
        });
        report.Figure($"preferences broken by {Kills} killed programs", broken, "", 0);
    }
}
