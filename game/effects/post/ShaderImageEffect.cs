using Engine;

/// <summary>An effect over a camera's picture.</summary>
public sealed class ShaderImageEffect : Component
{
    public ImageEffectType type;
}
