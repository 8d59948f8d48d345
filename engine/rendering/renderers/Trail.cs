using System;

namespace Engine;

/// <summary>Base class of renderers that draw a band along an object's path. Each part disappears after some game time.</summary>
/// <typeparam name="T">The data recorded for each position.</typeparam>
public abstract class Trail<T> : Renderer, IFrameEffect where T : struct
{
    private (T Place, float Age)[] samples = new (T, float)[32];
    private RibbonEdge[] edges = [];
    private int count;

    private protected Trail(float seconds) => Seconds = seconds;

    /// <summary>Lifetime of each part of the band, in seconds of game time.</summary>
    [field: Serialized] public float Seconds { get; set; }

    /// <summary>The recorded positions and their ages, oldest first.</summary>
    private protected ReadOnlySpan<(T Place, float Age)> Samples => samples.AsSpan(0, count);

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Line;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        FrameEffects.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        FrameEffects.Remove(this);
        Forget();
    }

    void IFrameEffect.Advance(float delta) => Advance(delta);

    private protected abstract void Advance(float delta);

    private protected void Remember(T place)
    {
        if (count == samples.Length) Array.Resize(ref samples, count * 2);
        samples[count++] = (place, 0f);
    }

    /// <summary>Increases all ages and removes expired positions. Returns true if there were any.</summary>
    private protected bool GrowOlder(float delta)
    {
        var gone = 0;
        for (var i = 0; i < count; i++)
        {
            samples[i].Age += delta;
            if (samples[i].Age >= Seconds) gone = i + 1;
        }

        if (gone > 0) samples.AsSpan(gone, count - gone).CopyTo(samples);
        count -= gone;
        return gone > 0;
    }

    private protected void Forget()
    {
        count = 0;
        Visibility.MarkStale(this);
    }

    /// <summary>Returns a buffer of the given length, which is reused in each frame.</summary>
    private protected Span<RibbonEdge> Edges(int length)
    {
        if (edges.Length < length) edges = new RibbonEdge[Math.Max(length, edges.Length * 2)];
        return edges.AsSpan(0, length);
    }
}
