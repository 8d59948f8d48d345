using Engine;

/// <summary>Keeps the audio source on this object playing while the game is paused.</summary>
public sealed class IgnoreListenerPause : Component
{
    protected override void OnCreated()
    {
        if (Get<AudioSource>() is { } source) source.IgnoreListenerPause = true;
    }
}
