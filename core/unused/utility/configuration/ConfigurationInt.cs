using System;

namespace Assets.Scripts.Configuration;

/// <summary>An integer setting of a component: either the component's own value or that of the active configuration.</summary>
[Serializable]
public sealed class ConfigurationInt(int customValue = default, bool useCustomValue = false)
    : ConfigurationValue<int, ConfigurationBackendInt>(customValue, useCustomValue)
{
    public static implicit operator ConfigurationInt(int value) => new(value, true);
    public static implicit operator int(ConfigurationInt value) => value.GetValue();
}
