/*
 * Keeps the values in a dictionary by configuration ID, and copies them to two parallel lists for
 * saving, where equal indices belong together. BeforeWriting fills the lists and AfterReading
 * rebuilds the dictionary, so changes must go to the dictionary. The active value is found through
 * the ID that ConfigurationManager supplies.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Assets.Scripts.Configuration;

/// <summary>A setting with a value for each configuration.</summary>
public abstract class ConfigurationBackendValue<T> : ConfigurationBackendValueAsset, IFieldCallbacks
{
    [Serialized] private List<int> keys = [];
    [Serialized] private List<T?> Values = [];
    private Dictionary<int, T?> configurationValues = [];
    private ConfigurationTypes? type;

    public ConfigurationTypes Type => type ??= ConfigurationTypes.ValueOf(typeof(T))!;
    public IReadOnlyDictionary<int, T?> ConfigurationValues => configurationValues;

    public void BeforeWriting()
    {
        keys = [.. configurationValues.Keys];
        Values = [.. configurationValues.Values];
    }

    public void AfterReading()
    {
        configurationValues = [];
        // Stops at the end of the shorter list, so an entry without a partner is dropped; of
        // duplicate keys, the last wins.
        for (var i = 0; i < Math.Min(keys.Count, Values.Count); i++) configurationValues[keys[i]] = Values[i];
    }

    public override string FetchType() => Type.Name;
    /// <summary>
    /// Returns a copy of the keys, so callers can delete values while looping over it.
    /// </summary>
    public override IReadOnlyList<int> GetConfigurationUids() => [.. configurationValues.Keys];

    /// <summary>Returns the type's default if the configuration has no value.</summary>
    public T? GetValue(int uid) => configurationValues.GetValueOrDefault(uid);

    public void SetValue(int uid, T? value) => configurationValues[uid] = value;
    public override void DeleteValue(int uid) => configurationValues.Remove(uid);

    /// <summary>
    /// Starts with the default configuration's value, or with the default of T if there is no
    /// manager, and overwrites an existing value.
    /// </summary>
    public override void AddConfigurationValue(int uid) =>
        SetValue(uid, ConfigurationManager.Instance is { } manager ? GetValue(manager.GetDefaultConfigurationUid()) : default);

    public T? GetActiveValue() => ConfigurationManager.Instance is { } manager ? GetValue(manager.GetActiveConfigurationUid()) : default;

    public void SetActiveValue(T? value)
    {
        if (ConfigurationManager.Instance is { } manager) SetValue(manager.GetActiveConfigurationUid(), value);
    }
}
