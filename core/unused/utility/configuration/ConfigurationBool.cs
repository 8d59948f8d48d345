using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's Boolean: either its own or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationBool(bool customValue = default, bool useCustomValue = false)
    : ConfigurationValue<bool, ConfigurationBackendBool>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationBool(bool value) => new(value, true);
    public static implicit operator bool(ConfigurationBool value) => value.GetValue();
}
