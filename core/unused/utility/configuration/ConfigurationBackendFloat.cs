namespace Assets.Scripts.Configuration;

/// <summary>A number in each set.</summary>
public sealed class ConfigurationBackendFloat : ConfigurationBackendValue<float>;
