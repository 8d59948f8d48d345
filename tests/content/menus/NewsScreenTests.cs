using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

using Quenby.Launcher;

public sealed class NewsScreenTests
{
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    [InlineData("touch")]
    public void News_screen_can_be_used_with_any_input_device(string device)
    {
        using var reader = new NewsReader(device);
        reader.Start();
        reader.Until(static () => NewsReader.IsOpen);
        // During the splash video, each frame advances the time by a fixed amount. The news screen must use real time again, because it
        // waits for a number of seconds.
        Assert.Equal(0, Time.CaptureRate);

        // The news of another game must appear when that game is selected.
        reader.Choose(NewsReader.Entry<DownloadableItem>(static item => item.Downloadable?.Name == "clockmaker"));
        reader.Wait(0.5);
        Assert.Equal("new-clock", NewsReader.Entry<SelectableItem>().Name);

        reader.Choose(NewsReader.Entry<StartGameItem>());
        reader.Until(static () => NewsReader.IsMenu);
        Assert.Equal("", reader.Complaints);
        reader.Wait(10.0);
        Assert.Null(SceneObject.FindFirst<LauncherController>());
        Assert.Equal("MainMenu", Scenes.Active.Name);
    }

    [Fact]
    public void News_screen_is_skipped_if_no_server_is_configured()
    {
        using var reader = new NewsReader();
        reader.Start("");
        reader.Until(static () => NewsReader.IsMenu, atMost: 8.0);
        Assert.DoesNotContain(reader.Game.Log, static entry => entry.Message.Contains('[', StringComparison.Ordinal));
        Assert.Empty(reader.Server.Requested);
    }

    [Fact]
    public void News_video_continues_when_the_language_or_resolution_changes()
    {
        using var reader = new NewsReader("pad", window: new OtherScreen(640, 360));
        reader.Start();
        reader.Until(static () => NewsReader.IsOpen);
        reader.Press(Key.S, DeviceControl.DPadDown);
        reader.Press(Key.W, DeviceControl.DPadUp);
        reader.Choose(NewsReader.Entry<SelectableItem>(static card => card.Name == "lamp-film"));
        reader.Wait(1.0);
        Assert.False(Navigation.IsActive);
        SaveManager.Configuration.Language.Value = Language.Arabic;
        Display.SetResolution(480, 360, fullScreen: false);
        reader.Unplug();
        reader.Wait(0.5);
        Assert.False(Navigation.IsActive);
        reader.Game.Host.FakeInput.Press(Key.Escape);
        reader.Until(static () => Navigation.IsActive);
        Assert.Equal("", reader.Complaints);
    }

    /// <summary>Saves images of the news screen on screens of different shapes, to be judged by eye.</summary>
    [LongFact]
    public void News_screen_can_be_rendered_at_several_resolutions()
    {
        foreach (var (width, height, language) in ((int, int, Language)[])[(1280, 720, Language.Danish), (1024, 768, Language.Arabic),
            (1280, 800, Language.English), (1720, 720, Language.English)])
        {
            // Only the saved frames are drawn, because the software driver is slow.
            var window = new ShutteredWindow(new SdlWindow("News", new Vector2Int(width, height))) { IsShut = true };
            using var reader = new NewsReader("keys", window: window);
            reader.Start();
            SaveManager.Configuration.Language.Value = language;
            reader.Until(static () => NewsReader.IsOpen);
            reader.Press(Key.S, DeviceControl.None);
            reader.Wait(0.4);
            TakePicture($"news-{width}x{height}");
            reader.Press(Key.W, DeviceControl.None);
            reader.Choose(NewsReader.Entry<SelectableItem>(static card => card.Name == "lamp-film"));
            reader.Wait(4.0);
            TakePicture($"news-{width}x{height}-film");

            void TakePicture(string name)
            {
                window.IsShut = false;
                reader.Game.StepFrames(1);
                Picture.OfScreen().Save(name);
                window.IsShut = true;
            }
        }
    }
}
