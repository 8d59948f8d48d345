using System;

namespace Engine;

/// <summary>A picture of a touch control: a button, a ring or a knob.</summary>
[Serializable]
public sealed class TouchSprite
{
    /// <summary>Percent of the screen's height.</summary>
    public Vector2 size = new(15f, 15f);

    public Color idleColor = new(1f, 1f, 1f, 0.5f);
    public Color busyColor = new(1f, 1f, 1f, 1f);
}
