using System.Collections.Generic;

namespace Engine;

/// <summary>What one pointer has touched so far: the mouse, or a finger for as long as it is down.</summary>
internal sealed class PointerState
{
    /// <summary>The mouse buttons that click, in the order in which they are asked.</summary>
    public static readonly MouseControl[] Buttons = [MouseControl.LeftButton, MouseControl.RightButton, MouseControl.MiddleButton];

    /// <summary>The objects that know the pointer is over them, the innermost first.</summary>
    public List<SceneObject> Hovered { get; } = [];

    public PointerEvent Event { get; } = new();

    /// <summary>For each button: what hears of its release, and what would hear of its click.</summary>
    public SceneObject?[] Pressed { get; } = new SceneObject?[Buttons.Length];

    public SceneObject?[] Clicking { get; } = new SceneObject?[Buttons.Length];

    /// <summary>What follows the pointer, once it has moved far enough.</summary>
    public SceneObject? Dragged { get; set; }

    public bool IsDragging { get; set; }
}
