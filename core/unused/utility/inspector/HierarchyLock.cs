using Engine;

namespace QuenbyCore.Editor;

/// <summary>Marks objects that tools must not move within the hierarchy.</summary>
public sealed class HierarchyLock : Component;
