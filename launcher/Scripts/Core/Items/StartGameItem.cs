using Engine;

namespace Quenby.Launcher;

/// <summary>Marks the launcher's entry that starts the game.</summary>
public sealed class StartGameItem : Component;
