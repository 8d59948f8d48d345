using System.Globalization;

namespace Vimbrel.Content;

/// <summary>Parses numbers in scores and sound descriptions independently of the system's language.</summary>
internal static class Written
{
    public static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    public static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
