using Engine;

namespace Quenby.Launcher;

/// <summary>Lets the audio source on the same object continue while the game's sound is paused.</summary>
public sealed class IgnoreListenerPause : Component
{
    protected override void OnCreated()
    {
        if (Get<AudioSource>() is { } source) source.IgnoreListenerPause = true;
    }
}
