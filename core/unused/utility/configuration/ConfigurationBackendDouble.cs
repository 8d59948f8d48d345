/*
 * Fixes T to double; configurations without a value yield 0.
 */
namespace Assets.Scripts.Configuration;

public sealed class ConfigurationBackendDouble : ConfigurationBackendValue<double>;
