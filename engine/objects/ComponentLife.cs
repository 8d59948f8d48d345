namespace Engine;

/// <summary>How far a component has come in its life, and from when on the frame driver calls it.</summary>
internal struct ComponentLife()
{
    public const long Never = long.MaxValue;

    /// <summary>True once finds can see the component: from its first activation to its end.</summary>
    public bool Indexed;

    public bool Created;
    public bool StartPending;
    public bool Started;

    /// <summary>True between <see cref="Component.OnEnabled"/> and <see cref="Component.OnDisabled"/>.</summary>
    public bool Running;

    /// <summary>True once the component has started a routine that may still run.</summary>
    public bool HasRoutines;

    /// <summary>True once the component stands in the lists of the frame driver.</summary>
    public bool Listed;

    /// <summary>The first pass that calls the component: what begins to run during a pass joins the next one.</summary>
    public long RunsFrom = Never;
}
