using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;
using System.Threading;
using Engine;
using SDL;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Measures the slowest frames after the program start, when everything happens for the first time. Players notice them as stutter.
/// </summary>
internal sealed class FirstMinutesBenchmarks : IBenchmarks
{
    public const string Command = "--first-minutes";

    /// <summary>Duration of a frame at 60 frames per second, in milliseconds.</summary>
    private const double Screen = 1000.0 / 60.0;

    private const int MostCompiled = 60;

    /// <summary>
    /// Runs in the measured process, at normal game speed, so that the worker threads can prepare content in advance. The graphics driver
    /// doesn't draw.
    /// </summary>
    public static void Measure()
    {
        SDL3.SDL_setenv_unsafe("GALLIUM_NOOP", "true", 1);
        using var process = Process.GetCurrentProcess();
        using var game = new SteppedGame(new SdlWindow("First minutes", new Vector2Int(1280, 720)));
        game.Host.HasWorkers = true;
        var (slowest, compiled) = (0.0, 0L);
        var player = new Rehearsal(game) { AfterFrame = static () => PlayerManager.Health?.Heal(1), Frame = Step };
        Content.Game.ShowFoyer();
        Content.Game.Launch();
        player.Until(CanAnswer, "the title answers", atMost: 600.0);
        var sinceStart = DateTime.UtcNow - process.StartTime.ToUniversalTime();
        TellWait("from the start to a title that answers, with the film", sinceStart.TotalSeconds, limit: 14.0);

        player.Press(DeviceControl.Action1);
        player.Wait(1.0);
        Tell("the main menu");

        var pressed = Stopwatch.GetTimestamp();
        player.Press(DeviceControl.Action1);
        player.Until(static () => SceneManager.IsUnderWay, "a new game begins");
        player.Arrive();
        TellWait("from the press of New game to the hero's first step", Stopwatch.GetElapsedTime(pressed).TotalSeconds, limit: 6.0);

        player.Go(5.4f, 5.7f);
        player.Strike(2);
        Tell("the first steps and blows");
        Browse(DeviceControl.Start);
        Tell("the pause menu");
        Browse(DeviceControl.Action4);
        Tell("the bag");

        SceneManager.LoadScene(SceneEntryPoint.W01_L01_E01, SceneManager.LoadMode.UseLoadscreen, doSave: true);
        var left = Stopwatch.GetTimestamp();
        player.Arrive();
        TellWait("from the square's map into the orchard", Stopwatch.GetElapsedTime(left).TotalSeconds, limit: 12.0);

        player.Go(16f, 5.5f);
        player.Wait(3.0);
        new Fighter(player).Fight(16f, 5.5f, static () => SpiderManager.Instance.ActiveSpiders.Count == 0, "the first lawn is free");
        Tell("the first fight");
        Environment.Exit(0);

        void Step(double seconds)
        {
            var (before, start, own) = (JitInfo.GetCompiledMethodCount(currentThread: true), Stopwatch.GetTimestamp(), OwnTime());
            game.Host.Step(seconds);
            slowest = Math.Max(slowest, OwnTime() - own);
            compiled += JitInfo.GetCompiledMethodCount(currentThread: true) - before;
            var time = Stopwatch.GetElapsedTime(start);
            if (time.TotalSeconds < seconds) Thread.Sleep(TimeSpan.FromSeconds(seconds) - time);
        }

        void Browse(DeviceControl opens)
        {
            player.Press(opens);
            for (var turn = 0; turn < 6; turn++)
            {
                player.Steer(turn < 3 ? Vector3.Back : Vector3.Forward);
                player.Wait(0.1);
                player.Steer(default);
                player.Wait(0.3);
            }

            player.Press(opens);
            player.Wait(0.5);
        }

        void Tell(string part)
        {
            Say($"{part}, the slowest frame", slowest, "ms", Screen);
            Say($"{part}, what was compiled in the middle of frames", compiled, "methods", MostCompiled);
            (slowest, compiled) = (0.0, 0L);
        }

        // Reports how long the screen is covered. Slow frames don't count meanwhile, because players don't notice them.
        void TellWait(string way, double seconds, double limit)
        {
            Say(way, seconds, "s", limit);
            (slowest, compiled) = (0.0, 0L);
        }

        static void Say(string what, double value, string unit, double limit) =>
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what}|{value}|{unit}|{limit}"));
    }

    public void Run(Report report)
    {
        using var program = Process.Start(PreferencesVictim.Again(Command))!;
        while (program.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split('|') is [var what, var value, var unit, var limit]) report.Figure(what, Read(value), unit, Read(limit));
        }

        program.WaitForExit();
        if (program.ExitCode != 0) throw new InvalidOperationException("The measured program ended unexpectedly.");

        static double Read(string number) => double.Parse(number, CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Returns the processor time of this thread in milliseconds. Other processes would disturb measurements of real time.
    /// </summary>
    private static unsafe double OwnTime()
    {
        const int ownTime = 3;
        if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
        var time = stackalloc long[2];
        ReadClock(ownTime, time);
        return time[0] * 1e3 + time[1] * 1e-6;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern unsafe int ReadClock(int clock, long* time);

    private static bool CanAnswer()
    {
        var titles = new List<LogoMenuComponent>();
        SceneObject.FindAll(titles);
        return titles.Exists(static title => title.CanAdvance);
    }
}
