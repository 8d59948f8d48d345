/*
 * Gives settings access to the configurations of a ConfigurationBackend, which must be assigned to
 * configurationStorage before any query. Instance looks the manager up through MainManager and
 * caches it until the callback registered with CleanStart clears it. Queries go through Backend,
 * which throws if the storage is unset, while the two ID methods turn a missing configuration into
 * 0.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Managers;

namespace Assets.Scripts.Configuration;

/// <summary>Provides the active configuration to settings.</summary>
public sealed class ConfigurationManager : Manager
{
    public const string CONFIGURATION_MANAGER_NAME = "ConfigurationManager";
    public const string DEFAULT_CONFIGURATION_DIRECTORY = "Assets/Configuration";

    private static ConfigurationManager? instance;

    public ConfigurationBackend? configurationStorage;
    public string? configurationDirectory;

    static ConfigurationManager() => CleanStart.Register(static () => instance = null);

    /// <summary>The running instance; null if the core's managers aren't running or don't include it.</summary>
    public static ConfigurationManager? Instance =>
        instance.OrNull() ?? (instance = MainManager.Instance?.GetManager<ConfigurationManager>());

    /// <summary>
    /// Reading this also writes the field: a null or empty directory is replaced with the default
    /// and stays so.
    /// </summary>
    public string ConfigurationDirectory =>
        configurationDirectory = string.IsNullOrEmpty(configurationDirectory) ? DEFAULT_CONFIGURATION_DIRECTORY : configurationDirectory;

    private ConfigurationBackend Backend =>
        configurationStorage ?? throw new InvalidOperationException(
            "The field configurationStorage of the ConfigurationManager isn't set.");

    protected internal override void InitializeManager()
    {
    }

    public Configuration? GetActiveConfiguration() => Backend.ActiveConfiguration;
    public Configuration? GetDefaultConfiguration() => Backend.DefaultConfiguration;

    /// <summary>Returns the ID of the active configuration, or 0 if it no longer exists.</summary>
    public int GetActiveConfigurationUid() => GetActiveConfiguration()?.Uid ?? 0;

    /// <summary>
    /// As with the active configuration, 0 means that there is none.
    /// </summary>
    public int GetDefaultConfigurationUid() => GetDefaultConfiguration()?.Uid ?? 0;
    public IReadOnlyList<Configuration> GetConfigurations() => Backend.Configurations;
    public string GetConfigurationName(int uid) => Backend.GetConfigurationName(uid);
}
