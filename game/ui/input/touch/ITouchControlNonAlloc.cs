using System.Collections.Generic;
using Engine;

/// <summary>A stick or button on a touch screen.</summary>
public interface ITouchControlNonAlloc
{
    TouchControlType ControlType { get; }

    /// <summary>The pictures of which it is made.</summary>
    IReadOnlyList<TouchSprite> TouchSprites { get; }
}
