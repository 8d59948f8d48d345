namespace Engine;

/// <summary>The settings of one full-screen effect. A subclass lists its parameters as public fields and names its renderer with
/// <see cref="PostEffectAttribute"/>.</summary>
public abstract class PostEffect : DataAsset
{
    /// <summary>Whether the profile brings this effect at all.</summary>
    public bool active = true;

    public PostParameter<bool> enabled = new(false);

    /// <summary>Whether the effect would change the picture; asked before every use.</summary>
    protected internal virtual bool IsEnabled => enabled.value;
}
