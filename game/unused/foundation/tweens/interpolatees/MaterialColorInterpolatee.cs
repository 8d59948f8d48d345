using Engine;

/// <summary>Lets a tween blend a colour in a renderer's own copy of its material.</summary>
public sealed class MaterialColorInterpolatee() : ShaderInterpolatee("_Color")
{
    public Renderer renderer = null!;
    public Color originColor;
    public Color destinationColor;

    protected override void OnReset() => renderer ??= Get<Renderer>()!;
    protected override void Apply(float value) => renderer.Material?.SetColor(Property, Color.Lerp(originColor, destinationColor, value));
}
