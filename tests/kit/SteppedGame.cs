using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Runs the whole game without a screen, a sound card or real time. A test builds a scene, runs frames and checks the result.
/// </summary>
public sealed class SteppedGame : IDisposable
{
    private static readonly TimeSpan LongestWait = TimeSpan.FromMinutes(1.0);

    /// <summary>Seed of all random numbers. Constant, so that failures can be reproduced, unless VIMBREL_SEED sets another one.</summary>
    public static readonly int Seed =
        int.TryParse(Environment.GetEnvironmentVariable("VIMBREL_SEED"), CultureInfo.InvariantCulture, out var seed) ? seed : 1;

    /// <summary>The seeds with which a long test repeats a random player.</summary>
    public static readonly int[] ManySeeds = [.. Enumerable.Range(Seed, 10)];

    private readonly List<LogEntry> log = [];
    private readonly SynchronizationContext? contextBefore = SynchronizationContext.Current;

    private readonly RoomsByName rooms = new();

    /// <summary>Starts the game. Without a window nothing is drawn.</summary>
    public SteppedGame(GameWindow? window = null)
    {
        // The game would otherwise start in the language of the developer's system.
        CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        Layers.Use(GameLayers.Table);
        Host = new SteppedHost(window);
        GameLoop.Begin(Host);
        SharedRandom.Seed(Seed);
        Scenes.AddSource(rooms);
        EngineLog.Written += Note;
    }

    public SteppedHost Host { get; }

    public IReadOnlyList<LogEntry> Log => log;

    /// <summary>The debug lines shown in the level.</summary>
    public IReadOnlyList<(Vector3 Start, Vector3 End)> ShownLines => [.. DebugLines.Shown];

    /// <summary>Replaces the open scenes with one made in code. Returns the objects that the test needs.</summary>
    public T Build<T>(Func<T> room)
    {
        var parts = default(T);
        Scenes.Build("Test", () => parts = room());
        return parts!;
    }

    /// <summary>Registers a scene that can be loaded by name. Its objects are created again for each load.</summary>
    public void Offer(string name, Action room) => rooms.Add(name, room);

    /// <summary>Runs frames for the given number of seconds.</summary>
    public void Step(double seconds, double frame = 1.0 / 60.0)
    {
        for (var passed = 0.0; passed < seconds - frame * 0.5; passed += frame) Host.Step(frame);
    }

    public void StepFrames(int frames, double frame = 1.0 / 60.0)
    {
        for (var i = 0; i < frames; i++) Host.Step(frame);
    }

    /// <summary>Runs frames until work outside the game loop is complete, such as that of a worker thread, a server or the disk.</summary>
    public void StepUntil(Func<bool> isDone)
    {
        for (var clock = Stopwatch.StartNew(); !isDone(); Thread.Sleep(1))
        {
            if (clock.Elapsed > LongestWait) throw new TimeoutException($"Background work didn't end within {LongestWait.TotalSeconds} s.");
            StepFrames(1);
        }
    }

    /// <summary>Restarts the game while another program locks the preferences file. Disposing the result unlocks it.</summary>
    public IDisposable BeginWithHeldPreferences()
    {
        GameLoop.Begin(Host);
        WholeFile.Patience = 0.05;
        return new FileStream(Path.Combine(Host.DataFolder, "preferences"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
    }

    public void Dispose()
    {
        EngineLog.Written -= Note;
        // Restores the previous context. Otherwise later awaits of the test runner on this thread would wait for frames of a finished game.
        SynchronizationContext.SetSynchronizationContext(contextBefore);
        Host.Dispose();
    }

    private void Note(LogEntry entry)
    {
        // Worker threads write to the log, too.
        lock (log) log.Add(entry);
    }
}
