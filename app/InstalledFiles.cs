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
        var list = Path.Combine(folder, List);
        if (!Path.Exists(list)) return null;
        var examined = list;
        try
        {
            // Each line ends with a line break, so a list without one at its end is incomplete.
            if (!File.ReadAllText(list).EndsWith('\n')) return list;
            foreach (var line in File.ReadLines(list))
            {
                examined = list;
                var space = line.IndexOf(' ');
                var length = long.Parse(line.AsSpan(0, space), CultureInfo.InvariantCulture);
                var file = new FileInfo(Path.Combine(folder, line[(space + 1)..]));
                examined = file.FullName;
                // Some package managers install links. These have a length of their own, so the file behind a link is opened.
                using var target = file.LinkTarget is null ? null : file.OpenRead();
                // Files can be longer than when they were published, because a signature may have been added.
                if ((target?.Length ?? file.Length) < length) return examined;
            }

            return null;
        }
        catch (Exception)
        {
            // The file doesn't exist or can't be read, or the list contains something else.
            return examined;
        }
    }
}
