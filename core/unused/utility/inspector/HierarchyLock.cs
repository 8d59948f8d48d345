using Engine;

namespace QuenbyCore.Editor;

/// <summary>Marks objects whose place in the hierarchy tools must not change.</summary>
public sealed class HierarchyLock : Component;
