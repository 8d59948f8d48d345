using Engine;

namespace Quenby.Launcher;

/// <summary>Marks an entry that can be selected, and that the row scrolls to.</summary>
public sealed class SelectableItem : Component;
