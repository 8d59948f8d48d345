namespace Engine;

/// <summary>The lifecycle state of a component.</summary>
internal struct ComponentLife()
{
    public const long Never = long.MaxValue;

    /// <summary>Whether searches can find the component. True from its first activation until it is destroyed.</summary>
    public bool Indexed;

    public bool Created;
    public bool StartPending;
    public bool Started;

    /// <summary>True between <see cref="Component.OnEnabled"/> and <see cref="Component.OnDisabled"/>.</summary>
    public bool Running;

    /// <summary>Whether the component has started a coroutine that may still be running.</summary>
    public bool HasRoutines;

    /// <summary>Whether the component is in the callback lists of the frame loop.</summary>
    public bool Listed;

    /// <summary>
    /// The number of the first pass in which the component receives callbacks. A component that is enabled during a pass takes part from
    /// the next one on.
    /// </summary>
    public long RunsFrom = Never;
}
