using System;
using System.Collections.Generic;
using System.Globalization;
using System.Threading.Tasks;

namespace Quenby.Launcher;

/// <summary>All that the launcher knows of the game it runs in. The game has one implementation, which it finds by itself.</summary>
public interface ILauncherBridge
{
    /// <summary>The launcher has closed: the game goes on.</summary>
    void ReturnToGame();

    /// <summary>They choose among the entries of a document, and name the home game. Case doesn't count.</summary>
    HashSet<string> Tags { get; }

    CultureInfo Language { get; }

    /// <summary>The content server's address without a slash at its end; empty when there is none.</summary>
    string ServerPath { get; }

    AudioVolumes AudioVolumes { get; }

    /// <summary>Nothing leaves it to the launcher's own.</summary>
    ILinkParser? LinkParser { get; }

    bool IsLauncherEnabled { get; }

    /// <summary>The launcher shall open. Who subscribes after that is called at once.</summary>
    event Action? ActivateNews;

    event Action<InputNavigation>? Navigate;

    /// <summary>Answers the bridge that counts from now on. Everything above is read only afterwards.</summary>
    Task<ILauncherBridge> Initialize();
}
