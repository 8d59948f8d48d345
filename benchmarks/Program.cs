using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Benchmarks;

if (args is [PreferencesVictim.Command, var folder]) PreferencesVictim.Save(folder);
if (args is [StartBenchmarks.Command, var what]) StartBenchmarks.Start(what);

// Every figure stands beside its yardstick from the same run. Words after the command choose areas by name.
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
Console.WriteLine(over.Count == 0 ? "All figures are within their limits." : $"Over their limits: {string.Join("; ", over)}");
return over.Count == 0 ? 0 : 1;
