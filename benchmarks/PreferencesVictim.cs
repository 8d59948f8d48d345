using System;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Threading;
using Engine;

namespace Vimbrel.Benchmarks;

/// <summary>A program that saves its preferences without end until it is killed in the middle of it.</summary>
internal static class PreferencesVictim
{
    public const string Command = "--save-preferences";

    private static readonly string[] Names = ["first", "second", "third", "last"];

    /// <summary>The victim's own part: after each flush it tells which generation of values is safe.</summary>
    public static void Save(string folder)
    {
        var file = new PreferencesFile(Path.Combine(folder, "preferences"));
        var values = file.Read();
        for (var generation = 1; ; generation++)
        {
            // Each generation is of another size, so that a mixture of two cannot pass for one.
            foreach (var name in Names)
                values[name] = new PreferenceValue(new string((char)('a' + generation % 26), 10_000 + generation % 100 * 1000), 0);
            values["generation"] = new PreferenceValue(null, generation);
            file.Write(values);
            Console.Out.WriteLine(generation.ToString(CultureInfo.InvariantCulture));
            Console.Out.Flush();
        }
    }

    /// <summary>Kills a victim at a random moment, and answers whether its last safe generation, or the next one, is there whole.</summary>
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
            // What it still had said counts, but for a last line that broke off.
            var rest = victim.StandardOutput.ReadToEnd().Split('\n')[..^1];
            victim.WaitForExit();
            return IsWhole(folder, int.Parse(rest.Length > 0 ? rest[^1] : safe!, CultureInfo.InvariantCulture));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>How to start this very program with other words.</summary>
    internal static ProcessStartInfo Again(params ReadOnlySpan<string> words)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        // Started through the runtime or as a program of its own.
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(PreferencesVictim).Assembly.Location);
        // A killed program would leave its doors for debuggers behind.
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
