using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.Linq;
using Engine;
using SDL;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Measures frame times in the most demanding situations of a playthrough: fights, menus over a room, and the map during a scene
/// transition.
/// </summary>
internal sealed class MomentBenchmarks : IBenchmarks
{
    public const string Command = "--moments";

    /// <summary>Maximum time for a typical frame in milliseconds: a quarter of the time available at 60 frames per second.</summary>
    private const double MostOfAFrame = 1000.0 / 60.0 / 4.0;

    /// <summary>
    /// Seconds that the game runs before the measurement, so that the JIT compiler can optimize the code, and duration of the measurement
    /// in seconds.
    /// </summary>
    private const double WarmUp = 20.0, Measured = 20.0;

    private const string Square = nameof(SceneIdentifier.W00_L00);
    private static readonly Vector3 Street = new(0f, 0f, -4f);

    /// <summary>The tested situations: name, room, the hero's position and what he does there.</summary>
    private static readonly (string Name, string Room, Vector3 At, Action<Rehearsal, Func<bool>> Play)[] Moments =
    [
        ("the orchard's nest", "W01_L01", new Vector3(44.5f, 0f, 8.4f), static (player, until) =>
            new Fighter(player).Fight(44.5f, 8.4f, until, "time over", Vector3.Forward)),
        ("eight spiders on the flower clock", "W01_L04", new Vector3(13f, 0f, 9f), static (player, until) =>
        {
            var spiders = SceneObject.Find("Spiders of midnight")!.Get<SpiderSpawnPingable>()!;
            new Fighter(player).Fight(13f, 9f, () =>
            {
                if (SpiderManager.Instance.ActiveSpiders.Count == 0)
                    spiders.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = 8 });
                return until();
            }, "time over");
        }),
        ("the loom", "W01_L06", new Vector3(6.5f, 0f, 7.4f), static (player, until) =>
            player.StrikeFrom(6.5f, 7.4f, Vector3.Forward, until, "time over")),
        ("the lock", "W02_L04", new Vector3(8f, 0f, 4f), static (player, until) =>
            player.StrikeFrom(8f, 4f, Vector3.Right, until, "time over")),
        ("the chimney", "W02_L06", new Vector3(9.5f, 0f, 4.6f), static (player, until) =>
            player.StrikeFrom(9.5f, 4.6f, Vector3.Forward, until, "time over")),
        ("the last stage", "W03_L03", new Vector3(-1f, 0f, -2.5f), static (player, until) =>
            player.StrikeFrom(-0.5f, -2.8f, Vector3.Forward, until, "time over")),
        ("the pause menu over the square", Square, Street, static (player, until) => Browse(player, DeviceControl.Start, until)),
        ("the bag over the square", Square, Street, static (player, until) => Browse(player, DeviceControl.Action4, until)),
        ("the map on the way to the orchard", Square, Street, static (player, until) =>
        {
            SceneManager.LoadScene(SceneEntryPoint.W01_L01_E01, SceneManager.LoadMode.UseLoadscreen, doSave: true);
            player.Until(until, "time over", atMost: 60.0);
        }),
    ];

    /// <summary>Opens a menu and moves the selection up and down.</summary>
    private static void Browse(Rehearsal player, DeviceControl opens, Func<bool> until)
    {
        player.Press(opens);
        for (var turn = 0; !until(); turn++)
        {
            player.Steer(turn % 8 < 4 ? Vector3.Back : Vector3.Forward);
            player.Wait(0.1);
            player.Steer(default);
            player.Wait(0.3);
        }
    }

    /// <summary>Runs in the measured process. The graphics driver doesn't draw, so that only the game's own work is measured.</summary>
    public static void Measure()
    {
        SDL3.SDL_setenv_unsafe("GALLIUM_NOOP", "true", 1);
        foreach (var (name, room, at, play) in Moments)
        {
            using var game = new SteppedGame(new SdlWindow("Moments", new Vector2Int(1280, 720)));
            (game.Host.Arguments, game.Host.HasWorkers) = (["vimbrel", room], true);
            Content.Game.Launch();
            var (times, bytes) = (new List<double>(), new List<double>());
            var begin = double.PositiveInfinity;
            var player = new Rehearsal(game) { AfterFrame = static () => PlayerManager.Health?.Heal(1), Frame = Step };
            player.Until(static () => PlayerManager.PlayerExists && PlayerManager.CanWalk, "he has walked in", atMost: 3600.0);
            PlayerManager.Position = at;
            begin = Time.UnscaledNow;
            play(player, () => Time.UnscaledNow > begin + WarmUp + Measured);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{name}|{Part(times, 0.5)}|{Part(times, 0.95)}|{Part(bytes, 0.5)}"));

            void Step(double seconds)
            {
                var (made, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
                game.Host.Step(seconds);
                var (time, garbage) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - made);
                if (Time.UnscaledNow < begin + WarmUp) return;
                times.Add(time);
                bytes.Add(garbage);
            }
        }

        Environment.Exit(0);

        static double Part(List<double> values, double part) => values.Order().ElementAt((int)(values.Count * part));
    }

    public void Run(Report report)
    {
        using var program = Process.Start(PreferencesVictim.Again(Command))!;
        while (program.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split('|') is not [var name, .. { Length: 3 } words]) continue;
            var figures = Array.ConvertAll(words, static word => double.Parse(word, CultureInfo.InvariantCulture));
            report.Figure($"{name}, a frame", figures[0], "ms", MostOfAFrame);
            report.Figure($"{name}, the slowest twentieth", figures[1], "ms", 4.0 * MostOfAFrame);
            report.Figure($"{name}, garbage of a frame", figures[2], "B", 0.0);
        }

        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException("The measured program ended unexpectedly.");
    }
}
