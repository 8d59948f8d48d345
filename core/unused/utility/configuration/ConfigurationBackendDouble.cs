namespace Assets.Scripts.Configuration;

/// <summary>A precise number in each set.</summary>
public sealed class ConfigurationBackendDouble : ConfigurationBackendValue<double>;
