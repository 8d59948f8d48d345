using System;
using System.Globalization;

namespace QuenbyCore.CoreEnvironment;

/// <summary>Formats byte counts and tempos as short texts.</summary>
public static class UnitFormatter
{
    public const string FORMAT = "{0:0.##} {1}";

    public static string Format(long value, long kilo, string[] units, string format = FORMAT)
    {
        // Divides step by step, because logarithms are inexact at exact powers.
        var scaled = (double)value;
        var index = 0;
        for (; Math.Abs(scaled) >= kilo && index < units.Length - 1; index++) scaled /= kilo;
        return string.Format(CultureInfo.InvariantCulture, format, scaled, units[index]);
    }

    public static class Byte
    {
        public const long KILO = 1024;
        public static readonly string[] UNITS = ["B", "KB", "MB", "GB", "TB", "PB", "EB", "ZB", "YB"];

        public static string FromBytes(long bytes) => Format(bytes, KILO, UNITS);
        public static string FromMegaBytes(long megaBytes) => FromBytes(megaBytes << 20);
    }

    public static class Hertz
    {
        public const long KILO = 1000;
        public static readonly string[] UNITS = ["Hz", "kHz", "MHz", "GHz", "THz", "PHz", "EHz", "ZHz", "YHz"];

        public static string FromHertz(long hertz) => Format(hertz, KILO, UNITS);
        public static string FromMegaHertz(long megaHertz) => FromHertz(megaHertz * 1_000_000);
    }
}
