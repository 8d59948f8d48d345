using System.Collections.Generic;

namespace Engine;

/// <summary>Moves on whatever lives by itself on game time: particles, trails, ribbons. They go on off screen too.</summary>
internal static class FrameEffects
{
    private static readonly List<IFrameEffect> Running = [];

    static FrameEffects() => CleanStart.Register(Running.Clear);

    public static void Add(IFrameEffect effect) => Running.Add(effect);
    public static void Remove(IFrameEffect effect) => Running.Remove(effect);

    public static void Advance()
    {
        var delta = Time.Delta;
        // By index: an effect may add others.
        for (var i = 0; i < Running.Count; i++) Running[i].Advance(delta);
    }
}
