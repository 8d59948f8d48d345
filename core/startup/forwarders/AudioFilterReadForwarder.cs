using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Notifies subscribers on the mixing thread for each block of audio that passes the object.</summary>
public sealed class AudioFilterReadForwarder : EventForwarderBase
{
    // Replaced as a whole, because the mixing thread may be iterating over the old array.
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
