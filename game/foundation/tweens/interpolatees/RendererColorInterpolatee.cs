using Engine;

/// <summary>Blends a colour of one renderer and leaves its material alone.</summary>
public sealed class RendererColorInterpolatee : SetAtStartInterpolatee
{
    [Serialized] internal Renderer? renderer;
    [Serialized] internal string toModify = "_Color";
    [Serialized] internal Color originColor;
    [Serialized] internal Color destinationColor;

    private readonly PropertyBlock block = new();

    protected override void Apply(float value)
    {
        renderer!.GetPropertyBlock(block);
        block.SetColor(toModify, Color.Lerp(originColor, destinationColor, value));
        renderer.SetPropertyBlock(block);
    }
}
