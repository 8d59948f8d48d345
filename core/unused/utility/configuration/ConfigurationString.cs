using System;

namespace Assets.Scripts.Configuration;

/// <summary>A component's text: either its own or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationString(string? customValue = default, bool useCustomValue = false)
    : ConfigurationValue<string, ConfigurationBackendString>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationString(string? value) => new(value, true);
    public static implicit operator string?(ConfigurationString value) => value.GetValue();
}
