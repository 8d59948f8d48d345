using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>
/// The connection between the launcher and the game that contains it. The launcher finds the game's implementation automatically.
/// </summary>
public interface ILauncherBridge
{
    /// <summary>Called when the launcher has closed and the game can continue.</summary>
    void ReturnToGame();

    /// <summary>
    /// Tags of this build, which are not case-sensitive. They identify the running game and the matching entry in each of the server's
    /// documents.
    /// </summary>
    HashSet<string> Tags { get; }

    CultureInfo Language { get; }

    /// <summary>The address of the content server without a trailing slash; empty if there is none.</summary>
    string ServerPath { get; }

    AudioVolumes AudioVolumes { get; }

    /// <summary>Null uses the launcher's default parser.</summary>
    ILinkParser? LinkParser { get; }

    bool IsLauncherEnabled { get; }

    /// <summary>Raised when the launcher must open. A handler that is added later is called immediately.</summary>
    event Action? ActivateNews;

    event Action<InputNavigation>? Navigate;

    /// <summary>Called before all other members are used. Returns the bridge that the launcher must use from then on.</summary>
    Task<ILauncherBridge> Initialize();
}
