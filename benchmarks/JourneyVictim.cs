using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Identifiable;
using QuenbyCore.Persistence;
using QuenbyCore.Reflection;
using QuenbyCore.State;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Plays the built game automatically until its process is killed: increases a counter, saves, and sometimes changes the level. After the
/// next start, all progress that the game had reported as saved must be present, and only little play time may be lost.
/// </summary>
internal static class JourneyVictim
{
    public const string Command = "--play-on";

    private const int MomentsOfLife = 50;

    /// <summary>Maximum real time in seconds between two moments at which the save is tested.</summary>
    private const double LongestPause = 0.4;

    /// <summary>
    /// Time limit for the start of the game until the menu appears, in milliseconds of real time. Long enough for a busy machine.
    /// </summary>
    private const int LongestStart = 600_000;

    /// <summary>
    /// Maximum duration in seconds that counts for one frame. During a longer one, the whole machine may have been suspended.
    /// </summary>
    private const double LongestFrame = 0.25;

    private const string GoesOn = "goes on", Plays = "plays", Leaves = "leaves", Saved = "saved", Written = "written";

    private static readonly Random Random = new();
    private static readonly SceneEntryPoint[] Goals = [SceneEntryPoint.W00_L00_E01, SceneEntryPoint.W01_L01_E01];

    private static int saved;
    private static int writing;
    private static double next;
    private static double lastFrame;
    private static double played;
    private static bool hasSpoken;
    private static bool isPlaying;

    /// <summary>The counter, stored in two variables of the story.</summary>
    private static int Count
    {
        get => VariableManager.Get(Variable.KettleGuy01) + VariableManager.Get(Variable.KettleGuy02) * 256;
        set
        {
            VariableManager.Set(Variable.KettleGuy01, (byte)value);
            VariableManager.Set(Variable.KettleGuy02, (byte)(value >> 8));
        }
    }

    /// <summary>Runs in the process that will be killed.</summary>
    public static void Play(string folder)
    {
        var host = new WindowedHost("Vimbrel", new Vector2Int(160, 90), folder);
        Layers.Use(GameLayers.Table);
        GameLoop.Begin(host);
        var menu = nameof(SceneIdentifier.MainMenu);
        // The process is restarted often, so the splash screen is skipped.
        AssetManager.Data.applicationStartTarget = new SceneMapping(menu, AssetManager.GetAssetBundle(menu)!) { Name = menu };
        Content.Game.Launch();
        Updater.UpdateEvent += Act;
        SaveManager.OnMemoryWrite += static state =>
        {
            if (state == WriteState.IsWriting) Say(Saved, saved = Count);
        };
        SaveManager.OnDiskWrite += static state =>
        {
            if (state == WriteState.IsWriting) writing = saved;
            else if (state == WriteState.WriteComplete) Say(Written, writing);
        };
        host.Run();
    }

