using System;
using System.IO;
using System.Linq;
using Engine;

namespace Vimbrel.App;

/// <summary>The command-line options of "./play".</summary>
internal static class CommandLine
{
    private static readonly (string Name, string Does)[] Options =
    [
        ("--help", "shows this text"),
        ("--version", "shows the game's version"),
        ("-perfmon", "shows frames per second and memory usage"),
        ("-noachievements", "turns achievements off"),
        ("-load PLACE", "lets New Game start in a level or at one of its entrances, such as W01_L03 or W01_L03_E01"),
        ("-newgameloadscreen", "starts a new game with the load screen"),
        ("-news ADDRESS", "shows the news of a content server before the main menu"),
        ("cheats", "adds developer tools to the pause menu"),
    ];

    /// <summary>
    /// Handles options that only need the terminal, such as --help, and reports invalid ones. Returns the exit code, or null if the game
    /// should start.
    /// </summary>
    public static int? Answer(string[] words)
    {
        if (words.Any(static word => word is "--help" or "-h" or "-help" or "/?"))
        {
            Console.WriteLine($"Usage: ./play [LEVEL] [OPTIONS]\n\nLevels: {Levels()}\n");
            foreach (var (name, does) in Options) Console.WriteLine($"  {name,-20} {does}");
            return 0;
        }

        if (words.Contains("--version"))
        {
            Console.WriteLine($"{DeviceInfo.ProductName} {DeviceInfo.ProductVersion}");
            return 0;
        }

        for (var i = 0; i < words.Length; i++)
        {
            var word = words[i];
            var option = Options.FirstOrDefault(known => known.Name.Split(' ')[0].Equals(word, StringComparison.OrdinalIgnoreCase)).Name;
            if (option is not null)
            {
                if (!option.Contains(' ')) continue;
                if (++i == words.Length) return Refuse($"The option {word} needs a value: {option}.");
                if (CommandLineArgsToScene.IsArg(word, "-load") && !CommandLineArgsToScene.IsPlace(words[i]))
                    return Refuse($"Unknown level or entrance: {words[i]}. Levels: {Levels()}. An entrance looks like W01_L03_E01.");
            }
            else if (word.StartsWith('-')) return Refuse($"Unknown option: {word}. \"./play --help\" lists all options.");
            else if (Content.Game.FindLevel(word) is null) return Refuse($"Unknown level: {word}. Levels: {Levels()}.");
        }

        return null;
    }

    private static int Refuse(string sentence)
    {
        Console.Error.WriteLine(sentence);
        return 2;
    }

    private static string Levels() => string.Join(", ", Content.Game.Levels);
}
