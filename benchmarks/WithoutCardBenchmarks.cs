using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using SDL;
using Vimbrel.Tests.Kit;

namespace Vimbrel.Benchmarks;

/// <summary>
/// Measures every room and its largest fight with software rendering. "--before FOLDER" specifies a built checkout of another revision.
/// Both revisions are then measured alternately, so that disturbances by other processes affect both.
/// </summary>
internal sealed class WithoutCardBenchmarks : IBenchmarks
{
    public const string Command = "--without-card";

    private const string Option = "--before", Room = "--room";
    private const int Rounds = 9, FramesOfARound = 4;

    /// <summary>
    /// Enemies within this distance in metres fight together. <see cref="Spawned"/> is the number of enemies that a spawner creates.
    /// </summary>
    private const float Near = 9f;
    private const int Spawned = 6;

    private static readonly string[] Rooms =
        [.. Enum.GetNames<SceneIdentifier>().Where(static name => SceneManager.IsLevelInGameWorld(name))];

    /// <summary>
    /// Runs in the measured process. Renders on request, and reports how long this took and how much was sent to the graphics card.
    /// </summary>
    public static void Draw(string room)
    {
        SDL3.SDL_setenv_unsafe("SDL_VIDEO_DRIVER", "offscreen", 1);
        SDL3.SDL_setenv_unsafe("LIBGL_ALWAYS_SOFTWARE", "true", 1);
        var window = new CountingWindow(new SdlWindow("Without a card", new Vector2Int(1280, 720))) { IsShut = true };
        using var game = new SteppedGame(window);
        (game.Host.Arguments, game.Host.HasWorkers) = (["vimbrel", room], true);
        // In real time, the game would choose these settings itself. They are set by name, because earlier revisions of the game may not
        // have them.
        foreach (var choice in (string[])["KeepsStillScenery", "SmoothsQuickly"]) typeof(Display).GetProperty(choice)?.SetValue(null, true);
        Content.Game.Launch();
        game.StepUntil(static () => PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.CanWalk);
        Step(5.0);
        Answer("the room");
        if (GoToFoes())
        {
            Step(5.0);
            Answer("its fullest fight");
        }

        Say("");
        Environment.Exit(0);

        void Step(double seconds)
        {
            for (var passed = 0.0; passed < seconds; passed += 1.0 / 60.0)
            {
                PlayerManager.Health?.Heal(1);
                game.StepFrames(1);
            }
        }

        void Answer(string moment)
        {
            window.IsShut = false;
            // Not measured, because content that is drawn for the first time takes longer.
            game.StepFrames(6);
            Say(moment);
            while (Console.ReadLine() is { Length: > 0 })
            {
                window.Finish();
                CountingWindow.Triangles = CountingWindow.Passes = CountingWindow.Bytes = 0;
                var start = Stopwatch.GetTimestamp();
                for (var i = 0; i < FramesOfARound; i++)
                {
                    PlayerManager.Health?.Heal(1);
                    game.StepFrames(1);
                }

                window.Finish();
                var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds / FramesOfARound;
                Say(string.Create(CultureInfo.InvariantCulture, $"{time}|{CountingWindow.Triangles / FramesOfARound}|{
                    CountingWindow.Passes / FramesOfARound}|{CountingWindow.Bytes / FramesOfARound}|{Environment.WorkingSet >> 20}"));
            }

            window.IsShut = true;
        }
    }

    public void Run(Report report)
    {
        var words = Environment.GetCommandLineArgs();
        var before = Array.IndexOf(words, Option) is >= 0 and var at && at + 1 < words.Length ? Prepare(words[at + 1]) : null;
        var only = Array.IndexOf(words, Room) is >= 0 and var place && place + 1 < words.Length ? words[place + 1] : "";
        foreach (var room in Rooms)
            if (room.StartsWith(only, StringComparison.OrdinalIgnoreCase)) Compare(report, room, before);
        if (before is not null) Directory.Delete(before, recursive: true);
    }

    private static void Compare(Report report, string room, string? before)
    {
        using var now = new Stand(PreferencesVictim.Again(Command, room));
        using var then = before is null ? null : new Stand(Before(before, room));
        while (now.Next() is { } moment)
        {
            // If this situation, for example a fight in this room, doesn't occur in the other revision, only the current revision is
            // measured.
            if (then is not null && then.Next() != moment) then.Moment = null;
            var isPaired = then is { Moment: not null };
            var (figures, ratios) = (new List<double[]>(), new List<double>());
            var others = new List<double[]>();
            for (var round = 0; round < Rounds; round++)
            {
                figures.Add(now.Draw());
                if (!isPaired) continue;
                others.Add(then!.Draw());
                ratios.Add(figures[^1][0] / others[^1][0]);
            }

            now.End();
            if (isPaired) then!.End();
            var name = $"{room}, {moment}";
            report.Figure($"{name}, a frame", Middle(figures, 0), "ms", 1000.0 / 30.0);
            if (isPaired)
                report.Figure($"{name}, beside {Middle(others, 0):0.#} ms before", ratios.Order().ElementAt(Rounds / 2), "×", 0.6);
            Tell(1, "triangles sent", 200_000);
            Tell(2, "passes", 40);
            Tell(3, "bytes uploaded", 1_000_000);
            Tell(4, "megabytes of memory", 450);

            void Tell(int figure, string what, double limit) =>
                report.Figure(isPaired ? $"{name}, {what} ({Middle(others, figure):0} before)" : $"{name}, {what}",
                    Middle(figures, figure), "", limit);
        }
    }

    private static double Middle(List<double[]> rounds, int figure) => rounds.Select(round => round[figure]).Order().ElementAt(Rounds / 2);

    /// <summary>
    /// Creates a folder that contains this benchmark program together with the modules and levels of the revision to compare with.
    /// </summary>
    private static string Prepare(string checkout)
    {
        var built = Path.Combine(checkout, "benchmarks", "bin", "Release", "net10.0");
        if (!Directory.Exists(built)) throw new DirectoryNotFoundException(
            $"{checkout} contains no built benchmarks. Build them there with -c Release.");
        var folder = Directory.CreateTempSubdirectory("vimbrel-before-").FullName;
        foreach (var entry in Directory.GetFileSystemEntries(built))
        {
            var copy = Path.Combine(folder, Path.GetFileName(entry));
            if (Directory.Exists(entry)) Directory.CreateSymbolicLink(copy, Path.GetFullPath(entry));
            else File.Copy(entry, copy);
        }

        var own = typeof(WithoutCardBenchmarks).Assembly.Location;
        File.Copy(own, Path.Combine(folder, Path.GetFileName(own)), overwrite: true);
        return folder;
    }

    private static ProcessStartInfo Before(string folder, string room)
    {
        var start = new ProcessStartInfo("dotnet") { RedirectStandardOutput = true };
        start.ArgumentList.Add(Path.Combine(folder, Path.GetFileName(typeof(WithoutCardBenchmarks).Assembly.Location)));
        start.ArgumentList.Add(Command);
        start.ArgumentList.Add(room);
        return start;
    }

    /// <summary>
    /// Moves the hero to where most enemies are, and lets nearby spawners create more. Returns false if there are no enemies.
    /// </summary>
    private static bool GoToFoes()
    {
        var spawners = new List<SpiderSpawnPingable>();
        SceneObject.FindAll(spawners);
        var places = spawners.ConvertAll(static spawner => (spawner.Transform.Position, Count: Spawned));
        Add<Spider>();
        Add<Rat>();
        Add<Ratacle>();
        Add<Creep>();
        if (places.Count == 0) return false;
        var fullest = places.MaxBy(place => places.Where(other => IsNear(other.Position, place.Position)).Sum(static other => other.Count));
        PlayerManager.Position = fullest.Position;
        foreach (var spawner in spawners)
            if (IsNear(spawner.Transform.Position, fullest.Position))
                spawner.AppearPinged(null, new PingParameter { parameterType = PingParameterType.Int, intParameter = Spawned });
        return true;

        void Add<T>() where T : Component
        {
            var foes = new List<T>();
            SceneObject.FindAll(foes);
            places.AddRange(foes.Select(static foe => (foe.Transform.Position, 1)));
        }

        static bool IsNear(Vector3 one, Vector3 other) => (one - other).Length < Near;
    }

    private static void Say(string line)
    {
        Console.Out.WriteLine($"{Command}|{line}");
        Console.Out.Flush();
    }

    /// <summary>A separate process that renders several frames on request.</summary>
    private sealed class Stand : IDisposable
    {
        private readonly Process program;

        public Stand(ProcessStartInfo start)
        {
            start.RedirectStandardInput = true;
            program = Process.Start(start)!;
        }

        public string? Moment { get; set; }

        /// <summary>Returns the name of the next situation to render, or null if there are no more.</summary>
        public string? Next() => Moment = Answer() is { Length: > 0 } moment ? moment : null;

        public double[] Draw()
        {
            program.StandardInput.WriteLine("draw");
            return Array.ConvertAll(Answer().Split('|'), static figure => double.Parse(figure, CultureInfo.InvariantCulture));
        }

        public void End() => program.StandardInput.WriteLine();

        public void Dispose()
        {
            if (!program.HasExited) program.Kill();
            program.Dispose();
        }

        private string Answer()
        {
            while (program.StandardOutput.ReadLine() is { } line)
                if (line.StartsWith(Command + "|", StringComparison.Ordinal)) return line[(Command.Length + 1)..];
            throw new InvalidOperationException("The measured program ended unexpectedly.");
        }
    }
}
