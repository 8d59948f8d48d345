namespace Engine;

/// <summary>The player steers through the interface.</summary>
public sealed class MoveEvent : InterfaceEvent
{
    public MoveDirection Direction { get; internal set; } = MoveDirection.None;

    /// <summary>The direction as the controls gave it.</summary>
    public Vector2 Vector { get; internal set; }
}
