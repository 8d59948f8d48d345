using System;

namespace Assets.Scripts.Configuration;

/// <summary>A double-precision value of a component: either its own or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationDouble(double customValue = default, bool useCustomValue = false)
    : ConfigurationValue<double, ConfigurationBackendDouble>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationDouble(double value) => new(value, true);
    public static implicit operator double(ConfigurationDouble value) => value.GetValue();
}
