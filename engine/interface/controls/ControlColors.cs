using System;

namespace Engine;

/// <summary>The tints of a control's graphic in the control's states.</summary>
[Serializable]
public struct ControlColors()
{
    public Color normal = Color.White;
    public Color highlighted = new(0.96f, 0.96f, 0.96f);
    public Color pressed = new(0.78f, 0.78f, 0.78f);
    public Color selected = new(1f, 0.8f, 0.55f);
    public Color disabled = new(0.78f, 0.78f, 0.78f, 0.5f);

    /// <summary>Factor for all five tints. Values above 1 make a dark image glow.</summary>
    public float multiplier = 1f;

    /// <summary>Unscaled seconds for the fade between two tints.</summary>
    public float fadeTime = 0.1f;
}
