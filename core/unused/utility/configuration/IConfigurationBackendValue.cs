using System.Collections.Generic;

namespace Assets.Scripts.Configuration;

/// <summary>A setting with a value for each configuration, independent of its type.</summary>
public interface IConfigurationBackendValue
{
    void DeleteValue(int uid);

    /// <summary>Adds a value for a configuration, copied from the default configuration.</summary>
    void AddConfigurationValue(int uid);

    IReadOnlyList<int> GetConfigurationUids();
    string FetchType();
}
