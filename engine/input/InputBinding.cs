namespace Engine;

/// <summary>One control that works an action. Two bindings to the same control are equal.</summary>
public abstract record InputBinding
{
    private protected InputBinding()
    {
    }

    public abstract BindingSourceType SourceType { get; }

    /// <summary>The control's name, for people.</summary>
    public abstract string Name { get; }

    /// <summary>Adds what its control does in this frame.</summary>
    internal abstract void Read(ref ActionReading reading);

    /// <summary>What remains of this binding once another action has taken that control: this one, a narrower one, or nothing.</summary>
    internal virtual InputBinding? Without(InputBinding taken) => Equals(taken) ? null : this;
}
