using System;

namespace QuenbyCore.Identifiable;

/// <summary>Drives whatever two functions read and write.</summary>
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
