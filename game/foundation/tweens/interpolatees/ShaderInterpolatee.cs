using Engine;

/// <summary>Base class of tween targets that set a shader property by its name.</summary>
public abstract class ShaderInterpolatee(string property) : SetAtStartInterpolatee
{
    public string toModify = property;

    private ShaderProperty? found;

    // Cached, because tweens use the property in every frame.
    protected ShaderProperty Property => found ??= toModify;
}
