using System;
using System.IO;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Content;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>Measures how much time the hero, his camera and his companion take in each frame.</summary>
internal sealed class HeroBenchmarks : IBenchmarks
{
    private const int Empty = 50;

    public void Run(Report report)
    {
        report.Figure("hero and camera, beside fifty empty components",
            BestTime.Ratio(static () => Play(static stage => stage.Eye(Cast.Hero(), 5f)), Crowd), "×", 25.0);
        report.Bytes("a frame with hero and camera", Play(static stage => stage.Eye(Cast.Hero(), 5f)));
        report.Bytes("a frame with hero, camera and companion", Play(static stage =>
        {
            stage.Eye(Cast.Hero(), 5f);
            Cast.Companion();
        }));
    }

    private static Action Play(Action<Scenery> cast)
    {
        var game = new SteppedGame();
        PackagedData.Initialize(Path.Combine(AppContext.BaseDirectory, "Data"));
        AssetManager.Data.applicationStartTarget = null;
        AssetManager.OnApplicationLaunch();
        while (!AssetManager.IsInitialized) game.StepFrames(1);
        game.Build(() =>
        {
            var stage = new Scenery(Palette.Meadow);
            stage.Floor("Stage", new Vector3(-10f, -1f, -7f), new Vector3(10f, 0f, 7f), stage.Palette.Ground);
            cast(stage);
            stage.Finish();
            return stage;
        });
        // After three seconds, the hero is standing still and all one-time initialization is complete.
        game.Step(3.0);
        return static () => GameLoop.Advance(1.0 / 60.0);
    }

    private static Action Crowd()
    {
        var game = new SteppedGame();
        game.Build(static () =>
        {
            for (var i = 0; i < Empty; i++) new SceneObject("Empty").Add<Idler>();
            return 0;
        });
        game.Step(0.1);
        return static () => GameLoop.Advance(1.0 / 60.0);
    }

    private sealed class Idler : Component
    {
        protected internal override void OnFrame()
        {
        }
    }
}
