using System;
using Engine;

/// <summary>Drives an effect that lies over the scene's picture.</summary>
public sealed class ImageEffectInterpolatee : Component, ITInterpolatee
{
    public ImageEffectType imageEffect;
    public float minValue;
    public float maxValue = 1f;

    /// <summary>For the vignette: being hurt rather than the inventory.</summary>
    public bool vignetteHurt;

    /// <summary>For the vignette: a fight rather than the inventory.</summary>
    public bool vignetteCombat;

    /// <summary>What the effect has now, as it stands there; -1 without such an effect.</summary>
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
                    throw new ArgumentOutOfRangeException(nameof(imageEffect), imageEffect, "There is no such effect.");
            }
        }
    }
}
