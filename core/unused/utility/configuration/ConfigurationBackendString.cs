/*
 * Fixes T to string; configurations without a value yield null.
 */
namespace Assets.Scripts.Configuration;

public sealed class ConfigurationBackendString : ConfigurationBackendValue<string>;
