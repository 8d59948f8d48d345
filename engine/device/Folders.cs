namespace Engine;

/// <summary>Where the game may write.</summary>
public static class Folders
{
    /// <summary>Stays from run to run.</summary>
    public static string PersistentData => GameLoop.Host.DataFolder;

    /// <summary>A new empty file of its own in the temporary folder.</summary>
    public static string NewTemporaryFile() => System.IO.Path.GetTempFileName();
}
