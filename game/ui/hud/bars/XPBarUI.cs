using Engine;

/// <summary>The gauge of experience.</summary>
public sealed class XPBarUI : Component;
