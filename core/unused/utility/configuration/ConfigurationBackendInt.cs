/*
 * Fixes T to int; configurations without a value yield 0.
 */
namespace Assets.Scripts.Configuration;

public sealed class ConfigurationBackendInt : ConfigurationBackendValue<int>;
