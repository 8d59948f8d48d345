using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's precise number, its own or the active set's.</summary>
[Serializable]
public sealed class ConfigurationDouble(double customValue = default, bool useCustomValue = false)
    : ConfigurationValue<double, ConfigurationBackendDouble>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationDouble(double value) => new(value, true);
    public static implicit operator double(ConfigurationDouble value) => value.GetValue();
}
