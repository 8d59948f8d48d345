using System;
using System.Globalization;
using System.IO;
using Microsoft.Win32;

namespace Engine;

/// <summary>Hardware information from the operating system. Empty or 0 if not available.</summary>
internal static class Hardware
{
    private const string WindowsProcessor = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\CentralProcessor\0";
    private const string WindowsModel = @"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\BIOS";

    public static string Model { get; } = FromRegistry(WindowsModel, "SystemProductName")
        ?? FromFile("/sys/devices/virtual/dmi/id/product_name", "") ?? "";
    public static string Processor { get; } = FromRegistry(WindowsProcessor, "ProcessorNameString")
        ?? FromFile("/proc/cpuinfo", "model name") ?? "";
    public static int ProcessorMegahertz { get; } = Whole(FromRegistry(WindowsProcessor, "~MHz") ?? FromFile("/proc/cpuinfo", "cpu MHz"));

    private static string? FromRegistry(string key, string value) =>
        OperatingSystem.IsWindows() ? Convert.ToString(Registry.GetValue(key, value, null), CultureInfo.InvariantCulture) : null;

    /// <summary>Finds the first line of a file that begins with the given title, and returns the rest of this line.</summary>
    private static string? FromFile(string path, string title)
    {
        try
        {
            if (!File.Exists(path)) return null;
            foreach (var line in File.ReadLines(path))
                if (line.StartsWith(title, StringComparison.Ordinal))
                    return line[(title.Length == 0 ? 0 : line.IndexOf(':', StringComparison.Ordinal) + 1)..].Trim();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The error is ignored, because some systems don't allow programs to read these files.
        }

        return null;
    }

    private static int Whole(string? number) => double.TryParse(number, CultureInfo.InvariantCulture, out var value) ? (int)value : 0;
}
