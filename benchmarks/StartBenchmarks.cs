using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;
using SDL;
using static SDL.SDL3;

namespace Vimbrel.Benchmarks;

/// <summary>Measures how long the game takes to start, compared with a program that only opens a window.</summary>
internal sealed class StartBenchmarks : IBenchmarks
{
    public const string Command = "--start";

    private const int Rounds = 7;
    private const string Nothing = "nothing", Game = "game";

    /// <summary>
    /// Runs in the measured process. Reports when the first frame is visible and, for the game, also when the first scene is loaded.
    /// </summary>
    public static unsafe void Start(string what)
    {
        if (what == Nothing)
        {
            SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            var window = SDL_CreateWindow("Empty", 1280, 720, SDL_WindowFlags.SDL_WINDOW_OPENGL);
            SDL_GL_CreateContext(window);
            SDL_GL_SwapWindow(window);
            Say();
        }
        else
        {
            // The same steps as in the game's main program.
            var data = Directory.CreateTempSubdirectory("vimbrel-start-").FullName;
            var host = new WindowedHost("Vimbrel", new Vector2Int(1280, 720), data);
            GameLoop.Begin(host);
            Content.Game.ShowFoyer();
            Say();
            Content.Game.Launch();
            while (Scenes.Active.Name != nameof(SceneIdentifier.QuenbySplash)) GameLoop.Advance(1.0 / 60.0);
            Say();
            Directory.Delete(data, recursive: true);
        }

        Environment.Exit(0);
    }

    public void Run(Report report)
    {
        var empty = new double[Rounds];
        var first = new double[Rounds];
        var open = new double[Rounds];
        for (var round = 0; round < Rounds; round++)
        {
            // The empty program and the game are measured alternately, so that disturbances by other processes affect both results.
            empty[round] = Measure(Nothing, 1)[0];
            var game = Measure(Game, 2);
            (first[round], open[round]) = (game[0], game[1]);
        }

        var yardstick = Median(empty);
        Print("first picture", first, 3.0);
        // The limit is high, because without a graphics card most of this time is spent on compiling shaders.
        Print("first scene", open, 16.0);

        void Print(string what, double[] seconds, double limit) =>
            report.Figure(string.Create(CultureInfo.InvariantCulture,
                $"from the start to the {what}, {Median(seconds) * 1000:0} ms; an empty window takes {yardstick * 1000:0} ms"),
                Median(seconds) / yardstick, "times as long", limit);
    }

    /// <summary>
    /// Starts this program again and returns after how many seconds each of its reports arrived. Throws an exception if their number is
    /// wrong.
    /// </summary>
    private static List<double> Measure(string what, int times)
    {
        var start = PreferencesVictim.Again(Command, what);
        var begun = Stopwatch.GetTimestamp();
        using var program = Process.Start(start)!;
        var moments = new List<double>();
        while (program.StandardOutput.ReadLine() is { } line)
            if (line == Command) moments.Add(Stopwatch.GetElapsedTime(begun).TotalSeconds);
        program.WaitForExit();
        return moments.Count == times ? moments : throw new InvalidOperationException(
            $"Starting {what} has failed; see the messages above.");
    }

    private static void Say()
    {
        Console.Out.WriteLine(Command);
        Console.Out.Flush();
    }

    private static double Median(double[] values) => values.Order().ElementAt(values.Length / 2);
}
