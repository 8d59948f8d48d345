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
using QuenbyCore.Utility;

namespace Vimbrel.Benchmarks;

/// <summary>
/// The built game with somebody in it who never rests: he counts, is saved, and now and then goes to another level, until the program
/// is killed while he plays. Whatever number was told as written must be there at the next start, and whatever was saved a while ago.
/// </summary>
internal static class JourneyVictim
{
    public const string Command = "--play-on";

    /// <summary>Real seconds from his first step in a level on.</summary>
    private const double LongestLife = 6.0;

    /// <summary>Real milliseconds in which even a busy machine shows the menu.</summary>
    private const int LongestStart = 600_000;

    /// <summary>Of a longer frame the rest doesn't count: the whole machine may have stood still.</summary>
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

    /// <summary>Two of the story's numbers carry the count.</summary>
    private static int Count
    {
        get => VariableManager.Get(Variable.KettleGuy01) + VariableManager.Get(Variable.KettleGuy02) * 256;
        set
        {
            VariableManager.Set(Variable.KettleGuy01, (byte)value);
            VariableManager.Set(Variable.KettleGuy02, (byte)(value >> 8));
        }
    }

    /// <summary>The victim's own part.</summary>
    public static void Play(string folder)
    {
        var host = new WindowedHost("Vimbrel", new Vector2Int(160, 90), folder);
        Layers.Use(GameLayers.Table);
        GameLoop.Begin(host);
        var menu = nameof(SceneIdentifier.MainMenu);
        // Who is killed so often has seen the splash.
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

    /// <summary>Kills the game so many times at random moments of play, and answers after how many starts something was lost that had been
    /// written, and how many seconds of play a kill cost at most. Several are played side by side, each with a save of its own.</summary>
    public static (int Losses, double Longest) Kill(int kills)
    {
        var (left, losses, longest) = (kills, 0, 0.0);
        var gate = new Lock();
        Parallel.For(0, Math.Min(kills, Environment.ProcessorCount), player =>
        {
            var folder = Directory.CreateTempSubdirectory("vimbrel-journey-").FullName;
            try
            {
                var before = new List<Line>();
                while (Volatile.Read(ref left) > 0)
                {
                    var said = Kill(folder);
                    // Who says nothing has not come as far as the menu.
                    var start = said.Find(static line => line.What == GoesOn);
                    var safe = before.FindLast(static line => line.What == Written).Count;
                    var cost = before.Find(line => line.What == Saved && line.Count > start.Count) is { What: not null } lost
                        ? before[^1].Time - lost.Time : 0.0;
                    lock (gate)
                    {
                        longest = Math.Max(longest, cost);
                        if (start.What is null || start.Count < safe)
                        {
                            losses++;
                            Console.WriteLine(start.What is null ? $"  Player {player} never saw the menu."
                                : $"  Player {player} went on with {start.Count}, though {safe} had been written.");
                        }

                        // On the way between two levels it doesn't count.
                        if (said.FindLast(static line => line.What is Plays or Leaves).What == Plays && --left % 20 == 0)
                            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                                $"  {left} kills are left. The most that one cost is {longest:0.00} s."));
                    }

                    // What was there at the start still is, if he has not come to save anything.
                    before = [start with { What = Written }, .. said];
                }
            }
            finally
            {
                Directory.Delete(folder, recursive: true);
            }
        });
        return (losses, longest);
    }

    private static List<Line> Kill(string folder)
    {
        var start = PreferencesVictim.Again(Command, folder);
        start.Environment["SDL_VIDEO_DRIVER"] = "offscreen";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        // Nobody looks at the pictures, and without a graphics card each would take the time of many.
        start.Environment["GALLIUM_NOOP"] = "true";
        using var victim = Process.Start(start)!;
        using var patience = new System.Threading.Timer(_ => victim.Kill(), null, LongestStart, Timeout.Infinite);
        var lines = new List<string?> { victim.StandardOutput.ReadLine() };
        while (lines[^1]?.StartsWith(Plays, StringComparison.Ordinal) == false) lines.Add(victim.StandardOutput.ReadLine());
        patience.Change(Timeout.Infinite, Timeout.Infinite);
        if (lines[^1] is not null) Thread.Sleep(TimeSpan.FromSeconds(System.Random.Shared.NextDouble() * LongestLife));
        victim.Kill();
        // A last line that broke off doesn't count.
        lines.AddRange(victim.StandardOutput.ReadToEnd().Split('\n')[..^1]);
        victim.WaitForExit();
        return [.. lines.OfType<string>().Select(Line.Read).OfType<Line>()];
    }

    private static void Act()
    {
        played += Math.Min(Time.SinceStartPrecise - lastFrame, LongestFrame);
        lastFrame = Time.SinceStartPrecise;
        var isPlaying = !SceneManager.IsUnderWay && !ScreenFadeManager.IsFading && SaveManager.Instance.LevelCounts;
        if (isPlaying != JourneyVictim.isPlaying) Say(isPlaying ? Plays : Leaves, Count);
        JourneyVictim.isPlaying = isPlaying;
        if (isPlaying && Time.SinceStartPrecise > next) PlayOn();
        else if (SceneManager.IsMenu && !SceneManager.IsUnderWay && !ScreenFadeManager.IsFading) LeaveMenu();
    }

    private static void LeaveMenu()
    {
        // The menu has looked for the save.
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

    /// <summary>What the victim says, and after how many seconds.</summary>
    private readonly record struct Line(string What, int Count, double Time)
    {
        public string Text => string.Create(CultureInfo.InvariantCulture, $"{What}|{Count}|{Time}");

        /// <summary>Nothing for what others have printed.</summary>
        public static Line? Read(string text) => text.Split('|') is [var what, var count, var time]
            ? new Line(what, int.Parse(count, CultureInfo.InvariantCulture), double.Parse(time, CultureInfo.InvariantCulture)) : null;
    }
}
