using System.Globalization;

namespace Vimbrel.Content;

/// <summary>Numbers as scores and recipes write them, in every country.</summary>
internal static class Written
{
    public static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    public static int Whole(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
