using System;

namespace QuenbyCore.Persistence;

/// <summary>A setting of any type, as option menus handle it.</summary>
public interface IValueStore
{
    bool DiffersFromDefaultValue { get; }
    bool DiffersFromSavedValue { get; }
    Type GetTypeOfValue();
    string GetValueAsString();
    object? GetValueAsObject();

    /// <summary>False, and nothing changed, for an object of another type.</summary>
    bool SetValueAsObject(object? value);

    event Action OnValueChangedOrSaved;
    void ResetToDefaultValue(bool save);
    void ResetToSavedValue();
    void Save();

    /// <summary>The storage can be read only now: the value becomes what was saved, unless it is the newer one.</summary>
    void CatchUp();
}
