using System.Collections;

namespace Engine;

/// <summary>A running coroutine. Can be used to stop it.</summary>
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

    /// <summary>What the coroutine is waiting for; null for the next frame.</summary>
    internal Wait? Waiting { get; set; }

    /// <summary>The frame in which the wait began. The coroutine continues in a later one.</summary>
    internal int Since { get; set; }

    /// <summary>The game time at which a timed wait ends.</summary>
    internal double Until { get; set; }
}
