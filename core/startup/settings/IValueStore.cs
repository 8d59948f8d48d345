using System;

namespace QuenbyCore.Persistence;

/// <summary>A setting of any type, as used by option menus.</summary>
public interface IValueStore
{
    bool DiffersFromDefaultValue { get; }
    bool DiffersFromSavedValue { get; }
    Type GetTypeOfValue();
    string GetValueAsString();
    object? GetValueAsObject();

    /// <summary>Returns false and changes nothing if the object has another type.</summary>
    bool SetValueAsObject(object? value);

    event Action OnValueChangedOrSaved;
    void ResetToDefaultValue(bool save);
    void ResetToSavedValue();
    void Save();

    /// <summary>Called when the storage has become readable. Loads the saved value, unless the current one is newer.</summary>
    void CatchUp();
}
