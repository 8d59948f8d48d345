using System;

namespace QuenbyCore.Identifiable;

/// <summary>An interpolated value that is read and written by two delegates.</summary>
public sealed class DelegateInterpolatee(string name, bool requiresFixedTime, Func<float> get, Action<float> set) : IInterpolatee
{
    public DelegateInterpolatee(string name, Func<float> get, Action<float> set) : this(name, false, get, set)
    {
    }

    public string Name { get; } = name;
    public bool RequiresFixedTime { get; } = requiresFixedTime;

    public float T
    {
        get => get();
        set => set(value);
    }
}
