using System;
using System.Collections.Generic;
using Engine;

/// <summary>A stick or button on a touch screen.</summary>
public interface ITouchControlNonAlloc
{
    /// <summary>Raised when the control has been created or recreated.</summary>
    event Action OnControlCreated;

    TouchControlType ControlType { get; }

    IReadOnlyList<TouchSprite> TouchSprites { get; }

    /// <summary>Draws the player's attention to the control. Null if there is no animator.</summary>
    TouchControlAnimator? Animator { get; }

    Transform Transform { get; }
    TouchControl Control { get; }
    Vector2 ControlOffset { get; }
}
