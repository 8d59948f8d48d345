using System.Collections;

namespace Engine;

/// <summary>A running routine, by which it can be stopped.</summary>
public sealed class Routine
{
    internal Routine(Component owner, IEnumerator steps)
    {
        Owner = owner;
        Steps = steps;
    }

    public bool IsDone { get; internal set; }
    internal Component Owner { get; }
    internal IEnumerator Steps { get; }

    /// <summary>What it waits for; nothing stands for the next frame.</summary>
    internal Wait? Waiting { get; set; }

    /// <summary>The frame in which the wait began, which it always outlasts.</summary>
    internal int Since { get; set; }

    /// <summary>When a wait of some seconds ends, in game time.</summary>
    internal double Until { get; set; }
}
