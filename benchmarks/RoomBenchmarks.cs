using System;
using System.Diagnostics;
using System.Globalization;
using System.Linq;
using Engine;
using SDL;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Measures for each room how long it takes to load compared with the town square, and the time of a frame without any action.
/// </summary>
internal sealed class RoomBenchmarks : IBenchmarks
{
    public const string Command = "--rooms";

    /// <summary>Maximum time for a typical frame in milliseconds: a quarter of its duration at 60 frames per second.</summary>
    private const double MostOfAFrame = 1000.0 / 60.0 / 4.0;

    private const string Square = nameof(SceneIdentifier.W00_L00);

    private static readonly string[] Rooms =
        [Square, .. Enum.GetNames<SceneIdentifier>().Where(static name => SceneManager.IsLevelInGameWorld(name) && name != Square)];

    /// <summary>Runs in the measured process. The graphics driver doesn't draw, so that only the game's own work is measured.</summary>
    public static void Measure()
    {
        SDL3.SDL_setenv_unsafe("GALLIUM_NOOP", "true", 1);
        foreach (var room in Rooms)
        {
            using var host = new SteppedHost(new SdlWindow("Rooms", new Vector2Int(1280, 720))) { Arguments = ["vimbrel", room] };
            GameLoop.Begin(host);
            Content.Game.Launch();
            for (var i = 0; i < 1200 && !(PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.CanWalk); i++) host.Step(1.0 / 60.0);
            if (!PlayerManager.PlayerManagerAndPlayerExists) continue;
            for (var i = 0; i < 420; i++) host.Step(1.0 / 60.0);

            var (times, bytes) = (new double[240], new double[240]);
            for (var i = 0; i < times.Length; i++)
            {
                var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
                host.Step(1.0 / 60.0);
                (times[i], bytes[i]) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - before);
            }

            // Measures only the loading of the scene, because its bundle is already open. The fastest of three attempts counts.
            var opening = double.PositiveInfinity;
            for (var round = 0; round < 3; round++)
            {
                var start = Stopwatch.GetTimestamp();
                Scenes.IsHurried = true;
                var load = Scenes.Load(room);
                while (!load.IsDone) host.Step(1.0 / 60.0);
                opening = Math.Min(opening, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }

            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{room} {opening} {Middle(times)} {Middle(bytes)}"));
        }

        Environment.Exit(0);
    }

    public void Run(Report report)
    {
        using var program = Process.Start(PreferencesVictim.Again(Command))!;
        var square = 0.0;
        while (program.StandardOutput.ReadLine() is { } line)
        {
            var words = line.Split(' ');
            if (words.Length != 4 || !Rooms.Contains(words[0])) continue;
            var figures = Array.ConvertAll(words[1..], static word => double.Parse(word, CultureInfo.InvariantCulture));
            if (words[0] == Square) square = figures[0];
            report.Figure($"{words[0]} opens in {figures[0]:0} ms", figures[0] / square, "times the square's time", 2.0);
            report.Figure($"{words[0]}, a frame", figures[1], "ms", MostOfAFrame);
            report.Figure($"{words[0]}, garbage of a frame", figures[2], "B", 0.0);
        }

        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException("The measured program ended unexpectedly.");
    }

    private static double Middle(double[] values) => values.Order().ElementAt(values.Length / 2);
}
