using System;
using Engine;

/// <summary>Lets a tween control the strength of a full-screen effect.</summary>
public sealed class ImageEffectInterpolatee : Component, ITInterpolatee
{
    public ImageEffectType imageEffect;
    public float minValue;
    public float maxValue = 1f;

    /// <summary>Whether to control the vignette's colour for injuries instead of the one for the inventory.</summary>
    public bool vignetteHurt;

    /// <summary>Whether to control the vignette's colour for combat instead of the one for the inventory.</summary>
    public bool vignetteCombat;

    /// <summary>
    /// Returns the effect's current strength, or -1 if the effect doesn't exist. Setting a value from 0 to 1 blends between the minimum and
    /// maximum.
    /// </summary>
    public float T
    {
        get => Parameter?.value ?? -1f;
        set => Parameter?.Override(minValue + Math.Clamp(value, 0f, 1f) * (maxValue - minValue));
    }

    private PostParameter<float>? Parameter
    {
        get
        {
            switch (imageEffect)
            {
                case ImageEffectType.Undefined:
                    return null;
                case ImageEffectType.InventoryGreyscale:
                    return CameraManager.MainGlobalPostProcessVolume?.Profile is { } main
                        && main.TryGet<VimbrelPostGreyscale>(out var greyscale) ? greyscale.greyScaleIntensity : null;
                case ImageEffectType.Vignette:
                    if (CameraManager.FrontGlobalPostProcessVolume?.Profile is not { } front
                        || !front.TryGet<VimbrelPostVignette>(out var vignette))
                        return null;
                    return vignetteHurt ? vignette.hurtFactor : vignetteCombat ? vignette.combatFactor : vignette.inventoryFactor;
                default:
                    throw new ArgumentOutOfRangeException(nameof(imageEffect), imageEffect, $"Unknown {nameof(ImageEffectType)}.");
            }
        }
    }
}
