using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class VideoPlayerTests : IDisposable
{
    private const int Pictures = 30;
    private readonly SteppedGame game = new();
    private readonly List<string> diary = [];

    public VideoPlayerTests() => PackagedData.Initialize(Folder(game));

    public void Dispose() => game.Dispose();

    [Fact]
    public void Video_shows_all_its_frames_in_the_right_order()
    {
        var player = Create("film.avi", Film());
        player.Play();
        Assert.True(player.IsPlaying);
        Assert.Empty(diary);
        game.Step(1.5);
        Assert.Equal([.. Enumerable.Range(0, Pictures).Select(static number => $"picture {number}"), "end"], diary);
        Assert.False(player.IsPlaying);
        Assert.Equal(Pictures - 1, Shown(player));

        // A second playback starts at the beginning.
        diary.Clear();
        player.Play();
        game.StepFrames(3);
        Assert.Equal("picture 0", diary[0]);
    }

    [Fact]
    public void Video_paused_at_its_first_frame_keeps_showing_it()
    {
        var player = Create("film.avi", Film());
        player.FrameReady += static shown =>
        {
            shown.SendsFrameReady = false;
            shown.Pause();
        };
        player.Play();
        game.Step(1.0);
        Assert.Equal(["picture 0"], diary);
        Assert.Equal((0, 0.0), (Shown(player), player.PlaybackTime));
        player.Play();
        game.Step(0.5);
        Assert.InRange(Shown(player), 14, 15);
        Assert.Equal(0.5, player.PlaybackTime, 0.02);
    }

    [Fact]
    public void Video_continues_while_the_game_is_paused()
    {
        var player = Create("film.avi", Film());
        Time.Scale = 0f;
        Sound.IsPaused = true;
        player.Play();
        game.StepFrames(10, 0.1);
        Assert.Equal(Enumerable.Range(0, 10).Select(static number => $"picture {number}"), diary);
    }

    [Fact]
    public void Looping_video_raises_an_end_event_after_each_repetition()
    {
        var player = Create("film.avi", Film());
        player.Loop = true;
        player.PlaybackTime = 0.9;
        player.Play();
        game.StepFrames(1);
        Assert.Equal(["picture 27"], diary);
        game.Step(2.3);
        Assert.Equal(3, diary.Count(static line => line == "end"));
        Assert.True(player.IsPlaying);
        player.Stop();
        Assert.Equal((false, 0.0), (player.IsPlaying, player.PlaybackTime));
    }

    [Theory]
    [InlineData(100.0, "end")]
    [InlineData(-5.0, "picture 0")]
    [InlineData(double.NaN, "picture 0")]
    public void Setting_a_video_to_an_invalid_playback_time_causes_no_error(double time, string expected)
    {
        var player = Create("film.avi", Film(Tone.Sine(Sound.Rate)));
        player.PlaybackTime = time;
        player.Play();
        game.StepFrames(3);
        Assert.Equal(expected, diary[0]);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Reactivated_video_player_does_not_start_playing_automatically()
    {
        var player = Create("film.avi", Film());
        player.Play();
        game.Step(0.2);
        var copy = player.Copy();
        player.Object.SetActive(false);
        player.Object.SetActive(true);
        var pictures = diary.Count;
        game.Step(0.2);
        Assert.False(player.IsPlaying || copy.IsPlaying);
        Assert.Equal(pictures, diary.Count);

        // Each player has its own video decoder.
        player.Play();
        copy.Play();
        game.StepFrames(2);
        Assert.Equal($"picture {pictures}", diary[pictures]);
        Assert.Equal(0, Shown(copy));
    }

    [Fact]
    public void Invalid_video_file_raises_a_single_error()
    {
        var film = Film();
        var garbled = film.ToArray();
        garbled.AsSpan(IndexOf(garbled, 20) + 8, 200).Clear();
        foreach (var (name, file) in new[]
        {
            ("cut.avi", film[..^9000]), ("garbled.avi", garbled), ("empty.avi", []), ("../outside.avi", film), ("missing.avi", null)
        })
        {
            diary.Clear();
            var player = Create(name, file);
            player.SendsFrameReady = false;
            player.Play();
            game.Step(1.5);
            Assert.StartsWith("error", Assert.Single(diary), StringComparison.Ordinal);
            Assert.False(player.IsPlaying);
            Assert.Single(game.Log, entry => ReferenceEquals(entry.Context, player));
        }
    }

    [Fact]
    public void Video_can_be_played_from_a_web_address()
    {
        game.Host.HasWorkers = true;
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var film = Film();
        var serving = new Thread(() =>
        {
            foreach (var status in new[] { "200 OK", "404 Not Found" })
            {
                using var client = server.AcceptTcpClient();
                var stream = client.GetStream();
                _ = stream.Read(new byte[4096]);
                stream.Write(System.Text.Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 {status}\r\nConnection: close\r\nContent-Length: {film.Length}\r\n\r\n"));
                stream.Write(film);
            }
        });
        serving.Start();
        var address = $"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/film.avi";
        var player = Create(address, null);
        player.Play();
        game.StepUntil(() => diary.Contains("end"));
        Assert.Equal([.. Enumerable.Range(0, Pictures).Select(static number => $"picture {number}"), "end"], diary);

        diary.Clear();
        var lost = Create(address + "x", null);
        lost.Play();
        game.StepUntil(() => diary.Count > 0);
        Assert.StartsWith("error HTTP 404", Assert.Single(diary), StringComparison.Ordinal);
        serving.Join();
    }

    [Fact]
    public void Video_player_destroyed_while_loading_raises_no_event()
    {
        game.Host.HasWorkers = true;
        foreach (var (name, file) in new[] { ("film.avi", Film()), ("missing.avi", null) })
        {
            var player = Create(name, file);
            player.Play();
            player.Object.Destroy();
        }

        for (var i = 0; i < 20; i++)
        {
            game.StepFrames(1);
            Thread.Sleep(1);
        }

        Assert.Empty(diary);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Video_sound_stays_in_sync_with_the_images()
    {
        var player = Create("film.avi", Film(Tone.Sine(Sound.Rate)));
        Sound.IsPaused = true;
        game.StepFrames(1);
        var heard = game.Host.SteppedSound.Recording = [];
        player.Play();
        game.Step(0.5);

        // The sound starts one frame after the first image. Its beginning is skipped by the latency of the output, so that sound and images
        // stay in sync.
        var ahead = (int)Math.Round(Sound.Latency * Sound.Rate);
        var expected = Tone.Sine(20_000, from: ahead);
        var left = Tone.Left([.. heard]);
        var start = Array.FindIndex(left, static sample => sample != 0f);
        Assert.InRange(start, 0, 1600);
        for (var i = 0; i < 16_000; i++) Assert.Equal(expected[i], left[start + i], 1e-3f);
        Assert.Equal(player.PlaybackTime * Sound.Rate, left.Length - start, 900.0);

        player.SetTrackMuted(0, true);
        game.StepFrames(2);
        Assert.All(game.Host.SteppedSound.Mix(100), static sample => Assert.Equal(0f, sample));
        player.SetTrackMuted(0, false);
        game.StepFrames(3);
        Assert.Contains(game.Host.SteppedSound.Mix(100), static sample => Math.Abs(sample) > 0.2f);
        player.SetTrackEnabled(0, false);
        game.StepFrames(3);
        Assert.All(game.Host.SteppedSound.Mix(100), static sample => Assert.Equal(0f, sample));
    }

    [Fact]
    public void Video_shown_over_the_camera_view_keeps_its_aspect_ratio()
    {
        using var shown = new SteppedGame(new SdlWindow("Film", new Vector2Int(320, 180)));
        PackagedData.Initialize(Folder(shown));
        var player = Create("film.avi", Film());
        player.TargetCamera = Stage.Camera(Vector3.Zero);
        player.TargetCamera.ClearColor = Color.Blue;
        player.Play();
        shown.StepFrames(2);

        // An image of 64 × 48 pixels fills 240 of 320 pixels, with 40 pixels of the camera's own image on both sides.
        var picture = Picture.OfScreen();
        picture.Should(picture[20, 90].b > 200 && picture[300, 90].b > 200, "The camera's own picture is missing at the sides", "film");
        picture.Should(picture[44, 4].r > 200 && picture[275, 175].r > 200 && picture[160, 90].b < 50, "The film is missing", "film");
    }

    [Fact]
    public void Video_in_an_uncommon_format_can_be_played_if_ffmpeg_is_installed()
    {
        // A minimal uncompressed video: a header and grey frames, which the chroma values colour red.
        var film = new MemoryStream();
        film.Write("YUV4MPEG2 W64 H48 F30:1 Ip A1:1 C420jpeg\n"u8);
        for (var i = 0; i < 10; i++)
        {
            film.Write("FRAME\n"u8);
            film.Write([.. Enumerable.Repeat((byte)76, 64 * 48), .. Enumerable.Repeat((byte)85, 32 * 24),
                .. Enumerable.Repeat((byte)255, 32 * 24)]);
        }

        var player = Create("film.y4m", film.ToArray());
        player.Play();
        game.Step(1.0);
        var hasProgram = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator)
            .Any(static folder => File.Exists(Path.Combine(folder, "ffmpeg")));
        if (!hasProgram)
        {
            Assert.Contains("ffmpeg", Assert.Single(diary), StringComparison.Ordinal);
            return;
        }

        Assert.Equal(11, diary.Count);
        Assert.Equal("end", diary[^1]);
        Assert.True(((Texture2D)player.Texture!).GetPixel(5, 5).r > 0.9f);
    }

    private static string Folder(SteppedGame of) => Directory.CreateDirectory(Path.Combine(of.Host.DataFolder, "Films")).FullName;

    private VideoPlayer Create(string source, byte[]? file)
    {
        if (file is not null) File.WriteAllBytes(Path.Combine(PackagedData.Folder, source), file);
        var player = new SceneObject("Player").Add<VideoPlayer>();
        player.Source = source;
        player.SendsFrameReady = true;
        player.FrameReady += shown => diary.Add($"picture {Shown(shown)}");
        player.EndReached += _ => diary.Add("end");
        player.Failed += (_, reason) => diary.Add($"error {reason}");
        return player;
    }

    /// <summary>Creates a video of thirty plain frames. Green is the frame number, and full red shows that the video is visible.</summary>
    private static byte[] Film(float[]? sound = null)
    {
        var writer = new AviWriter(64, 48, 30);
        var texels = new byte[64 * 48 * 4];
        for (var number = 0; number < Pictures; number++)
        {
            for (var i = 0; i < texels.Length; i += 4)
                (texels[i], texels[i + 1], texels[i + 2], texels[i + 3]) = (255, (byte)(number * 8), 0, 255);
            writer.Add(texels);
        }

        if (sound is not null) writer.SetSound([.. sound.SelectMany(static sample => new[] { sample, sample })]);
        return writer.ToArray();
    }

    private static int Shown(VideoPlayer player) => (int)MathF.Round(((Texture2D)player.Texture!).GetPixel(10, 10).g * 255f / 8f);

    private static int IndexOf(byte[] film, int picture)
    {
        var at = 0;
        for (var found = -1; found < picture; found++) at += film.AsSpan(at + 1).IndexOf("00dc"u8) + 1;
        return at;
    }
}
