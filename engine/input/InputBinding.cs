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

    /// <summary>Whether one press would work both.</summary>
    internal virtual bool Overlaps(InputBinding other) => Equals(other);
}
