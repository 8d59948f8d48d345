using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Raised for each block of sound that passes the object, on the mixing thread.</summary>
public sealed class AudioFilterReadForwarder : EventForwarderBase
{
    // Replaced as a whole: the mixing thread walks one list while the main thread makes the next.
    private volatile Action<SceneObject, float[], int>[] handlers = [];

    public event Action<SceneObject, float[], int> AudioFilterRead
    {
        add => handlers = [.. Without(value), value];
        remove => handlers = Without(value);
    }

    public override int SubscriberCount => handlers.Length;

    protected override void OnAudioFilterRead(float[] samples, int channels)
    {
        foreach (var handler in handlers)
            if (handler.HasValidTarget()) handler(Object, samples, channels);
    }

    private Action<SceneObject, float[], int>[] Without(Action<SceneObject, float[], int> handler) =>
        Array.FindAll(handlers, other => other != handler && other.HasValidTarget());
}
