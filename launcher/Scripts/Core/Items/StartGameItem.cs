using Engine;

namespace Quenby.Launcher;

/// <summary>Marks the entry that leads into the game.</summary>
public sealed class StartGameItem : Component;
