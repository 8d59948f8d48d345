namespace Assets.Scripts.Configuration;

/// <summary>A truth value in each set.</summary>
public sealed class ConfigurationBackendBool : ConfigurationBackendValue<bool>;
