namespace Assets.Scripts.Configuration;

/// <summary>A double-precision setting with a value for each configuration.</summary>
public sealed class ConfigurationBackendDouble : ConfigurationBackendValue<double>;
