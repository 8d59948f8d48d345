using System.Globalization;

namespace Engine;

/// <summary>Numbers and dates become the same texts on every device; only the player's language stays the system's.</summary>
internal static class Culture
{
    public static void MakeInvariant() =>
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
}
