using System;
using System.Collections.Generic;
using System.IO;
using System.Threading;

namespace Engine;

/// <summary>Reserves items in the data folder, such as save slots, for this running instance of the game until the program ends.</summary>
public static class SoleUse
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, FileStream> claims = [];

    static SoleUse() => CleanStart.Register(Release);

    /// <summary>
    /// Reserves an item. Returns false if another running instance uses it. The system releases the reservations of an instance that has
    /// ended or crashed.
    /// </summary>
    public static bool TryClaim(string name)
    {
        lock (Gate)
        {
            if (claims.ContainsKey(name)) return true;
            var path = Path.Combine(GameLoop.Host.DataFolder, name + ".claim");
            try
            {
                claims.Add(name, new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // If the folder is read-only, no reservation is needed, because other instances can't save there either.
                return !IsClaimed(path);
            }
        }
    }

    /// <summary>
    /// Returns whether another running instance has reserved the item. While it has, the reservation file can't be opened for reading.
    /// </summary>
    private static bool IsClaimed(string path)
    {
        try
        {
            File.OpenRead(path).Dispose();
            return false;
        }
        catch (IOException)
        {
            return File.Exists(path);
        }
        catch (UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Releases all reservations. Some systems don't allow the data folder to be deleted while there are any.</summary>
    internal static void Release()
    {
        lock (Gate)
        {
            foreach (var claim in claims.Values) claim.Dispose();
            claims.Clear();
        }
    }
}
