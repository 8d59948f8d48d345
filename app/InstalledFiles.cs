using System;
using System.Globalization;
using System.IO;

namespace Vimbrel.App;

/// <summary>
/// Checks whether all files of the game are installed, because a missing one could otherwise cause an error that doesn't name it, or none.
/// </summary>
internal static class InstalledFiles
{
    /// <summary>The length and path of each file. Written by Publish.targets, so missing in development.</summary>
    private const string List = "files.txt";

    /// <summary>Returns the path of a file that is missing or incomplete, or null.</summary>
    public static string? FindDamaged()
    {
        var folder = AppContext.BaseDirectory;
        if (!File.Exists(Path.Combine(folder, List))) return null;
        foreach (var line in File.ReadLines(Path.Combine(folder, List)))
        {
            var space = line.IndexOf(' ');
            var file = new FileInfo(Path.Combine(folder, line[(space + 1)..]));
            // Files can be longer than when they were published, because a signature may have been added.
            if (!file.Exists || file.Length < long.Parse(line.AsSpan(0, space), CultureInfo.InvariantCulture)) return file.FullName;
        }

        return null;
    }
}
