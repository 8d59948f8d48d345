/*
 * Runs the benchmark classes of this assembly and returns 0 if all results are within their
 * limits, otherwise 1. Benchmarks can also start this program again as a child process, with a
 * command word that leads straight to the code to be measured or killed. Without such a word, the
 * classes are found by reflection and run in order of name, and the limits they exceed are
 * gathered for the exit code.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Benchmarks;

// Without a screen, SDL renders to memory instead of a window. This takes the same time.
if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null
    && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null)
    SDL.SDL3.SDL_setenv_unsafe("SDL_VIDEO_DRIVER", "offscreen", 1);

// Save loops until its process is killed, so a child with this command never reaches the
// benchmarks below.
if (args is [PreferencesVictim.Command, var folder]) PreferencesVictim.Save(folder);
if (args is [JourneyVictim.Command, var home]) JourneyVictim.Play(home);
// Measure ends with Environment.Exit, which keeps the child from going on to the benchmarks.
if (args is [RoomBenchmarks.Command]) RoomBenchmarks.Measure();
if (args is [MomentBenchmarks.Command]) MomentBenchmarks.Measure();
if (args is [FirstMinutesBenchmarks.Command]) FirstMinutesBenchmarks.Measure();
if (args is [StartBenchmarks.Command, var what]) StartBenchmarks.Start(what);
if (args is [WithoutCardBenchmarks.Command, var room]) WithoutCardBenchmarks.Draw(room);

Layers.Use(GameLayers.Table);

// Each result is compared with a baseline from the same run. Command-line arguments select the benchmarks by name.
var groups = typeof(IBenchmarks).Assembly.GetTypes()
    .Where(type => type.IsClass && typeof(IBenchmarks).IsAssignableFrom(type))
    .OrderBy(type => type.Name, StringComparer.Ordinal)
    .Where(type => args.Length == 0 || args.Any(word => type.Name.Contains(word, StringComparison.OrdinalIgnoreCase)));

var over = new List<string>();
foreach (var group in groups)
{
    Console.WriteLine();
    Console.WriteLine(group.Name.Replace("Benchmarks", "", StringComparison.Ordinal));
    var report = new Report();
    ((IBenchmarks)Activator.CreateInstance(group)!).Run(report);
    over.AddRange(report.Over);
}

Console.WriteLine();
Console.WriteLine(over.Count == 0 ? "All measurements are within their limits." : $"Over their limits: {string.Join("; ", over)}");
return over.Count == 0 ? 0 : 1;