    /// <summary>
    /// Simulates that the game ends abruptly at the given number of random moments. Returns how often progress was lost that had been
    /// reported as written, and the maximum loss of play time in seconds. To save time, several moments are tested with copies of the save
    /// file before the process is killed, and several processes run in parallel.
    /// </summary>
    public static (int Losses, double Longest) Kill(int moments)
    {
        var players = new Player[Math.Clamp(moments / MomentsOfLife, 1, Environment.ProcessorCount)];
        for (var i = 0; i < players.Length; i++) players[i] = new Player(Directory.CreateTempSubdirectory("vimbrel-journey-").FullName);
        var (left, losses, longest) = (moments, 0, 0.0);
        try
        {
            while (left > 0)
            {
                Parallel.ForEach(players, new ParallelOptions { MaxDegreeOfParallelism = players.Length }, static player => player.Live());
                foreach (var end in players.SelectMany(static player => player.Ends))
                {
                    left--;
                    longest = Math.Max(longest, end.Cost);
                    if (end.Fault is not { } fault) continue;
                    losses++;
                    Console.WriteLine($"  {fault}");
                }

                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"  {Math.Max(left, 0)} moments are left. The most that one cost is {longest:0.00} s."));
            }
        }
        finally
        {
            foreach (var player in players) Directory.Delete(player.Folder, recursive: true);
        }

        return (losses, longest);
    }

    /// <summary>
    /// Returns the counter that the game restores from this save, or null if the save can't be loaded. Uses a game without a window.
    /// </summary>
    private static int? ReadCount(byte[] save)
    {
        using var game = new SteppedGame();
        // Managers without any settings are sufficient here.
        Resources.Provide("Managers/ManagerManager", new ManagerManager());
        File.WriteAllBytes(Path.Combine(game.Host.DataFolder, "preferences"), save);
        var reading = SaveManager.Instance.ReadFromDisk(SaveData.AUTOSAVE_IDENTIFIER);
        game.StepUntil(() => reading.IsCompleted);
        if (!reading.Result) return null;
        var chunk = SaveManager.Instance.GetValue<Dictionary<int, SaveChunk>>("idToChunk")![(int)SaveChunkId.Global];
        chunk.MemoryStream.Position = chunk[(short)Identifier.GlobalVariableManager].index;
        var reader = new BinaryStateReader(chunk.MemoryStream);
        var numbers = new byte[byte.MaxValue + 1];
        for (int left = reader.ReadByte(); left > 0; left--) numbers[reader.ReadByte()] = reader.ReadByte();
        return numbers[(int)Variable.KettleGuy01] + numbers[(int)Variable.KettleGuy02] * 256;
    }

    private static Process Begin(string folder)
    {
        var start = PreferencesVictim.Again(Command, folder);
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        // Makes the graphics driver skip all drawing. The images aren't needed and would take long without a graphics card.
        start.Environment["GALLIUM_NOOP"] = "true";
        return Process.Start(start)!;
    }

    private static void Act()
    {
        played += Math.Min(Time.SinceStartPrecise - lastFrame, LongestFrame);
        lastFrame = Time.SinceStartPrecise;
        var isPlaying = !SceneManager.IsUnderWay && !ScreenFadeManager.IsFading && SaveManager.Instance.CanSaveLevel;
        if (isPlaying != JourneyVictim.isPlaying) Say(isPlaying ? Plays : Leaves, Count);
        JourneyVictim.isPlaying = isPlaying;
        if (isPlaying && Time.SinceStartPrecise > next) PlayOn();
        else if (SceneManager.IsMenu && !SceneManager.IsUnderWay && !ScreenFadeManager.IsFading) LeaveMenu();
    }

    private static void LeaveMenu()
    {
        // If there is a save, waits until the menu has read from it in which level the game continues.
        if (NewGameMenuComponent.HasSaveGame && SceneManager.QueuedEntryPoint is null) return;
        if (!hasSpoken) Say(GoesOn, Count);
        hasSpoken = true;
        SceneManager.LoadScene(SceneManager.QueuedEntryPoint ?? Goals[0], SceneManager.LoadMode.DirectTransition, doSave: false);
    }

    private static void PlayOn()
    {
        next = Time.SinceStartPrecise + Random.NextDouble() * 0.1;
        Count++;
        if (Random.Next(100) == 0)
            SceneManager.LoadScene(Goals[Random.Next(Goals.Length)], SceneManager.LoadMode.DirectTransition, doSave: true);
        else SaveManager.Instance.Save(force: true);
    }

    private static void Say(string what, int count)
    {
        Console.Out.WriteLine(new Line(what, count, played).Text);
        Console.Out.Flush();
    }

    /// <summary>A game process with its own save, which is killed and restarted again and again.</summary>
    private sealed class Player(string folder)
    {
        private readonly List<Line> said = [];
        private readonly List<(byte[] Save, Line[] Before, Line[] After)> moments = [];
        private int written;

        public string Folder => folder;

        /// <summary>
        /// For each moment tested since the last start: the lost play time, and an error message if written progress was missing. Must not
        /// be used while the processes are running.
        /// </summary>
        public IEnumerable<(double Cost, string? Fault)> Ends => moments.Select(static moment =>
        {
            var found = ReadCount(moment.Save);
            // The counter value that the save must at least contain: the last value reported as written or, before the first such report,
            // the value at the start.
            var safe = Array.FindLast(moment.Before, static line => line.What is Written or GoesOn).Count;
            var lost = Array.Find(moment.After, line => line.What == Saved && line.Count > (found ?? 0));
            return (lost.What is null ? 0.0 : moment.After[^1].Time - lost.Time,
                (found ?? 0) >= safe ? null : $"Found {(found is null ? "no save" : $"save {found}")}, but save {safe} had been written.");
        });

        public void Live()
        {
            moments.Clear();
            said.Clear();
            using var victim = Begin(folder);
            using var patience = new System.Threading.Timer(_ => victim.Kill(), null, LongestStart, Timeout.Infinite);
            var listening = new Thread(() => Listen(victim.StandardOutput));
            listening.Start();
            while (moments.Count < MomentsOfLife - 1 && listening.IsAlive)
            {
                Thread.Sleep(TimeSpan.FromSeconds(System.Random.Shared.NextDouble() * LongestPause));
                Look();
            }

            victim.Kill();
            listening.Join();
            victim.WaitForExit();
            Look();
            var start = said.Find(static line => line.What == GoesOn);
            if (start.What is null) throw new TimeoutException("The main menu didn't open in time.");
            if (start.Count < written) throw new InvalidDataException(
                $"The game continued from save {start.Count}, but save {written} had been written.");
            written = said.FindLast(static line => line.What is Written or GoesOn).Count;
        }

        private void Listen(StreamReader voice)
        {
            while (voice.ReadLine() is { } text)
                if (Line.Read(text) is { } line)
                    lock (said) said.Add(line);
            // Removes the last line, which may be incomplete because the process was killed.
            if (said.Count > 0) said.RemoveAt(said.Count - 1);
        }

        private void Look()
        {
            var before = Said;
            // Moments during a scene transition aren't tested.
            if (Array.FindLast(before, static line => line.What is Plays or Leaves).What != Plays) return;
            var path = Path.Combine(folder, "preferences");
            moments.Add((File.Exists(path) ? File.ReadAllBytes(path) : [], before, Said));
        }

        private Line[] Said
        {
            get
            {
                lock (said) return [.. said];
            }
        }
    }

    /// <summary>A message from the game process, with the play time in seconds.</summary>
    private readonly record struct Line(string What, int Count, double Time)
    {
        public string Text => string.Create(CultureInfo.InvariantCulture, $"{What}|{Count}|{Time}");

        /// <summary>Parses a message. Returns null for any other output.</summary>
        public static Line? Read(string text) => text.Split('|') is [var what, var count, var time]
            ? new Line(what, int.Parse(count, CultureInfo.InvariantCulture), double.Parse(time, CultureInfo.InvariantCulture)) : null;
    }
}
