namespace Engine;

/// <summary>Folders and files that the game can write to.</summary>
public static class Folders
{
    public static string PersistentData => GameLoop.Host.DataFolder;

    /// <summary>Creates an empty temporary file and returns its path.</summary>
    public static string NewTemporaryFile() => System.IO.Path.GetTempFileName();
}
