using System;
using System.Threading;

namespace Engine;

/// <summary>A component that hears blocks of sound on the mixing thread and may change them. One that fails is heard no more.</summary>
internal sealed class AudioFilter(Component component)
{
    private bool hasFailed;

    public Component Component => component;

    /// <summary>Passes a block, left and right in turn, through all filters.</summary>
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
