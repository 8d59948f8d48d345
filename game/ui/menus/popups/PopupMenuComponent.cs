using Engine;

/// <summary>A question over a menu.</summary>
public sealed partial class PopupMenuComponent : Component;
