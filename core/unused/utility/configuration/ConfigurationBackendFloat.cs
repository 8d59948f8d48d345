/*
 * Fixes T to float; configurations without a value yield 0.
 */
namespace Assets.Scripts.Configuration;

public sealed class ConfigurationBackendFloat : ConfigurationBackendValue<float>;
