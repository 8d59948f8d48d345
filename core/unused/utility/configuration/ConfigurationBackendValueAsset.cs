/*
 * Gives settings of different value types one non-generic base, so code can add, delete and list
 * their values without knowing T.
 */
using System.Collections.Generic;
using Engine;

namespace Assets.Scripts.Configuration;

public abstract class ConfigurationBackendValueAsset : DataAsset, IConfigurationBackendValue
{
    public abstract void DeleteValue(int uid);
    public abstract void AddConfigurationValue(int uid);
    public abstract IReadOnlyList<int> GetConfigurationUids();
    public abstract string FetchType();
}
