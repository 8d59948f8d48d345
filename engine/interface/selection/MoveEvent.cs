namespace Engine;

/// <summary>Sent when the player presses a direction in the interface.</summary>
public sealed class MoveEvent : InterfaceEvent
{
    public MoveDirection Direction { get; internal set; } = MoveDirection.None;

    /// <summary>The direction as reported by the input device.</summary>
    public Vector2 Vector { get; internal set; }
}
