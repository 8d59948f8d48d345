using System;
using System.Threading.Tasks;

namespace Engine;

/// <summary>The folder that is shipped with the program, from which bundles are opened.</summary>
public static class PackagedData
{
    /// <summary>Opens the reader, once; without a folder it is the one beside the program.</summary>
    public static void Initialize(string? folder = null) => throw new NotImplementedException();

    public static bool FileExists(string path) => throw new NotImplementedException();

    /// <summary>Answers on the main thread with the bundle, or with nothing when the file cannot be read; an open bundle is given again. A checksum of 0 is not compared.</summary>
    public static Task<Bundle?> OpenBundle(string path, uint checksum = 0) => throw new NotImplementedException();
}
