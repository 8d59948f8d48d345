using System;
using Engine;

/// <summary>Creates and tests masks of physics layers.</summary>
public static class LayerUtility
{
    public const int LAYER_COUNT = 32;

    /// <summary>Returns a mask of all layers that collide with the given layer.</summary>
    public static int LayerToMask(int layer) => Layers.MetBy(layer);

    public static int CreateMask(params ReadOnlySpan<int> layers)
    {
        var mask = 0;
        foreach (var layer in layers) mask |= 1 << layer;
        return mask;
    }

    public static bool Test(int layer, int mask) => (mask & 1 << layer) != 0;
}
