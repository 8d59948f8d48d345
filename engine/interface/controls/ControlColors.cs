using System;

namespace Engine;

/// <summary>The tints that a control gives its graphic.</summary>
[Serializable]
public struct ControlColors()
{
    public Color normal = Color.White;
    public Color highlighted = new(0.96f, 0.96f, 0.96f);
    public Color pressed = new(0.78f, 0.78f, 0.78f);
    public Color selected = new(1f, 0.8f, 0.55f);
    public Color disabled = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Multiplies all five; above 1 it lets a dark picture glow.</summary>
    public float multiplier = 1f;

    /// <summary>Unscaled seconds from one tint to the next.</summary>
    public float fadeTime = 0.1f;
}
