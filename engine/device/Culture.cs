using System.Globalization;

namespace Engine;

/// <summary>
/// Makes the conversion of numbers and dates to text independent of the system's settings. Only the player's language is still taken from
/// the system.
/// </summary>
internal static class Culture
{
    public static void MakeInvariant() =>
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
