/*
 * Runs each developer tool inside a SteppedGame and checks what it leaves behind: saved pictures,
 * the player's position, the camera's zoom or the time scale. A test builds its scene with
 * game.Build, sends input or calls the tool, and then steps the game so that the tool can act.
 * Pictures are read back from the data folder of the game's host.
 */
using System.IO;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Tests the developer tools for trying out levels and taking screenshots.</summary>
public sealed class DeveloperToolTests
{
    [Fact]
    public void Screenshot_tool_saves_an_image()
    {
        using var game = new SteppedGame(new SdlWindow("Photographs", new Vector2Int(64, 36)));
        var camera = game.Build(static () =>
        {
            // The box covers only the middle of the view, so pixel (16, 9) must be opaque while
            // the corner keeps the transparent clear colour.
            Stage.Box(new Vector3(0f, 0f, 5f), Vector3.One, Color.White);
            var camera = Stage.Camera(new Vector3(0f, 0f, -9f), 2f);
            (camera.Target, camera.ClearColor) = (new RenderTexture(32, 18), Color.Clear);
            camera.Object.Add<CaptureScreenShotWithAlpha>();
            camera.Object.Add<PixelPerfectScreenshot>().sizeMultiplier = 0.1f;
            return camera;
        });
        var usual = camera.Target;
        Tap(game, Key.A);
        Tap(game, Key.Q);
        // The tools must leave the camera with its own target, or later frames would be drawn into
        // a picture of theirs.
        Assert.Same(usual, camera.Target);

        var small = Read("SavedScreen.png");
        Assert.Equal((32, 18), (small.Width, small.Height));
        Assert.Equal((0f, 1f), (small.GetPixel(0, 0).a, small.GetPixel(16, 9).a));
        // The image is 60 pixels high: the camera's size of 2 units × 300 pixels per unit × the multiplier of 0.1.
        var sharp = Read("PixelPerfectScreen.png");
        // 60 rows at the 16:9 shape of the 32 × 18 target give 106.67 columns, rounded to 107.
        Assert.Equal((107, 60), (sharp.Width, sharp.Height));
        Assert.Empty(game.Log);

        Texture2D Read(string name) =>
            Texture2D.Decode(File.ReadAllBytes(Path.Combine(game.Host.DataFolder, name)), mips: false, readable: true)!;
    }

    [Fact]
    public void Particle_effect_can_be_exported_as_a_transparent_sprite_strip()
    {
        using var game = new SteppedGame(new SdlWindow("Strip", new Vector2Int(160, 90)));
        var creator = game.Build(static () =>
        {
            Stage.Camera(new Vector3(0f, 0f, -9f), 2f).Object.Tag = "MainCamera";
            var burst = new SceneObject("Burst").Add<ParticleSystem>();
            (burst.Duration, burst.EmissionRate, burst.StartSpeed, burst.StartSize, burst.Shape) = (0.5f, 60f, 0f, 1f, ParticleShape.Point);
            burst.StartColor = new Color(0f, 1f, 0f, 0.5f);
            var creator = burst.Object.Add<ParticleSpriteCreator>();
            (creator.particles, creator.frameRate, creator.bounds) = (burst, 8, new Bounds(Vector3.Zero, new Vector3(2f, 2f, 0.1f)));
            return creator;
        });
        creator.MakeTexture();
        game.StepFrames(8);
        Assert.Empty(game.Log);
        var path = Path.Combine(game.Host.DataFolder, creator.outputPath);
        var strip = Texture2D.Decode(File.ReadAllBytes(path), mips: false, readable: true)!;
        // A duration of 0.5 s at 8 pictures per second gives 4 frames, each square because the
        // bounds are 2 × 2 units.
        Assert.Equal(4 * strip.Height, strip.Width);
        // Seven eighths of the width is the centre of the last of the four frames, where the
        // motionless particles sit. The green must stay bright there in spite of its alpha of 0.5.
        var (middle, corner) = (strip.GetPixel(strip.Width * 7 / 8, strip.Height / 2), strip.GetPixel(strip.Width - 1, 0));
        Assert.True(middle is { a: > 0.4f, g: > 0.8f, r: < 0.1f } && corner.a < 0.05f, $"{middle} {corner}");
    }

    [Fact]
    public void Developer_tools_can_change_the_game_speed_and_camera_zoom()
    {
        using var game = new SteppedGame();
        var (player, zoom, time) = game.Build(static () =>
        {
            var player = new SceneObject("Player") { Tag = "Player" }.Transform;
            new SceneObject("Globals").Add<GlobalVars>();
            new SceneObject("Net").Add<Respawn>();
            var zoom = Stage.Camera(Vector3.Zero, 3f).Object.Add<CamZoom>();
            return (player, zoom.Get<Camera>()!, new SceneObject("Clock").Add<TimeScaler>());
        });
        game.StepFrames(2);
        player.Position = new Vector3(4f, 0f, 0f);
        Tap(game, Key.LeftShift);
        // The drop to -21 must bring the player back to x = 4, where Shift was tapped, and not to
        // the start.
        player.Position = new Vector3(9f, -21f, 0f);
        game.StepFrames(1);
        Assert.Equal(new Vector3(4f, 0f, 0f), player.Position);

        game.Host.FakeInput.TurnWheel(5f);
        game.Step(2.0);
        Assert.Equal(1.5f, zoom.OrthographicSize, 0.01f);

        (time.updateInPlay, time.sliderValue) = (true, 0.5f);
        game.StepFrames(2);
        Assert.Equal(0.5f, Time.Scale);
    }

    /// <summary>
    /// Holds the key for one frame and leaves it up for one, so that a following tap counts as a
    /// new press.
    /// </summary>
    private static void Tap(SteppedGame game, Key key)
    {
        game.Host.FakeInput.Press(key);
        game.StepFrames(1);
        game.Host.FakeInput.Release(key);
        game.StepFrames(1);
    }
}
