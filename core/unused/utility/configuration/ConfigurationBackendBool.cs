/*
 * Fixes T to bool; configurations without a value yield false.
 */
namespace Assets.Scripts.Configuration;

public sealed class ConfigurationBackendBool : ConfigurationBackendValue<bool>;
