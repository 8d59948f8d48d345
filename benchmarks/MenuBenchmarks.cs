using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Measures how long players wait for the menu, and for the game after they have selected "Continue".</summary>
internal sealed class MenuBenchmarks : IBenchmarks
{
    private SteppedHost host = null!;
    private int frames;

    public void Run(Report report)
    {
        // Without worker threads, all work is done within the frame that requests it. Its duration can therefore be distinguished from the
        // time that the fades take.
        using (host = new SteppedHost { Arguments = ["vimbrel", "MainMenu"] })
        {
            GameLoop.Begin(host);
            var start = Measure(() =>
            {
                Content.Game.Launch();
                Until(CanAnswer);
            });
            var title = Bare("MainMenu");
            Tell(report, "from the start, without the film, to a menu that answers", start, title, mostSeconds: 3.0);

            // Creates a save by playing a level, and returns to the menu.
            SceneManager.LoadScene(SceneEntryPoint.W00_L01_E01, SceneManager.LoadMode.DirectTransition, doSave: true);
            Until(Plays);
            SceneManager.LoadScene(SceneIdentifier.MainMenu, SceneManager.LoadMode.DirectTransition, doSave: true);
            Until(CanAnswer);
            Press(Key.Return);
            for (var i = 0; i < 60; i++) Step();
            var way = Measure(() =>
            {
                Press(Key.Return);
                Until(() =>
                {
                    if (SceneManager.State == SceneManager.SceneState.TargetSceneReady) Press(Key.Return);
                    return Plays();
                });
            });
            Tell(report, "from the press of Continue to play", way, Bare("W00_L01"), mostSeconds: 6.0);
        }
    }

    private static void Tell(Report report, string what, (double Work, double Game) way, double bare, double mostSeconds) => report.Figure(
        string.Create(CultureInfo.InvariantCulture,
            $"{what}, {way.Work * 1000:0} ms of work (the bare scene: {bare * 1000:0} ms), with all fades"), way.Game, "s", mostSeconds);

    private static bool CanAnswer()
    {
        var titles = new List<LogoMenuComponent>();
        SceneObject.FindAll(titles);
        return titles.Exists(static title => title.CanAdvance);
    }

    private static bool Plays() =>
        SceneManager.IsLevelInGameWorld() && !SceneManager.IsUnderWay && PlayerManager.PlayerManagerAndPlayerExists
            && PlayerManager.CanWalk;

    /// <summary>Measures how long it takes to load only the scene. Its bundle is already open.</summary>
    private double Bare(string scene) => Measure(() =>
    {
        Scenes.IsHurried = true;
        var load = Scenes.Load(scene);
        Until(() => load.IsDone);
    }).Work;

    private (double Work, double Game) Measure(Action work)
    {
        frames = 0;
        var start = Stopwatch.GetTimestamp();
        work();
        return (Stopwatch.GetElapsedTime(start).TotalSeconds, frames / 60.0);
    }

    private void Press(Key key)
    {
        host.FakeInput.Press(key);
        Step();
        host.FakeInput.Release(key);
        Step();
    }

    private void Until(Func<bool> isTrue)
    {
        for (var start = Stopwatch.GetTimestamp(); !isTrue(); Step())
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 60.0)
                throw new TimeoutException(
                    $"The condition isn't true after a minute. Scene: {Scenes.Active}, state: {SceneManager.State}.");
    }

    private void Step()
    {
        frames++;
        host.Step(1.0 / 60.0);
    }
}
