namespace Engine;

/// <summary>What the mouse or a finger does; places are pixels from the bottom left.</summary>
public sealed class PointerEvent : InterfaceEvent
{
    public Vector2 Position { get; internal set; }

    /// <summary>Where the button or finger went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far the pointer has moved in this frame.</summary>
    public Vector2 Movement { get; internal set; }

    /// <summary>The mouse button; a finger counts as the left one.</summary>
    public MouseControl Button { get; internal set; }

    /// <summary>The wheel's notches in this frame.</summary>
    public float Scroll { get; internal set; }

    /// <summary>The finger, or nothing for the mouse.</summary>
    public long? Finger { get; internal set; }

    /// <summary>What lies under the pointer.</summary>
    public SceneObject? Hit { get; internal set; }
}
