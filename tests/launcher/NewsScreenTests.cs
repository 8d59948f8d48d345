using System;
using System.Collections.Generic;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

/// <summary>Tests the news screen from its activation until it returns to the game, whatever the server does.</summary>
public sealed class NewsScreenTests
{
    /// <summary>
    /// The news screen must open with and without worker threads. In the real game, worker threads decode the images; without them, the
    /// images are mostly decoded within a single frame.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pressing_back_twice_returns_to_the_game_only_once(bool hasWorkers)
    {
        using var board = new Board();
        board.Game.Host.HasWorkers = hasWorkers;
        board.Open();
        Assert.Equal("near", board.View.ActiveGame!.Name);
        Assert.Equal("Play", board.View.Landing!._startText!.Text);
        board.Bridge.Press(InputNavigation.Back);
        board.Bridge.Press(InputNavigation.Back);
        board.Wait(1.0);
        Assert.Equal(1, board.Bridge.Returns);
        Assert.False(Navigation.IsActive);

        // A second activation returns to the game immediately.
        board.Bridge.Activate();
        Assert.Equal(2, board.Bridge.Returns);
    }

    /// <summary>Players also press buttons during the splash screen, before the news appears.</summary>
    [Fact]
    public void News_screen_ignores_input_until_it_appears()
    {
        using var board = new Board();
        var connected = new TaskCompletionSource();
        board.Hang(bridge => bridge.Connected = connected.Task);
        board.Wait(0.1);
        connected.SetResult();
        board.Until(() => board.Controller.Bridge is not null);
        board.Bridge.Press(InputNavigation.Back);
        board.Wait(1.0);
        Assert.Equal(0, board.Bridge.Returns);
    }

    [Fact]
    public void Failed_attempt_to_return_to_the_game_is_repeated()
    {
        using var board = new Board().Open(static bridge => bridge.BrokenReturns = 1);
        board.View.Exit();
        board.Wait(1.0);
        Assert.Equal(2, board.Bridge.Returns);
    }

    [Fact]
    public void Disabled_news_screen_ignores_all_input()
    {
        using var board = new Board().Hang(static bridge => bridge.IsLauncherEnabled = false);
        board.Bridge.Activate();
        board.Bridge.Press(InputNavigation.Back);
        board.Wait(8.0);
        Assert.Equal(0, board.Bridge.Returns);
    }

    /// <summary>
    /// After an error, the news screen immediately stops waiting for the server. If the server doesn't respond, it waits for seven seconds.
    /// </summary>
    [Theory]
    [InlineData("nobody there", 1.0, "127.0.0.1")]
    [InlineData("nothing there", 1.0, "404")]
    [InlineData("no YAML", 1.0, "content.yml can't be read")]
    [InlineData("no list of texts", 1.0, "text table has no second row")]
    [InlineData("a short row", 1.0, "\"start\" has 0 translations, expected 1")]
    [InlineData("another game", 1.0, "doesn't list this game")]
    [InlineData("too short", 1.0, "content.yml")]
    [InlineData("too long", 1.0, "content.yml")]
    [InlineData("a gigabyte", 1.0, "content.yml")]
    [InlineData("silent", 7.2, "TIMEOUT REACHED")]
    [InlineData("slow", 7.2, "TIMEOUT REACHED")]
    [InlineData("silent in the middle", 7.2, "near/a.png")]
    public void Faulty_news_server_never_blocks_the_game(string fault, double atMost, string reason)
    {
        using var board = new Board();
        Spoil(board.Server, fault);
        board.Hang(bridge =>
        {
            if (fault == "nobody there") bridge.ServerPath = "http://127.0.0.1:9";
        });
        board.Bridge.Activate();
        // The network needs real time, but the time-out of the news screen follows the game's clock.
        for (var tries = 0; tries < 2000 && board.Bridge.Returns == 0 && Time.Now < atMost; tries++)
        {
            Thread.Sleep(2);
            if (atMost > 2.0 || tries % 40 == 0) board.Game.StepFrames(1);
            else board.Game.StepFrames(1, 0.0001);
        }

        Assert.Equal(1, board.Bridge.Returns);
        Assert.Contains(board.Said, line => line.Contains(reason, StringComparison.Ordinal));
        Assert.True(board.Said.Length is > 0 and <= 12, string.Join('\n', board.Said));
        board.Wait(2.0);
        Assert.Equal(1, board.Bridge.Returns);
        Assert.False(Navigation.IsActive);
    }

    [Fact]
    public void News_screen_opens_even_if_its_images_are_damaged()
    {
        using var board = new Board();
        foreach (var path in board.Server.Files.Keys.Where(static path => path.EndsWith(".png", StringComparison.Ordinal)).ToArray())
            board.Server.Files[path] = [0x89, (byte)'P', (byte)'N', (byte)'G', 1, 2, 3];
        board.Open().Settle();
        Assert.Contains($"(it isn't an image) Failed to retrieve visuals at path {board.Server.Address}/near/a.png", board.Said);
        Assert.True(board.Entry("two").Object.ActiveInHierarchy);
    }

