namespace Engine;

/// <summary>How far a component has come in its life, and since when it runs.</summary>
internal struct ComponentLife
{
    public bool Created;
    public bool Started;
    public bool StartPending;

    /// <summary>True between <see cref="Component.OnEnabled"/> and <see cref="Component.OnDisabled"/>.</summary>
    public bool Running;

    /// <summary>True once the frame driver calls it.</summary>
    public bool Listed;

    /// <summary>The pass in which the component began to run; it joins the next one.</summary>
    public long RunningSince;

    public readonly void OnSwitched(Component component)
    {
        if (Created) Activation.Refresh(component);
    }
}
