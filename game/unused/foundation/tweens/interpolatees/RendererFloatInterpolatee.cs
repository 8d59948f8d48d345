using System;
using Engine;

/// <summary>Lets a tween control a shader value of one renderer without changing its material.</summary>
public sealed class RendererFloatInterpolatee() : ShaderInterpolatee("_Color")
{
    public Renderer renderer = null!;
    public float originValue;
    public float destinationValue;

    private readonly PropertyBlock block = new();

    protected override void Apply(float value)
    {
        if (renderer.IsDestroyed) return;
        renderer.GetPropertyBlock(block);
        block.SetFloat(Property, originValue + Math.Clamp(value, 0f, 1f) * (destinationValue - originValue));
        renderer.SetPropertyBlock(block);
    }
}
