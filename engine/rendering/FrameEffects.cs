using System.Collections.Generic;

namespace Engine;

/// <summary>Moves on whatever lives by itself on game time: particles, trails, ribbons. They go on off screen too.</summary>
internal static class FrameEffects
{
    private static readonly List<IFrameEffect> Running = [];
    private static int present;

    static FrameEffects() => CleanStart.Register(Running.Clear);

    public static void Add(IFrameEffect effect) => Running.Add(effect);

    public static void Remove(IFrameEffect effect)
    {
        var place = Running.IndexOf(effect);
        if (place < 0) return;
        Running.RemoveAt(place);
        // The others move up, and none may miss its turn.
        if (place <= present) present--;
    }

    public static void Advance()
    {
        var delta = Time.Delta;
        // By index: whoever hears of particles may switch effects on and off.
        for (present = 0; present < Running.Count; present++) Running[present].Advance(delta);
    }
}
