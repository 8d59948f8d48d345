using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Managers;

namespace Assets.Scripts.Configuration;

/// <summary>Through it the settings find the active set.</summary>
public sealed class ConfigurationManager : Manager
{
    public const string CONFIGURATION_MANAGER_NAME = "ConfigurationManager";
    public const string DEFAULT_CONFIGURATION_DIRECTORY = "Assets/Configuration";

    private static ConfigurationManager? instance;

    public ConfigurationBackend? configurationStorage;
    public string? configurationDirectory;

    static ConfigurationManager() => CleanStart.Register(static () => instance = null);

    /// <summary>Nothing unless the list of managers runs and holds one.</summary>
    public static ConfigurationManager? Instance =>
        instance.OrNull() ?? (instance = MainManager.Instance?.GetManager<ConfigurationManager>());

    public string ConfigurationDirectory =>
        configurationDirectory = string.IsNullOrEmpty(configurationDirectory) ? DEFAULT_CONFIGURATION_DIRECTORY : configurationDirectory;

    private ConfigurationBackend Backend =>
        configurationStorage ?? throw new InvalidOperationException("The configuration manager has no sets.");

    protected internal override void InitializeManager()
    {
    }

    public Configuration? GetActiveConfiguration() => Backend.ActiveConfiguration;
    public Configuration? GetDefaultConfiguration() => Backend.DefaultConfiguration;

    /// <summary>0, which no set has, when the active set is gone.</summary>
    public int GetActiveConfigurationUid() => GetActiveConfiguration()?.Uid ?? 0;

    public int GetDefaultConfigurationUid() => GetDefaultConfiguration()?.Uid ?? 0;
    public IReadOnlyList<Configuration> GetConfigurations() => Backend.Configurations;
    public string GetConfigurationName(int uid) => Backend.GetConfigurationName(uid);
}
