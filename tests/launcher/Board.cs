using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using Engine;
using Vimbrel.Content;
using Vimbrel.Content.Menu;
using Vimbrel.Tests.Kit;

namespace Quenby.Launcher.Tests;

/// <summary>Runs the news screen without the game, with a test bridge and a local content server.</summary>
internal sealed class Board : IDisposable
{
    /// <summary>The minimal documents with which the news screen opens.</summary>
    public static Dictionary<string, string> Least => new()
    {
        ["content.yml"] = "games: [far, near]\nassets: {localizations-path: texts.csv, icons: {}}",
        ["texts.csv"] = "key,text\nculture,en\nstart,Play\n",
        ["near/content.yml"] = "- {uri: near, thumbnail: a.png, logo: a.png, background: a.png, music: a.wav, children: [one, two]}",
        ["far/content.yml"] = "- {uri: far, thumbnail: a.png, children: [three]}",
        ["one/content.yml"] = "- {uri: one, thumbnail: film.avi, link: 'https://example.org/one'}",
        ["two/content.yml"] = "- {uri: two, thumbnail: a.png, link: film.avi}",
        ["three/content.yml"] = "- {uri: three, thumbnail: a.png}",
    };

    /// <summary>The minimal documents with texts for a game and a news entry.</summary>
    public static Dictionary<string, string> WithTexts
    {
        get
        {
            var documents = Least;
            documents["texts.csv"] = "key,text\nculture,en\nstart,Play\nfar,Far\nfar-body,Far away\none,One\none-body,The first\n";
            documents["far/content.yml"] = "- {uri: far, thumbnail: a.png, text: [far, far-body], children: [three]}";
            documents["one/content.yml"] = "- {uri: one, thumbnail: a.png, text: [one, one-body]}";
            return documents;
        }
    }

    public Board(Dictionary<string, string>? documents = null)
    {
        Server = new ContentServer((documents ?? Least).ToDictionary(static pair => pair.Key,
            static pair => Encoding.UTF8.GetBytes(pair.Value)));
        foreach (var folder in (string[])["near", "far", "one", "two", "three"])
        {
            Server.Files[$"{folder}/a.png"] = new Texture2D(16, 9).EncodePng();
            Server.Files[$"{folder}/film.avi"] = Film;
        }

        Server.Files["near/a.wav"] = Hum;
    }

    /// <summary>A grey video of one second with a constant sound.</summary>
    private static byte[] Film
    {
        get
        {
            var film = new AviWriter(32, 18, 30);
            for (var i = 0; i < 30; i++) film.Add(new byte[32 * 18 * 4]);
            film.SetSound(Enumerable.Repeat(0.2f, 96000).ToArray());
            return film.ToArray();
        }
    }

    /// <summary>A WAV file of a tenth of a second.</summary>
    private static byte[] Hum
    {
        get
        {
            const int rate = 8000, length = rate / 10;
            var file = new MemoryStream();
            using var writer = new BinaryWriter(file);
            writer.Write("RIFF"u8);
            writer.Write(36 + length);
            writer.Write("WAVEfmt "u8);
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)1);
            writer.Write(rate);
            writer.Write(rate);
            writer.Write((short)1);
            writer.Write((short)8);
            writer.Write("data"u8);
            writer.Write(length);
            writer.Write(Enumerable.Repeat((byte)200, length).ToArray());
            return file.ToArray();
        }
    }

    public SteppedGame Game { get; } = new();
    public ContentServer Server { get; }
    public TestBridge Bridge { get; private set; } = null!;
    public LauncherController Controller { get; private set; } = null!;
    public LauncherView View => Controller.View!;
    public LauncherModel Model => Controller.Model!;
    public bool IsOpen => Navigation.IsActive && View.Landing!._canvasGroup!.State == InterpolatorState.ForwardReached;

    /// <summary>The log messages, except those about fonts, whose bundles aren't loaded in these tests.</summary>
    public string[] Said => [.. Game.Log.Select(static entry => entry.Message)
        .Where(static line => !line.Contains("font", StringComparison.Ordinal))];

    public Board Hang(Action<TestBridge>? prepare = null)
    {
        Game.Build(() =>
        {
            Bridge = new SceneObject("Bridge").Add<TestBridge>();
            (Bridge.ServerPath, Bridge.IsLauncherEnabled) = (Server.Address, true);
            Bridge.Tags.Add("NEAR");
            prepare?.Invoke(Bridge);
            var screen = NewsBoard.Add();
            Controller = screen.Get<LauncherController>()!;
            screen.SetActive(true);
            return screen;
        });
        Game.StepFrames(1);
        return this;
    }

    /// <summary>Creates the news screen and waits until it is open.</summary>
    public Board Open(Action<TestBridge>? prepare = null)
    {
        Hang(prepare);
        Bridge.Activate();
        Until(() => IsOpen);
        return this;
    }

    public DownloadableItem Entry(string name) => Entries.First(entry => entry.Downloadable?.Name == name);

    public List<DownloadableItem> Entries
    {
        get
        {
            var entries = new List<DownloadableItem>();
            View.GetAllInChildren(entries, includeInactive: true);
            return entries;
        }
    }

    /// <summary>Runs frames until a condition is true. The server responds in real time, but the game runs as fast as possible.</summary>
    public void Until(Func<bool> isTrue, double atMost = 6.0)
    {
        for (var passed = 0.0; !isTrue(); passed += 1.0 / 60.0)
        {
            if (passed > atMost) throw new TimeoutException(string.Join('\n', Said.TakeLast(8)));
            Listen();
        }
    }

    /// <summary>Runs frames until all pending responses have arrived.</summary>
    public void Settle()
    {
        for (var i = 0; i < 20; i++) Listen();
    }

    /// <summary>Runs the game without waiting for the server.</summary>
    public void Wait(double seconds) => Game.Step(seconds);

    /// <summary>Waits for the server's pending responses and runs one frame.</summary>
    public void Listen()
    {
        Thread.Sleep(1);
        while (Server.IsBusy) Thread.Sleep(1);
        Game.StepFrames(1);
    }

    public void Dispose()
    {
        // Pending downloads would write to the log of the next test.
        Controller.OrNull()?.Dispose();
        Game.Dispose();
        Server.Dispose();
    }
}
