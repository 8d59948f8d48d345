/*
 * Finds the component in the scene on first use, caches it, and answers queries about
 * configurations from the assigned ConfigurationBackend. The field configurationStorage must be
 * set before such a query, as Backend throws otherwise.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Assets.Scripts.Configuration;

/// <summary>Provides <see cref="ConfigurationManager"/> as a component, for tools that work on an open scene.</summary>
public sealed class ConfigurationEditorManager : Component
{
    public const string CONFIGURATION_MANAGER_NAME = ConfigurationManager.CONFIGURATION_MANAGER_NAME;
    public const string DEFAULT_CONFIGURATION_DIRECTORY = ConfigurationManager.DEFAULT_CONFIGURATION_DIRECTORY;

    private static ConfigurationEditorManager? instance;

    public ConfigurationBackend? configurationStorage;
    public string? configurationDirectory;

    /// <summary>
    /// Drops the cached component when the callback runs, so the next access to Instance searches
    /// the scene again.
    /// </summary>
    static ConfigurationEditorManager() => CleanStart.Register(static () => instance = null);

    public static ConfigurationEditorManager? Instance =>
        instance.OrNull() ?? (instance = SceneObject.FindFirst<ConfigurationEditorManager>());

    /// <summary>
    /// Reading has a side effect: a null or empty directory is replaced with the default in the
    /// field itself.
    /// </summary>
    public string ConfigurationDirectory =>
        configurationDirectory = string.IsNullOrEmpty(configurationDirectory) ? DEFAULT_CONFIGURATION_DIRECTORY : configurationDirectory;

    private ConfigurationBackend Backend =>
        configurationStorage ?? throw new InvalidOperationException(
            "The field configurationStorage of the ConfigurationEditorManager isn't set.");

    public Configuration? GetActiveConfiguration() => Backend.ActiveConfiguration;
    public Configuration? GetDefaultConfiguration() => Backend.DefaultConfiguration;
    /// <summary>
    /// 0 stands for no active configuration; ConfigurationBackend.GenerateUid starts at 1, which
    /// keeps 0 free for this.
    /// </summary>
    public int GetActiveConfigurationUid() => GetActiveConfiguration()?.Uid ?? 0;
    public int GetDefaultConfigurationUid() => GetDefaultConfiguration()?.Uid ?? 0;
    public IReadOnlyList<Configuration> GetConfigurations() => Backend.Configurations;
    public string GetConfigurationName(int uid) => Backend.GetConfigurationName(uid);
}
