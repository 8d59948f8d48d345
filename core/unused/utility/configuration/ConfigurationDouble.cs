using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's double-precision number: either its own or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationDouble(double customValue = default, bool useCustomValue = false)
    : ConfigurationValue<double, ConfigurationBackendDouble>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationDouble(double value) => new(value, true);
    public static implicit operator double(ConfigurationDouble value) => value.GetValue();
}
