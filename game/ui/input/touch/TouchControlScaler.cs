using System;
using System.Collections.Generic;
using Engine;

/// <summary>Scales a touch control by the pixel density of the screen.</summary>
public class TouchControlScaler : Component
{
    public int ReferenceDPI = 400;
    public int FallbackDPI = 400;
    public float maxPhysicalScaling = 0.3f;

    private readonly Dictionary<TouchSprite, Vector2> referenceSpriteSizes = [];
    private float currentScaleFactor;

    private protected ITouchControlNonAlloc TouchControl { get; private set; } = null!;

    /// <summary>Returns the scale for a pixel density. The higher the density, the smaller the control.</summary>
    public float GetFactor(float dpi) =>
        Math.Clamp(2f - (dpi > 0f ? dpi : FallbackDPI) / ReferenceDPI, 1f - maxPhysicalScaling, 1f + maxPhysicalScaling);

    protected override void OnCreated()
    {
        TouchControl = Get<ITouchControlNonAlloc>()!;
        TouchControl.OnControlCreated += Initialize;
    }

    protected override void OnFrame()
    {
        var factor = GetFactor(Display.Dpi);
        if (MathF.Abs(factor - currentScaleFactor) <= 0.000001f * factor) return;
        currentScaleFactor = factor;
        if (referenceSpriteSizes.Count > 0) Scale(factor);
    }

    private protected virtual void Remember()
    {
    }

    private protected virtual void Scale(float factor)
    {
        foreach (var (sprite, size) in referenceSpriteSizes) sprite.Size = size * factor;
    }

    private void Initialize()
    {
        // The control is created again each time the player returns from another device. Its original sizes are read only once, because
        // the sprites may still be scaled.
        if (referenceSpriteSizes.Count == 0)
        {
            foreach (var sprite in TouchControl.TouchSprites) referenceSpriteSizes[sprite] = sprite.Size;
            Remember();
        }

        if (currentScaleFactor > 0f) Scale(currentScaleFactor);
    }
}
