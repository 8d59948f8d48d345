using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Benchmarks;

/// <summary>Measures how long players wait for the next room, and whether a checkpoint causes a slow frame.</summary>
internal sealed class JourneyBenchmarks : IBenchmarks
{
    private const string Room = "W01_L01";
    private const int SavedObjects = 1000, Levels = 10;

    public void Run(Report report)
    {
        var bare = Enumerable.Range(0, 5).Select(static _ => Play(null, "MainMenu", Load)).Order().ElementAt(2);
        Play(null, "W00_L00", () => Ways(report, bare));

        // Measured with a window, because the cost of a checkpoint is compared with the time that a frame takes without a graphics card.
        Play(new SdlWindow("Journey", new Vector2Int(160, 90)), "W00_L00", () => Frames(report));
    }

    /// <summary>Starts the built game in a scene, runs the work there and returns its result.</summary>
    private static T Play<T>(GameWindow? window, string scene, Func<T> work)
    {
        using var host = new SteppedHost(window) { HasWorkers = true, Arguments = ["vimbrel", scene] };
        GameLoop.Begin(host);
        Content.Game.Launch();
        Until(() => Scenes.Active.Name == scene
            && (SceneManager.IsMenu || !SaveManager.Instance.NeedsSnapshot && SaveManager.Instance.CanSaveLevel));
        var answer = work();
        Until(static () => SaveManager.IsDiskReady);
        return answer;
    }

    /// <summary>Measures how long it takes to load a scene without a transition.</summary>
    private static double Load()
    {
        var assets = SceneManager.GetSceneMapping(SceneEntryPoint.W01_L01_E01).LoadAssetsAsync();
        Until(() => assets.IsCompleted);
        return Seconds(static () =>
        {
            Scenes.IsHurried = true;
            var load = Scenes.Load(Room);
            Until(() => load.IsDone);
        });
    }

    /// <summary>
    /// Measures the time of scene transitions from the covered screen until the hero can be controlled, without the fades. Compares it with
    /// the time for only loading the scene.
    /// </summary>
    private static bool Ways(Report report, double bare)
    {
        var ways = new List<double>();
        var memory = 0L;
        for (var i = 0; i < Levels; i++)
        {
            if (i == 2) memory = GC.GetTotalMemory(forceFullCollection: true);
            SceneManager.LoadScene(i % 2 == 0 ? SceneEntryPoint.W01_L01_E01 : SceneEntryPoint.W00_L00_E01,
                SceneManager.LoadMode.DirectTransition, doSave: true);
            Until(static () => !ScreenFadeManager.IsFading);
            var seconds = Seconds(static () => Until(static () => !SceneManager.IsUnderWay));
            if (i % 2 == 0) ways.Add(seconds);
            Until(static () => SceneManager.State == SceneManager.SceneState.None && !ScreenFadeManager.IsFading);
        }

        var way = ways.Order().ElementAt(ways.Count / 2);
        report.Figure(string.Create(CultureInfo.InvariantCulture,
            $"from the covered screen into the next room, {way * 1000:0} ms; the bare load takes {bare * 1000:0} ms"), way / bare,
            "times as long", 1.5);
        report.Figure($"memory after {Levels} levels in a row", (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1024.0 / 1024.0,
            "MB more", 2.0);
        return true;
    }

    /// <summary>Compares the slowest frame while a checkpoint is saved to disk with the median frame.</summary>
    private static bool Frames(Report report)
    {
        for (var i = 0; i < SavedObjects; i++)
        {
            var crate = new SceneObject("Crate").Add<ControlledTransform>();
            crate.Identifier = (short)(20_000 + i);
            crate.Transform.Position = new Vector3(i % 40, 0f, i / 40);
        }

        for (var i = 0; i < 60; i++) GameLoop.Advance(1.0 / 60.0);
        foreach (var crate in IdentifiableManager.StateBehaviours)
            if (crate is ControlledTransform moved && moved.Identifier >= 20_000) moved.Position += Vector3.Up;
        // For each frame after a checkpoint, the median over several checkpoints is used, so that disturbances don't count.
        var rounds = new double[15][];
        for (var round = 0; round < rounds.Length; round++)
        {
            SaveManager.Instance.Save(force: true);
            rounds[round] = new double[40];
            for (var i = 0; i < rounds[round].Length; i++) rounds[round][i] = Seconds(static () => GameLoop.Advance(1.0 / 60.0));
        }

        var frames = Enumerable.Range(0, rounds[0].Length)
            .Select(i => rounds.Select(round => round[i]).Order().ElementAt(rounds.Length / 2)).Order().ToArray();
        report.Figure(string.Create(CultureInfo.InvariantCulture,
            $"longest frame around a checkpoint with {SavedObjects} saved objects, {frames[^1] * 1000:0.0} ms"),
            frames[^1] / frames[frames.Length / 2], "times the median", 2.0);
        return true;
    }

    private static double Seconds(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static void Until(Func<bool> isTrue)
    {
        for (var start = Stopwatch.GetTimestamp(); !isTrue();)
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 60.0)
                throw new TimeoutException(
                    $"The condition isn't true after a minute. Scene: {Scenes.Active}, state: {SceneManager.State}.");
            ((SteppedHost)GameLoop.Host).Step(1.0 / 60.0);
        }
    }
}
