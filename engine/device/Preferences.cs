using System;

namespace Engine;

/// <summary>The values that the device keeps for the game, save games included. For the main thread only.</summary>
public static class Preferences
{
    public static bool Has(string key) => throw new NotImplementedException();

    /// <summary>The text, or the default when there is none or the value is a number.</summary>
    public static string? GetText(string key, string? defaultValue = "") => throw new NotImplementedException();

    /// <summary>The number, or the default when there is none or the value is a text.</summary>
    public static int GetInt(string key, int defaultValue = 0) => throw new NotImplementedException();

    public static void SetText(string key, string value) => throw new NotImplementedException();
    public static void SetInt(string key, int value) => throw new NotImplementedException();
    public static void Delete(string key) => throw new NotImplementedException();

    /// <summary>Writes everything to disk: afterwards the file holds the new values, after a failure or a crash the old ones. Raises an <see cref="System.IO.IOException"/> when it cannot be written.</summary>
    public static void Flush() => throw new NotImplementedException();
}
