/*
 * Mixes the two colours by the tween's value and writes the result to the material property named
 * by toModify, if the renderer has a material.
 */
using Engine;

/// <summary>Blends a colour in a renderer's own material.</summary>
public sealed class MaterialColorInterpolatee : SetAtStartInterpolatee
{
    public Renderer? renderer;
    public string toModify = "_Color";
    public Color originColor;
    public Color destinationColor;

    protected override void OnReset() => renderer ??= Get<Renderer>();
    protected override void Apply(float value) => renderer!.Material?.SetColor(toModify, Color.Lerp(originColor, destinationColor, value));
}
