namespace Assets.Scripts.Configuration;

/// <summary>A text in each set.</summary>
public sealed class ConfigurationBackendString : ConfigurationBackendValue<string>;
