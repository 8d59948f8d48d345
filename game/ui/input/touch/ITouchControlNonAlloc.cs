using System;
using System.Collections.Generic;
using Engine;

/// <summary>A stick or button on a touch screen.</summary>
public interface ITouchControlNonAlloc
{
    /// <summary>It has been built, or built anew.</summary>
    event Action OnControlCreated;

    TouchControlType ControlType { get; }

    /// <summary>The pictures of which it is made.</summary>
    IReadOnlyList<TouchSprite> TouchSprites { get; }

    /// <summary>Draws attention to it.</summary>
    TouchControlAnimator? Animator { get; }

    Transform Transform { get; }
    TouchControl Control { get; }
    Vector2 ControlOffset { get; }
}
