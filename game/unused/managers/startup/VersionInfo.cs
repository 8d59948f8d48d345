/*
 * Reads the version resource when a property is first used and keeps its lines in static fields.
 * The registered CleanStart action clears them together with the flag, so that the next access
 * reads the resource again.
 */
using System.IO;
using Engine;

/// <summary>The game's name, platform and version, from the three lines of a text resource.</summary>
public static class VersionInfo
{
    private const string UNKNOWN = "UNKNOWN";

    private static string? name;
    private static string? platform;
    private static string? version;
    private static bool isLoaded;

    static VersionInfo() => CleanStart.Register(static () => (name, platform, version, isLoaded) = (null, null, null, false));

    public static string Name => Loaded(ref name);
    public static string Platform => Loaded(ref platform);
    public static string Version => Loaded(ref version);

    public static new string ToString() => $"{Name}\n{Platform}\n{Version}";

    /// <summary>
    /// Takes the field by reference because Load assigns the static fields: after the call, line
    /// already shows the new value.
    /// </summary>
    private static string Loaded(ref string? line)
    {
        if (!isLoaded) Load();
        return line ?? UNKNOWN;
    }

    private static void Load()
    {
        // Set before reading, so that a missing resource is reported once and not on each access.
        isLoaded = true;
        using var lines = new StringReader(Resources.Get<TextAsset>("Version")?.Text ?? "");
        (name, platform, version) = (lines.ReadLine(), lines.ReadLine(), lines.ReadLine());
        // ReadLine returns null after the end, so a missing third line means that the text is too
        // short. With two lines, Name and Platform still work and Version is "UNKNOWN".
        if (version is null) Log.ErrorNoContext("Unable to load version.");
    }
}
