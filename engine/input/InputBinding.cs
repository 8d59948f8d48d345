namespace Engine;

/// <summary>A control that triggers an action. Two bindings to the same control are equal.</summary>
public abstract record InputBinding
{
    private protected InputBinding()
    {
    }

    public abstract BindingSourceType SourceType { get; }

    public abstract string Name { get; }

    /// <summary>Adds the control's state in this frame to the reading.</summary>
    internal abstract void Read(ref ActionReading reading);

    /// <summary>
    /// Returns what remains of this binding after the given control was bound to another action: this binding itself, a more specific one,
    /// or null.
    /// </summary>
    internal virtual InputBinding? Without(InputBinding taken) => Equals(taken) ? null : this;
}
