using System.Collections.Generic;

namespace Assets.Scripts.Configuration;

/// <summary>One setting's values for all sets, whatever their type.</summary>
public interface IConfigurationBackendValue
{
    void DeleteValue(int uid);

    /// <summary>Gives a set the default set's value.</summary>
    void AddConfigurationValue(int uid);

    IReadOnlyList<int> GetConfigurationUids();
    string FetchType();
}
