namespace Assets.Scripts.Configuration;

/// <summary>A Boolean setting with a value for each configuration.</summary>
public sealed class ConfigurationBackendBool : ConfigurationBackendValue<bool>;
