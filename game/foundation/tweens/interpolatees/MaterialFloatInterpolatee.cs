using System;
using Engine;

/// <summary>Blends a number in a material of its own: that of a renderer, a projector or a graphic, whichever is set first.</summary>
public sealed class MaterialFloatInterpolatee() : ShaderInterpolatee("_Amount")
{
    public Renderer? renderer;
    public Projector? projector;
    public Graphic? graphic;
    public float originValue;
    public float destinationValue;

    private Material? material;

    protected override void OnReset()
    {
        renderer ??= Get<Renderer>();
        projector ??= Get<Projector>();
        graphic ??= Get<Graphic>();
    }

    protected override void Apply(float value)
    {
        if (!material.Exists()) material = Resolve();
        material?.SetFloat(Property, originValue + Math.Clamp(value, 0f, 1f) * (destinationValue - originValue));
    }

    private Material? Resolve()
    {
        if (renderer.Exists()) return renderer.Material;
        // These show the very material that they are given, which others may share.
        if (projector is { IsDestroyed: false, Material: { } thrown }) return projector.Material = new Material(thrown);
        if (graphic is { IsDestroyed: false, Material: { } shown }) return graphic.Material = new Material(shown);
        return null;
    }
}
