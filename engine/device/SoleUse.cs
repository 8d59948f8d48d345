using System;
using System.Collections.Generic;
using System.IO;
using System.Threading;

namespace Engine;

/// <summary>Lets one running copy of the game keep something in the data folder to itself, until the program ends.</summary>
public static class SoleUse
{
    private static readonly Lock Gate = new();
    private static readonly Dictionary<string, FileStream> claims = [];

    static SoleUse() => CleanStart.Register(Release);

    /// <summary>False while another running copy of the game uses it. The system frees what an ended or crashed copy has claimed.</summary>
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
                // Where the file can't be written, other copies can't save either.
                return !IsClaimed(path);
            }
        }
    }

    /// <summary>Whether another running copy holds the file. Only then can't it be read.</summary>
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

    /// <summary>Frees everything; a folder can't be deleted before that on some systems.</summary>
    internal static void Release()
    {
        lock (Gate)
        {
            foreach (var claim in claims.Values) claim.Dispose();
            claims.Clear();
        }
    }
}
