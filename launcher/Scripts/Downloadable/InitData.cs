using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>The main document of the launcher's content server. The fields have the same names as the keys in the document.</summary>
public struct InitData
{
    /// <summary>The names of all games. Each name is also the folder with the game's document.</summary>
    public List<string>? games;

    public InternalAssets assets;
}
