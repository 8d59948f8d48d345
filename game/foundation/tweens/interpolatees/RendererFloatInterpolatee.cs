/*
 * Maps each tween value, clamped to 0 to 1, onto a number between two ends and writes it to the
 * renderer's property block.
 */
using System;
using Engine;

/// <summary>Blends a number of one renderer and leaves its material alone.</summary>
public sealed class RendererFloatInterpolatee : SetAtStartInterpolatee
{
    [Serialized] internal Renderer? renderer;
    [Serialized] internal string toModify = "_Color";
    [Serialized] internal float originValue;
    [Serialized] internal float destinationValue;

    private readonly PropertyBlock block = new();

    protected override void Apply(float value)
    {
        // Reads the renderer's block first, so that setting it back keeps its other properties.
        renderer!.GetPropertyBlock(block);
        block.SetFloat(toModify, originValue + Math.Clamp(value, 0f, 1f) * (destinationValue - originValue));
        renderer.SetPropertyBlock(block);
    }
}
