namespace Engine;

/// <summary>Folders and files that the game can write to.</summary>
public static class Folders
{
    /// <summary>Folder for data that is kept between runs.</summary>
    public static string PersistentData => GameLoop.Host.DataFolder;

    /// <summary>Creates a new, empty file in the temporary folder and returns its path.</summary>
    public static string NewTemporaryFile() => System.IO.Path.GetTempFileName();
}