    /// <summary>An image that arrives long after the news screen has been closed must not keep anything in memory.</summary>
    [Fact]
    public void Late_image_does_not_keep_the_closed_news_screen_in_memory()
    {
        using var board = new Board();
        var isLate = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        board.Server.Misbehave = async (path, _, ending) =>
        {
            if (path.EndsWith(".png", StringComparison.Ordinal)) await isLate.Task.WaitAsync(ending);
            return false;
        };
        var old = OpenInVain(board);
        isLate.SetResult();
        board.Settle();
        for (var round = 0; round < 3; round++) OpenAndClose(board);
        Scenes.ReleaseUnusedAssets();
        Assert.False(old.IsAlive);
    }

    /// <summary>Opening the news screen repeatedly must neither leak memory nor leave a sound playing.</summary>
    [Fact]
    public void Opening_the_news_screen_a_hundred_times_leaks_no_memory()
    {
        using var board = new Board();
        var old = new List<WeakReference>();
        long early = 0;
        for (var round = 1; round <= 100; round++)
        {
            old.AddRange(OpenAndClose(board));
            if (round == 20) early = GC.GetTotalMemory(forceFullCollection: true);
        }

        board.Game.Build(static () => new SceneObject());
        Scenes.ReleaseUnusedAssets();
        var late = GC.GetTotalMemory(forceFullCollection: true);
        Assert.True(late < early + (2 << 20), $"{early >> 10} kB after 20 openings, {late >> 10} kB after 100");
        // The last three objects are excluded, because local variables still refer to them.
        Assert.DoesNotContain(old.SkipLast(3), static thing => thing.IsAlive);
        Assert.True(board.Game.Host.SteppedSound.Mix(4800).All(static sample => sample == 0f));
    }

    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference[] OpenAndClose(Board board)
    {
        // The preview of the first news entry is a video. Like the music, it plays as soon as the news screen is open.
        board.Open();
        Assert.True(board.View.AudioManager!._music!.IsPlaying);
        var picture = board.Model.HomeGame!.Background.Value!;
        WeakReference[] things = [new(board.View), new(picture), new(picture.Texture)];
        board.View.Exit();
        board.Wait(0.7);
        Assert.Equal(1, board.Bridge.Returns);
        return things;
    }

    /// <summary>
    /// Opens a news screen, waits until it gives up after a time-out, and creates a new one before the responses for the old one arrive.
    /// Returns a weak reference to the old screen's audio manager.
    /// </summary>
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference OpenInVain(Board board)
    {
        board.Hang().Bridge.Activate();
        board.Until(() => board.Server.Requested.Contains("near/a.png"));
        board.Wait(7.2);
        Assert.Equal(1, board.Bridge.Returns);
        var old = new WeakReference(board.View.AudioManager);
        board.Hang();
        return old;
    }

    private static void Spoil(ContentServer server, string fault)
    {
        switch (fault)
        {
            case "nothing there": server.Files.Clear(); break;
            case "no YAML": server.Files["content.yml"] = "games: [near\n  - }"u8.ToArray(); break;
            case "no list of texts": server.Files["texts.csv"] = "key,text"u8.ToArray(); break;
            case "a short row": server.Files["texts.csv"] = "key,text\nculture,en\nstart"u8.ToArray(); break;
            case "another game": server.Files["content.yml"] = "games: [far]\nassets: {localizations-path: texts.csv}"u8.ToArray(); break;
        }

        server.Misbehave = async (path, stream, ending) =>
        {
            switch (fault)
            {
                case "too short":
                    await stream.WriteAsync(ContentServer.Head("200 OK", 500), ending);
                    await stream.WriteAsync("games: "u8.ToArray(), ending);
                    return true;
                case "too long":
                    await stream.WriteAsync(ContentServer.Head("200 OK", 5), ending);
                    await stream.WriteAsync("games: [near, far]"u8.ToArray(), ending);
                    return true;
                case "a gigabyte":
                    await stream.WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray(), ending);
                    for (var i = 0; i < 1024; i++) await stream.WriteAsync(new byte[1 << 20], ending);
                    return true;
                case "silent" or "silent in the middle" when fault == "silent" || path.EndsWith(".png", StringComparison.Ordinal):
                    await Task.Delay(Timeout.Infinite, ending);
                    return true;
                case "slow":
                    await stream.WriteAsync(ContentServer.Head("200 OK", 5000), ending);
                    while (true)
                    {
                        await stream.WriteAsync("#"u8.ToArray(), ending);
                        await Task.Delay(100, ending);
                    }
            }

            return false;
        };
    }
}
