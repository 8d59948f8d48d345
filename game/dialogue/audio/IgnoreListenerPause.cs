using Engine;

/// <summary>Lets the source on this object play on while the game is paused.</summary>
public sealed class IgnoreListenerPause : Component
{
    protected override void OnCreated()
    {
        if (Get<AudioSource>() is { } source) source.IgnoreListenerPause = true;
    }
}
