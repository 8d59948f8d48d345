namespace Engine;

/// <summary>
/// The settings of a full-screen effect. Subclasses declare their parameters as public fields and specify their renderer with
/// <see cref="PostEffectAttribute"/>.
/// </summary>
public abstract class PostEffect : DataAsset
{
    /// <summary>Whether the profile includes this effect.</summary>
    public bool active = true;

    public PostParameter<bool> enabled = new(false);

    /// <summary>Whether the effect would change the image. Checked before each use.</summary>
    protected internal virtual bool IsEnabled => enabled.value;
}
