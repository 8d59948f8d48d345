using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's number: either its own or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationFloat(float customValue = default, bool useCustomValue = false)
    : ConfigurationValue<float, ConfigurationBackendFloat>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationFloat(float value) => new(value, true);
    public static implicit operator float(ConfigurationFloat value) => value.GetValue();
}
