namespace Assets.Scripts.Configuration;

/// <summary>A whole number in each set.</summary>
public sealed class ConfigurationBackendInt : ConfigurationBackendValue<int>;
