namespace Assets.Scripts.Configuration;

/// <summary>A floating-point setting with a value for each configuration.</summary>
public sealed class ConfigurationBackendFloat : ConfigurationBackendValue<float>;
