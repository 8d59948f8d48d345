namespace Engine;

/// <summary>Draws an effect with settings combined from all volumes.</summary>
public abstract class PostRenderer<T> : PostRenderer where T : PostEffect
{
    protected T Settings { get; private set; } = null!;

    internal sealed override void Take(PostEffect settings) => Settings = (T)settings;
}
