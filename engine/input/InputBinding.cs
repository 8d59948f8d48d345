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
}
