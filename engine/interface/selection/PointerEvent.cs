namespace Engine;

/// <summary>Event of the mouse or a finger. Positions are in pixels from the bottom left.</summary>
public sealed class PointerEvent : InterfaceEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>Where the button or finger was pressed.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The movement of the pointer in this frame.</summary>
    public Vector2 Movement { get; internal set; }

    /// <summary>The mouse button. A finger counts as the left button.</summary>
    public MouseControl Button { get; internal set; }

    /// <summary>Notches by which the mouse wheel has turned in this frame.</summary>
    public float Scroll { get; internal set; }

    /// <summary>The finger's ID; null for the mouse.</summary>
    public long? Finger { get; internal set; }

    /// <summary>The object under the pointer.</summary>
    public SceneObject? Hit { get; internal set; }
}
