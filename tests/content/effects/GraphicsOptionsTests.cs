using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Each graphics option must take effect when saved, and again after a restart.</summary>
public sealed class GraphicsOptionsTests
{
    private static VimbrelConfiguration Options => SaveManager.Configuration;
    private static PostLayer Layer => CameraManager.Camera!.Get<PostLayer>()!;

    private static VimbrelPostGlow Glow => CameraManager.MainGlobalPostProcessVolume!.Profile!.TryGet<VimbrelPostGlow>(out var glow)
        ? glow : throw new System.InvalidOperationException("The level has no glow effect.");

    [Fact]
    public void Graphics_options_still_take_effect_after_a_restart()
    {
        using var game = new SteppedGame();
        Open(game);
        Assert.Equal((AntiAliasing.Smaa, true, 1f), (Layer.AntiAliasing, Glow.active, Display.Brightness));

        // These two options take effect before they are saved.
        Options.AntiAliasing.Value = false;
        Options.Brightness.Value = 1.25f;
        Assert.Equal((AntiAliasing.None, 1.25f), (Layer.AntiAliasing, Display.Brightness));

        Options.TextureQuality.Value = VimbrelConfiguration.TextureQualityType.Quarter;
        Options.Bloom.Value = false;
        Options.MaxQueuedFrames.Value = 1;
        Options.TargetFrameRate.Value = 120f;
        Options.Vsync.Value = true;
        Options.Resolution.Value = "1600,900,60";
        Options.FullScreen.Value = false;
        Options.HighQualityDarkness.Value = false;
        Assert.Equal((0, true, 2), (Display.TextureMipLimit, Glow.active, Display.MaxQueuedFrames));
        Keep();
        Check();

        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        Open(game);
        Check();
        Assert.Equal((AntiAliasing.None, 1.25f), (Layer.AntiAliasing, Display.Brightness));

        // It must be possible to enable bloom again.
        Options.Bloom.Value = true;
        Options.Bloom.Save();
        Assert.True(Glow.active && GlowIsSeen());

        void Check()
        {
            game.StepFrames(2);
            Assert.Equal((2, false, 1, 120, 1), (Display.TextureMipLimit, Glow.active, Display.MaxQueuedFrames, Display.TargetFrameRate,
                Display.VerticalSync));
            Assert.Equal((1600, 900, false), (Display.Width, Display.Height, Display.IsFullScreen));
            Assert.False(GlowIsSeen() || Options.HighQualityDarkness);
        }
    }

    [Theory]
    [InlineData(true, 1920, 1080)]
    [InlineData(false, 1600, 900)]
    public void Window_opens_with_the_saved_resolution_and_full_screen_setting(bool isFullScreen, int width, int height)
    {
        var screen = new OtherScreen(1920, 1080);
        using var game = new SteppedGame(screen);
        Options.Resolution.Value = "1600,900,60";
        Options.FullScreen.Value = isFullScreen;
        Game.ShowFoyer();
        Assert.Equal((new Vector2Int(width, height), isFullScreen), screen.Opened);
    }

    [Theory]
    [InlineData(0f, 2, false)]
    [InlineData(1f, 2, true)]
    [InlineData(2f, 1, true)]
    public void Graphics_quality_level_changes_resolution_and_antialiasing(float quality, int share, bool isSmooth)
    {
        using var game = new SteppedGame();
        Open(game);
        var native = MobileManager.NativeResolution;
        Layer.Get<GraphicsConfigurationController>()!.SetGraphicsQuality(quality);
        game.StepFrames(1);
        Assert.Equal((native.Width / share, native.Height / share, true), (Display.Width, Display.Height, Display.IsFullScreen));
        Assert.Equal(isSmooth ? AntiAliasing.Smaa : AntiAliasing.None, Layer.AntiAliasing);
    }

    [Fact]
    public void Power_saving_mode_halves_the_frame_rate()
    {
        using var game = new SteppedGame();
        Open(game);
        var controller = Layer.Get<GraphicsConfigurationController>()!;
        controller.SetPowerSavingMode(true);
        Assert.Equal(GraphicsConfigurationController.POWER_SAVING_MODE_FPS_CAP, Display.TargetFrameRate);
        controller.SetPowerSavingMode(false);
        Assert.Equal((int)Display.Mode.RefreshRate, Display.TargetFrameRate);
    }

    [Fact]
    public void Resolution_is_reduced_automatically_on_a_slow_computer()
    {
        using var game = new SteppedGame();
        game.Host.Work = 0.04;
        Open(game);
        var options = AllOptions();
        game.Step(3.3);
        TimeManager.Instance.PauseGame();
        game.Step(5.0);
        TimeManager.Instance.UnPauseGame();
        game.Step(3.3);
        Assert.Equal(1f, Display.PictureShare);
        game.Step(1.5);
        var found = Display.PictureShare;
        Assert.InRange(found, 0.5f, 0.85f);
        Assert.Equal(options, AllOptions());

        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        Open(game);
        Assert.Equal(found, Display.PictureShare);

        Options.Resolution.Value = "1600,900,60";
        Options.Resolution.Save();
        Open(game);
        game.Step(8.0);
        Assert.Equal((1f, true), (Display.PictureShare, Display.SmoothsQuickly));
    }

    private static string AllOptions() => string.Join('\n', typeof(VimbrelConfiguration).GetProperties()
        .Select(static property => property.GetValue(Options)).OfType<IValueStore>().Select(static option => option.GetValueAsString()));

    private static void Open(SteppedGame game)
    {
        WholeGame.LaunchWithoutLevel(game);
        game.Build(static () =>
        {
            var room = new Scenery(Palette.Meadow);
            room.Eye(Vector3.Zero, 5f);
            room.Finish();
            Vimbrel.Tests.Kit.Numbering.Number();
            return room;
        });
        game.StepFrames(2);
    }

    private static void Keep()
    {
        foreach (var name in (string[])["TextureQuality", "Bloom", "MaxQueuedFrames", "TargetFrameRate", "Vsync", "Resolution",
            "FullScreen", "HighQualityDarkness", "AntiAliasing", "Brightness"]) Options.GetConfig(name)!.Save();
    }

    private static bool GlowIsSeen() => CameraManager.Transform!.FindChildWithName("GlowCamera")!.Object.ActiveInHierarchy;
}
