using Engine;

namespace Quenby.Launcher;

/// <summary>Marks an entry of the launcher that can be selected. Its row scrolls to the selected entry.</summary>
public sealed class SelectableItem : Component;
