using System;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Threading;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>Saves preferences continuously until its process is killed during a write.</summary>
internal static class PreferencesVictim
{
    public const string Command = "--save-preferences";

    private static readonly string[] Names = ["first", "second", "third", "last"];

    /// <summary>
    /// Runs in the process that will be killed. Saves generation after generation of values, and reports each one that is completely
    /// written.
    /// </summary>
    public static void Save(string folder)
    {
        var file = new PreferencesFile(Path.Combine(folder, "preferences"));
        var values = file.Read();
        for (var generation = 1; ; generation++)
        {
            // The length of the values changes with each generation, so that a file that contains parts of two generations is detected.
            foreach (var name in Names)
                values[name] = new PreferenceValue(new string((char)('a' + generation % 26), 10_000 + generation % 100 * 1000), 0);
            values["generation"] = new PreferenceValue(null, generation);
            file.Write(values);
            Console.Out.WriteLine(generation.ToString(CultureInfo.InvariantCulture));
            Console.Out.Flush();
        }
    }

    /// <summary>
    /// Starts a process that keeps writing preferences, and kills it at a random moment. Returns whether the file then contains a complete
    /// set of values: the last one that the process reported as safe, or the next one.
    /// </summary>
    public static bool SurvivesKill()
    {
        var folder = Directory.CreateTempSubdirectory("vimbrel-victim-").FullName;
        try
        {
            using var victim = Process.Start(Again(Command, folder))!;
            var safe = victim.StandardOutput.ReadLine();
            Thread.Sleep(Random.Shared.Next(20));
            Thread.SpinWait(Random.Shared.Next(100_000));
            victim.Kill();
            // Everything reported before the kill counts, except for an incomplete last line.
            var rest = victim.StandardOutput.ReadToEnd().Split('\n')[..^1];
            victim.WaitForExit();
            return IsWhole(folder, int.Parse(rest.Length > 0 ? rest[^1] : safe!, CultureInfo.InvariantCulture));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Returns the settings for starting this program again with other arguments.</summary>
    internal static ProcessStartInfo Again(params ReadOnlySpan<string> words)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        // If started with the dotnet command, the program's assembly must be the first argument.
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(PreferencesVictim).Assembly.Location);
        // Disables the runtime's debugger connection, because a killed process would leave the files of this connection behind.
        start.Environment["DOTNET_EnableDiagnostics"] = "0";
        foreach (var word in words) start.ArgumentList.Add(word);
        return start;
    }

    private static bool IsWhole(string folder, int safe)
    {
        var values = new PreferencesFile(Path.Combine(folder, "preferences")).Read();
        if (!values.TryGetValue("generation", out var found) || (found.Number != safe && found.Number != safe + 1)) return false;
        foreach (var name in Names)
            if (values[name].Text != new string((char)('a' + found.Number % 26), 10_000 + found.Number % 100 * 1000)) return false;
        return true;
    }
}
