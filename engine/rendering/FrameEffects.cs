using System.Collections.Generic;

namespace Engine;

/// <summary>Updates effects in game time, such as particles, trails and ribbons, even off screen.</summary>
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
        // Removing an effect moves the following ones up in the list. The loop's current index is adjusted, so that the loop doesn't skip
        // an effect.
        if (place <= present) present--;
    }

    public static void Advance()
    {
        var delta = Time.Delta;
        // An indexed loop, because callbacks of particles can enable and disable effects.
        for (present = 0; present < Running.Count; present++) Running[present].Advance(delta);
    }
}
