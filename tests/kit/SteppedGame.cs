using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Threading;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>The whole game without screen, sound and real time: a test builds a scene, steps, and looks.</summary>
public sealed class SteppedGame : IDisposable
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(1.0);

    /// <summary>Chance goes the same way in every run, so that a failure can be had again; VIMBREL_SEED has it go another.</summary>
    public static readonly int Seed =
        int.TryParse(Environment.GetEnvironmentVariable("VIMBREL_SEED"), CultureInfo.InvariantCulture, out var seed) ? seed : 1;

    private readonly List<LogEntry> log = [];
    private readonly SynchronizationContext? contextBefore = SynchronizationContext.Current;

    private readonly RoomsByName rooms = new();

    /// <summary>Without a window nothing is drawn, and everything else is the same.</summary>
    public SteppedGame(GameWindow? window = null)
    {
        Layers.Use(GameLayers.Table);
        Host = new SteppedHost(window);
        GameLoop.Begin(Host);
        SharedRandom.Seed(Seed);
        Scenes.AddSource(rooms);
        EngineLog.Written += Note;
    }

    public SteppedHost Host { get; }

    /// <summary>Everything that has been logged since the game began.</summary>
    public IReadOnlyList<LogEntry> Log => log;

    /// <summary>The developers' lines that are in the level now.</summary>
    public IReadOnlyList<(Vector3 Start, Vector3 End)> ShownLines => [.. DebugLines.Shown];

    /// <summary>Opens a new scene made in code in place of the old ones, and answers what the test wants to hold.</summary>
    public T Build<T>(Func<T> room)
    {
        var parts = default(T);
        Scenes.Build("Test", () => parts = room());
        return parts!;
    }

    /// <summary>Makes a scene known by name, for whatever loads scenes. Its objects are made anew each time.</summary>
    public void Offer(string name, Action room) => rooms.Add(name, room);

    /// <summary>Runs whole frames of a 60th of a second, or as long as given, for so many seconds.</summary>
    public void Step(double seconds, double frame = 1.0 / 60.0)
    {
        for (var passed = 0.0; passed < seconds - frame * 0.5; passed += frame) Host.Step(frame);
    }

    public void StepFrames(int frames, double frame = 1.0 / 60.0)
    {
        for (var i = 0; i < frames; i++) Host.Step(frame);
    }

    /// <summary>Runs frames until something has ended that goes on beside the game: a worker, a server, the disk.</summary>
    public void StepUntil(Func<bool> isDone)
    {
        for (var clock = Stopwatch.StartNew(); !isDone(); Thread.Sleep(1))
        {
            if (clock.Elapsed > LongestWait) throw new TimeoutException("What goes on beside the game doesn't end.");
            StepFrames(1);
        }
    }

    /// <summary>The machine starts again while another program keeps the preferences to itself, until that is disposed.</summary>
    public IDisposable BeginWithHeldPreferences()
    {
        GameLoop.Begin(Host);
        WholeFile.Patience = 0.05;
        return new FileStream(Path.Combine(Host.DataFolder, "preferences"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
    }

    public void Dispose()
    {
        EngineLog.Written -= Note;
        // Whatever the test's runner awaits on this thread later must not wait for frames of a finished game.
        SynchronizationContext.SetSynchronizationContext(contextBefore);
        Host.Dispose();
    }

    private void Note(LogEntry entry)
    {
        // Workers write to the log, too.
        lock (log) log.Add(entry);
    }
}
