using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's whole number, its own or the active set's.</summary>
[Serializable]
public sealed class ConfigurationInt(int customValue = default, bool useCustomValue = false)
    : ConfigurationValue<int, ConfigurationBackendInt>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationInt(int value) => new(value, true);
    public static implicit operator int(ConfigurationInt value) => value.GetValue();
}
