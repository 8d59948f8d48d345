using System;
using Engine;

/// <summary>
/// Lets a tween control a shader value of a renderer, projector or UI graphic; the first of these that exists is used. Its material is
/// copied first, so that other objects aren't affected.
/// </summary>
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
        // Projectors and UI graphics draw with the assigned material itself, which other objects may share. They therefore get a copy that
        // the tween can change.
        if (projector is { IsDestroyed: false, Material: { } thrown }) return projector.Material = new Material(thrown);
        if (graphic is { IsDestroyed: false, Material: { } shown }) return graphic.Material = new Material(shown);
        return null;
    }
}
