using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>The main document of the launcher's content server. The fields are named like its keys.</summary>
public struct InitData
{
    /// <summary>The names of all games, which are also the folders with their documents.</summary>
    public List<string>? games;

    public InternalAssets assets;
}
