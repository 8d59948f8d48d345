using System.Collections.Generic;

namespace Quenby.Launcher;

/// <summary>The server's first document. Its fields are named as the document's keys.</summary>
public struct InitData
{
    /// <summary>Each name is also the folder of that game's own document.</summary>
    public List<string>? games;

    public InternalAssets assets;
}
