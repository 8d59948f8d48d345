namespace Engine;

/// <summary>Draws the effect with these settings, in which all volumes are already mixed.</summary>
public abstract class PostRenderer<T> : PostRenderer where T : PostEffect
{
    protected T Settings { get; private set; } = null!;

    internal sealed override void Take(PostEffect settings) => Settings = (T)settings;
}
