using System;
using System.Diagnostics;
using System.IO;
using System.Runtime.InteropServices;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Content;
using Vimbrel.Tests.Kit;
using static SDL.SDL3;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Measures the most complex frame that the level-building kit can produce: 2,000 pieces, 30 moving figures, 50 particle systems and all
/// full-screen effects. The graphics driver does nothing, so that only the game's own work is measured.
/// </summary>
internal sealed class PictureBenchmarks : IBenchmarks
{
    private const int Pieces = 2000, Figures = 30, Systems = 50;
    private const double Screen = 1.0 / 60.0;

    public void Run(Report report)
    {
        if (OperatingSystem.IsLinux()) KeepMemory();
        MeasureShare(report);
        CompareQualities(report);
    }

    private static SteppedGame Open(string withoutPixels)
    {
        SDL_setenv_unsafe("GALLIUM_NOOP", withoutPixels, 1);
        var game = new SteppedGame(new SdlWindow("Benchmarks", new Vector2Int(BoxScene.Width, BoxScene.Height)));
        PackagedData.Initialize(Path.Combine(AppContext.BaseDirectory, "Data"));
        AssetManager.Data.applicationStartTarget = null;
        AssetManager.OnApplicationLaunch();
        while (!AssetManager.IsInitialized) game.StepFrames(1);
        return game;
    }

    /// <summary>
    /// Measures how much the lowest quality helps players with a slow graphics card. Unlike in the other measurement, the graphics driver
    /// really draws the images.
    /// </summary>
    private static void CompareQualities(Report report)
    {
        using var game = Open("false");
        var controller = game.Build(Fill).Get<GraphicsConfigurationController>()!;
        game.StepFrames(3);
        double low = Draw(0f), high = Draw(2f);
        report.Figure("the fullest picture in the lowest quality, beside the highest", low / high, "×", 0.5);

        double Draw(float quality)
        {
            controller.SetGraphicsQuality(quality);
            game.StepFrames(2);
            return Shortest(4);
        }
    }

    private static void MeasureShare(Report report)
    {
        using var game = Open("true");
        game.Build(Fill);
        // Adds the greyscale effect that is shown while the inventory is open.
        CameraManager.MainGlobalPostProcessVolume!.Profile!.Add<VimbrelPostGreyscale>().greyScaleIntensity.Override(0.5f);
        game.Step(5.0);
        Display.VerticalSync = 0;

        Drawing.DrawFrame();
        var (changes, draws) = Drawing.Statistics;
        var plain = new PlainLevel(draws);
        report.Figure("draws of the fullest picture, beside its things", draws, "draws", Pieces * 1.5);
        report.Figure("changes of the card's settings for it", changes, "changes", Pieces * 1.5);
        report.Compare("the fullest picture; beside the same draws made by plain OpenGL calls", Drawing.DrawFrame, plain.Draw, 2.0);
        report.Figure("a whole frame of it, figures and particles moving, as a share of a 60th of a second",
            Shortest(600) / Screen, "", 0.25);
        report.Bytes("a whole frame of it", () => GameLoop.Advance(Screen));
    }

    /// <summary>Returns the shortest frame time in seconds, the one without disturbances by other processes.</summary>
    private static double Shortest(int frames)
    {
        var best = double.PositiveInfinity;
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            GameLoop.Advance(Screen);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalSeconds);
        }

        return best;
    }

    private static Camera Fill()
    {
        var stage = new Scenery(Palette.Hollow);
        stage.Floor("Ground", new Vector3(-44f, -1f, -40f), new Vector3(44f, 0f, 40f), stage.Palette.Ground);
        Vector3 At(int index, float lift = 0f) => new((index % 66 - 33f) * 1.2f, lift, (index / 66 - 15f) * 2f);
        for (var i = 0; i < Pieces; i++)
        {
            if (i % 2 == 0) stage.Fir(At(i), 0.6f);
            else stage.Bush(At(i), 0.4f);
        }

        for (var i = 0; i < Figures; i++) Cast.Spider().Object.Transform.Position = At(i * 60, 1f);
        for (var i = 0; i < Systems; i++)
        {
            var sparks = new SceneObject("Sparks").Add<ParticleSystem>();
            (sparks.Transform.Position, sparks.EmissionRate, sparks.StartLifetime, sparks.MaxParticles) = (At(i * 37, 1f), 20f, 2f, 50);
        }

        var camera = stage.Eye(Vector3.Zero, 22f).Get<Camera>()!;
        stage.Night();
        stage.Finish();
        return camera;
    }

    /// <summary>
    /// Makes the process keep memory that it no longer uses. Without this, the inactive graphics driver of the benchmark would request new
    /// memory from the system for every large upload, which real drivers don't do.
    /// </summary>
    private static void KeepMemory()
    {
        const int mmapThreshold = -3, trimThreshold = -1;
        SetMalloc(mmapThreshold, 1 << 25);
        SetMalloc(trimThreshold, 1 << 30);
    }

    [DllImport("libc", EntryPoint = "mallopt")]
    private static extern int SetMalloc(int parameter, int value);
}
