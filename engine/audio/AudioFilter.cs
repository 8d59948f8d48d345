using System;
using System.Threading;

namespace Engine;

/// <summary>
/// Wraps a component that processes blocks of samples on the mixing thread. After an exception, the component is no longer called.
/// </summary>
internal sealed class AudioFilter(Component component)
{
    private bool hasFailed;

    public Component Component => component;

    public static void Run(AudioFilter[] filters, float[] samples)
    {
        foreach (var filter in filters) filter.Run(samples);
    }

    private void Run(float[] samples)
    {
        if (Volatile.Read(ref hasFailed)) return;
        try
        {
            component.OnAudioFilterRead(samples, 2);
        }
        catch (Exception error)
        {
            Volatile.Write(ref hasFailed, true);
            EngineLog.Exception(error, component);
        }
    }
}
