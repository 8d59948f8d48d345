namespace Assets.Scripts.Configuration;

/// <summary>A text setting with a value for each configuration.</summary>
public sealed class ConfigurationBackendString : ConfigurationBackendValue<string>;
