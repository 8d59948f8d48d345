using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Benchmarks;

/// <summary>
/// The built game with somebody in it who never rests: he counts, saves, and goes from level to level, until the program is
/// killed. Whatever number was told as written must be there at the next start.
/// </summary>
internal static class JourneyVictim
{
    public const string Command = "--play-on";

    /// <summary>Seconds of the processor's time, since the machine may have much else to do. The first pass on the way into a
    /// level.</summary>
    private const double LongestLife = 6.0;

    /// <summary>Real milliseconds in which even a busy machine shows the menu.</summary>
    private const int LongestStart = 600_000;

    private const string GoesOn = "goes on", Written = "written";

    private static readonly Random Random = new();
    private static readonly SceneEntryPoint[] Goals = [SceneEntryPoint.W00_L00_E01, SceneEntryPoint.W01_L01_E01];

    private static int saved;
    private static int writing;
    private static double next;
    private static bool hasSpoken;

    /// <summary>Two of the story's numbers carry the count.</summary>
    private static int Count
    {
        get => VariableManager.Get(Variable.KettleGuy01) + VariableManager.Get(Variable.KettleGuy02) * 256;
        set
        {
            VariableManager.Set(Variable.KettleGuy01, (byte)value);
            VariableManager.Set(Variable.KettleGuy02, (byte)(value >> 8));
        }
    }

    /// <summary>The victim's own part.</summary>
    public static void Play(string folder)
    {
        var host = new WindowedHost("Vimbrel", new Vector2Int(160, 90), folder);
        Layers.Use(GameLayers.Table);
        GameLoop.Begin(host);
        Content.Game.Launch();
        Updater.UpdateEvent += Act;
        SaveManager.OnMemoryWrite += static state => saved = state == WriteState.IsWriting ? Count : saved;
        SaveManager.OnDiskWrite += static state =>
        {
            if (state == WriteState.IsWriting) writing = saved;
            else if (state == WriteState.WriteComplete) Say(Written, writing);
        };
        host.Run();
    }

    /// <summary>Kills the game so many times at random moments, and answers after how many starts something was lost. Several are
    /// played side by side, each with a save of its own.</summary>
    public static int CountLosses(int kills)
    {
        var (left, losses) = (kills, 0);
        Parallel.For(0, Math.Min(kills, Environment.ProcessorCount), player =>
        {
            var folder = Directory.CreateTempSubdirectory("vimbrel-journey-").FullName;
            try
            {
                var safe = 0;
                while (Interlocked.Decrement(ref left) is >= 0 and var remaining)
                {
                    if (remaining % 100 == 0) Console.WriteLine($"  {remaining} kills are left.");
                    var said = Kill(folder);
                    // Who says nothing has not come as far as the menu.
                    var start = said.Find(static line => line.What == GoesOn);
                    if (start.What is null || start.Count < safe)
                    {
                        Interlocked.Increment(ref losses);
                        Console.WriteLine(start.What is null ? $"  Player {player} never saw the menu."
                            : $"  Player {player} went on with {start.Count}, though {safe} had been written.");
                    }

                    foreach (var (what, count) in said)
                        if (what == Written) safe = count;
                }
            }
            finally
            {
                Directory.Delete(folder, recursive: true);
            }
        });
        return losses;
    }

    private static List<(string What, int Count)> Kill(string folder)
    {
        var start = PreferencesVictim.Again(Command, folder);
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        // Nobody looks at the pictures, and without a graphics card each would take the time of many.
        start.Environment["GALLIUM_NOOP"] = "true";
        using var victim = Process.Start(start)!;
        using var patience = new System.Threading.Timer(_ => victim.Kill(), null, LongestStart, Timeout.Infinite);
        var lines = new List<string?> { victim.StandardOutput.ReadLine() };
        while (lines[^1]?.StartsWith(GoesOn, StringComparison.Ordinal) == false) lines.Add(victim.StandardOutput.ReadLine());
        patience.Change(Timeout.Infinite, Timeout.Infinite);
        if (lines[^1] is not null) Wait(victim, System.Random.Shared.NextDouble() * LongestLife);
        victim.Kill();
        // A last line that broke off doesn't count.
        lines.AddRange(victim.StandardOutput.ReadToEnd().Split('\n')[..^1]);
        victim.WaitForExit();
        return [.. lines.OfType<string>().Where(static line => line.StartsWith(GoesOn, StringComparison.Ordinal)
            || line.StartsWith(Written, StringComparison.Ordinal)).Select(Read)];
    }

    private static void Wait(Process victim, double seconds)
    {
        var end = victim.TotalProcessorTime.TotalSeconds + seconds;
        while (!victim.HasExited && victim.TotalProcessorTime.TotalSeconds < end)
        {
            Thread.Sleep(System.Random.Shared.Next(1, 20));
            victim.Refresh();
        }
    }

    private static (string What, int Count) Read(string line)
    {
        var at = line.LastIndexOf(' ');
        return (line[..at], int.Parse(line[at..], CultureInfo.InvariantCulture));
    }

    private static void Act()
    {
        if (SceneManager.IsUnderWay || ScreenFadeManager.IsFading) return;
        if (SceneManager.IsMenu) LeaveMenu();
        else if (SaveManager.Instance.LevelCounts && Time.SinceStartPrecise > next) PlayOn();
    }

    private static void LeaveMenu()
    {
        // The menu has looked for the save.
        if (NewGameMenuComponent.HasSaveGame && SceneManager.QueuedEntryPoint is null) return;
        if (!hasSpoken) Say(GoesOn, Count);
        hasSpoken = true;
        SceneManager.LoadScene(SceneManager.QueuedEntryPoint ?? Goals[0], SceneManager.LoadMode.DirectTransition, doSave: false);
    }

    private static void PlayOn()
    {
        next = Time.SinceStartPrecise + Random.NextDouble() * 0.15;
        Count++;
        if (Random.Next(12) == 0)
            SceneManager.LoadScene(Goals[Random.Next(Goals.Length)], SceneManager.LoadMode.DirectTransition, doSave: true);
        else SaveManager.Instance.Save(force: true, static () => SaveManager.Instance.ForceFlushToDisk());
    }

    private static void Say(string what, int count)
    {
        Console.Out.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what} {count}"));
        Console.Out.Flush();
    }
}
