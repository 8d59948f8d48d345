namespace Assets.Scripts.Configuration;

/// <summary>An integer setting with a value for each configuration.</summary>
public sealed class ConfigurationBackendInt : ConfigurationBackendValue<int>;
