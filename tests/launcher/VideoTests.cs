using System.Linq;
using Engine;
using Xunit;
using ControlType = Quenby.Launcher.VideoControl.ControlType;

namespace Quenby.Launcher.Tests;

/// <summary>Tests the videos of news entries: opened by a button press, and closed at their end, by Back or by the close button.</summary>
public sealed class VideoTests
{
    [Fact]
    public void Video_receives_all_input_while_it_plays()
    {
        using var board = new Board().Open();
        var player = Play(board, "two");
        Assert.False(Navigation.IsActive);
        Assert.Equal(0.5f, player.Volume);

        // Select presses the first button, which pauses the video. The music of the news screen fades out meanwhile.
        board.Bridge.Press(InputNavigation.Select);
        Assert.False(player.IsPlaying);
        board.Wait(0.7);
        Assert.False(board.View.AudioManager!._music!.IsPlaying);
        board.Bridge.Press(InputNavigation.Select);
        Assert.True(player.IsPlaying);
        board.Until(static () => Navigation.IsActive);
        Assert.False(player.IsPlaying);
        Assert.Equal(0, board.Bridge.Returns);
        board.Wait(1.0);
        Assert.True(board.View.AudioManager._music.IsPlaying);
    }

    [Fact]
    public void Back_button_closes_a_video_that_is_still_loading()
    {
        using var board = new Board().Open();
        var viewer = board.View._videoViewer!;
        var news = board.Model.News[board.Model.HomeGame!];
        board.Until(() => news.Count == 2);
        var abandoned = viewer.PlayVideo(news[1]);
        board.Bridge.Press(InputNavigation.Back);
        board.Bridge.Press(InputNavigation.Back);

        // The next video starts while the first one is still loading.
        var next = new News("next", new RawData { uri = "three", link = "film.avi" }, board.Model.HomeGame!, 0);
        var shown = viewer.PlayVideo(next);
        board.Until(() => abandoned.IsCompleted && shown.IsCompleted);
        Assert.Equal($"{board.Server.Address}/three/film.avi", Playing(board).Single().Source);
        // The second Back mustn't have closed the news screen, which would take a moment.
        board.Wait(0.5);
        Assert.Equal(0, board.Bridge.Returns);
        viewer.Exit();
        board.Until(static () => Navigation.IsActive);
        Assert.Empty(Playing(board));
        Assert.False(viewer.Object.ActiveSelf);
    }

    [Fact]
    public void Video_that_cannot_be_played_closes_automatically()
    {
        using var board = new Board();
        board.Server.Files["two/film.avi"] = [1, 2, 3];
        board.Open();
        board.Until(() => board.Entry("two").Object.ActiveSelf);
        Navigation.TrySelect(board.Entry("two").Object);
        board.Bridge.Press(InputNavigation.Select);
        Assert.False(Navigation.IsActive);
        board.Until(static () => Navigation.IsActive);
    }

    [Fact]
    public void Video_pauses_when_the_window_loses_focus()
    {
        using var board = new Board().Open();
        var player = Play(board, "two");
        board.Game.Host.FakeInput.LoseFocus();
        board.Wait(0.1);
        Assert.Equal((false, true), (player.IsPlaying, board.View.AudioManager!._music!.Mute));
        board.Game.Host.FakeInput.GainFocus();
        board.Wait(0.1);
        Assert.Equal((false, false), (player.IsPlaying, board.View.AudioManager._music.Mute));
        board.Bridge.Press(InputNavigation.Select);
        Assert.True(player.IsPlaying);
    }

    /// <summary>A tap that only shows the hidden buttons must not press one of them.</summary>
    [Fact]
    public void Hidden_video_controls_appear_after_a_tap()
    {
        using var board = new Board().Open();
        var viewer = board.View._videoViewer!;
        viewer._controlsBarHoldTime = 0.1f;
        var player = Play(board, "two");
        board.Bridge.Press(InputNavigation.Select);
        board.Wait(0.5);
        var bar = viewer._controlsInterpolator!.Get<CanvasGroup>()!;
        Assert.Equal((0f, false), (bar.Alpha, player.IsPlaying));
        viewer._controlsBarHoldTime = 4f;
        Tap(board, Button(board, ControlType.Play));
        Assert.Equal((1f, false), (bar.Alpha, player.IsPlaying));
        Tap(board, Button(board, ControlType.Play));
        Assert.True(player.IsPlaying);

        // Closing the video hides the buttons, too.
        Tap(board, Button(board, ControlType.Minimize));
        Assert.Equal((0f, false), (bar.Alpha, player.IsPlaying));
    }

    [Fact]
    public void Labels_of_video_buttons_change_with_their_function()
    {
        using var board = new Board();
        board.Server.Files["texts.csv"] = "k,t\nc,en\nmute,Silence\nunmute,Sound\npause,Pause\nplay,Play\n"u8.ToArray();
        board.Open();
        Play(board, "two");
        var buttons = board.View._videoViewer!;
        var sound = Button(board, ControlType.Unmute);
        Assert.Equal("Silence", sound._hoverBox!._text!.Text);
        board.Bridge.Press(InputNavigation.Right);
        Assert.Equal(1, buttons.ActiveControl);
        board.Bridge.Press(InputNavigation.Select);
        Assert.Equal((ControlType.Mute, "Sound"), (sound.ActiveControlType, sound._hoverBox._text.Text));
        Assert.True(Playing(board).Single().IsTrackMuted(0));

        // This video has no web page, so the selection skips the button that would open one.
        board.Bridge.Press(InputNavigation.Right);
        board.Bridge.Press(InputNavigation.Select);
        board.Until(static () => Navigation.IsActive);
    }

    /// <summary>Selects a news entry, opens it and waits until its video plays.</summary>
    private static VideoPlayer Play(Board board, string name)
    {
        board.Until(() => board.Entry(name).Object.ActiveSelf);
        Navigation.TrySelect(board.Entry(name).Object);
        board.Bridge.Press(InputNavigation.Select);
        board.Until(() => Playing(board).Length == 1);
        return Playing(board)[0];
    }

    /// <summary>Returns the audible video players. The video preview of a news entry has no sound.</summary>
    private static VideoPlayer[] Playing(Board board) =>
        [.. board.Controller.Object.Components.OfType<VideoPlayer>().Where(static player => player.IsPlaying && player.IsTrackEnabled(0))];

    private static void Tap(Board board, VideoControl button)
    {
        var area = (RectTransform)button.Transform;
        var middle = (Vector2)area.TransformPoint(area.Rect.Center);
        board.Game.Host.FakeInput.Touch(1, middle);
        board.Wait(0.05);
        board.Game.Host.FakeInput.EndTouch(1, middle);
        board.Wait(0.2);
    }

    private static VideoControl Button(Board board, ControlType type)
    {
        var buttons = new System.Collections.Generic.List<VideoControl>();
        board.View.GetAllInChildren(buttons, includeInactive: true);
        return buttons.First(button => button.ActiveControlType == type);
    }
}
