/*
 * Stores the configurations and, for each role, only the ID of the configuration that has it; the
 * role properties look that ID up in the list at every access. They therefore yield null once no
 * configuration in the list has the ID.
 */
using System.Collections.Generic;
using Engine;

namespace Assets.Scripts.Configuration;

/// <summary>
/// All configurations, including the active one, the default one and the one used by tests. A removed configuration is no longer found in
/// any of these roles.
/// </summary>
public sealed class ConfigurationBackend : DataAsset
{
    public List<Configuration> configurations = [];
    /// <summary>
    /// GenerateUid increments this before returning it, so the first ID is 1; being saved with the
    /// asset, the count doesn't start over after loading.
    /// </summary>
    [Serialized] private int lastUid;
    [Serialized] private int activeConfigurationUid;
    [Serialized] private int defaultConfigurationUid;
    [Serialized] private int testConfigurationUid;

    public IReadOnlyList<Configuration> Configurations => configurations;
    public Configuration? ActiveConfiguration => FindConfiguration(activeConfigurationUid);
    public Configuration? DefaultConfiguration => FindConfiguration(defaultConfigurationUid);
    public Configuration? TestConfiguration => FindConfiguration(testConfigurationUid);

    /// <summary>
    /// With duplicate IDs, the first match in list order wins; null if there is none.
    /// </summary>
    public Configuration? FindConfiguration(int uid) => configurations.Find(configuration => configuration.Uid == uid);

    public void SetActiveConfiguration(int uid) => SetActiveConfiguration(FindConfiguration(uid));
    public void SetDefaultConfiguration(int uid) => SetDefaultConfiguration(FindConfiguration(uid));
    public void SetTestConfiguration(int uid) => SetTestConfiguration(FindConfiguration(uid));
    /// <summary>
    /// Null, which is also what an unknown ID leads to, keeps the previous holder of the role.
    /// </summary>
    public void SetActiveConfiguration(Configuration? configuration) =>
        activeConfigurationUid = configuration?.Uid ?? activeConfigurationUid;
    public void SetDefaultConfiguration(Configuration? configuration) =>
        defaultConfigurationUid = configuration?.Uid ?? defaultConfigurationUid;
    public void SetTestConfiguration(Configuration? configuration) => testConfigurationUid = configuration?.Uid ?? testConfigurationUid;

    /// <summary>Returns an ID that was never used before.</summary>
    public int GenerateUid() => ++lastUid;

    public string GetConfigurationName(int uid) => FindConfiguration(uid)?.Name ?? "";
    /// <summary>
    /// Compares with the stored ID only, without checking that such a configuration exists.
    /// </summary>
    public bool IsConfigurationActive(int uid) => uid == activeConfigurationUid;
    public bool IsConfigurationDefault(int uid) => uid == defaultConfigurationUid;
    public bool IsConfigurationTest(int uid) => uid == testConfigurationUid;
}
