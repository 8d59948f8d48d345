using System;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Assets.Scripts.Configuration;

/// <summary>A value of a component: either its own or that of the active configuration.</summary>
[Serializable]
public abstract class ConfigurationValue<T, U> where U : ConfigurationBackendValue<T>
{
    [Serialized] private U? storage;
    [Serialized] private bool useCustomValue;
    [Serialized] private T? customValue;

    protected ConfigurationValue(T? customValue, bool useCustomValue)
    {
        this.customValue = customValue;
        this.useCustomValue = useCustomValue;
    }

    public U? Storage
    {
        get => storage;
        set => storage = value;
    }

    public bool UseCustomValue
    {
        get => useCustomValue;
        set => useCustomValue = value;
    }

    public T? CustomValue
    {
        get => customValue;
        set => customValue = value;
    }

    public T? GetValue() => useCustomValue ? customValue : IsStorageNull() ? default : storage.GetActiveValue();

    /// <summary>Sets the value in the active configuration. If this component uses its own value, sets that one, too.</summary>
    public void SetValue(T? value)
    {
        if (useCustomValue) customValue = value;
        if (!IsStorageNull()) storage.SetActiveValue(value);
    }

    [MemberNotNullWhen(false, nameof(storage))]
    public bool IsStorageNull() => !storage.Exists();
}
