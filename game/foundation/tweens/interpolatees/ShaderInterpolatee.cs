using Engine;

/// <summary>One that sets a property of a shader, which is known by its name.</summary>
public abstract class ShaderInterpolatee(string property) : SetAtStartInterpolatee
{
    public string toModify = property;

    private ShaderProperty? found;

    // Looked up once: tweens ask for it every frame.
    protected ShaderProperty Property => found ??= toModify;
}
