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
}
