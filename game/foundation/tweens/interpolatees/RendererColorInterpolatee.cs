using Engine;

/// <summary>Lets a tween blend a shader colour of one renderer without changing its material.</summary>
public sealed class RendererColorInterpolatee() : ShaderInterpolatee("_Color")
{
    public Renderer renderer = null!;
    public Color originColor;
    public Color destinationColor;

    private readonly PropertyBlock block = new();

    protected override void Apply(float value)
    {
        if (renderer.IsDestroyed) return;
        renderer.GetPropertyBlock(block);
        block.SetColor(Property, Color.Lerp(originColor, destinationColor, value));
        renderer.SetPropertyBlock(block);
    }
}
