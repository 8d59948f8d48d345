/*
 * Holds one setting in memory and keeps it in step with a Storage entry of the same name. The
 * constructor loads the saved value or falls back to the default. Setting Value then changes only
 * memory and raises events, while Save writes the entry through Write, asks the storage to persist
 * it and raises the saved events. CatchUp handles a storage that became readable only after
 * construction, and decides whether the value in memory or the stored one wins.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Engine;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;

namespace QuenbyCore.Persistence;

/// <summary>A setting with its current, saved and default value. Changes are written to the storage only by <see cref="Save"/>.</summary>
public sealed class ValueStore<T> : IValueStore
{
    private readonly IEqualityComparer<T> equalityComparer;
    private readonly string name;
    private readonly Storage storage;
    private readonly bool writeDefaults = true;
    private readonly SafeAction onValueChangedOrSaved = new();
    private readonly SafeAction<T> onValueChanged = new();
    private readonly SafeAction<T> onValueSaved = new();
    /// <summary>
    /// The value last loaded or successfully saved, or the default if there was none. Unsaved
    /// changes are detected by comparing with it, without reading the storage.
    /// </summary>
    private T cachedSavedValue;
    private T value;
    /// <summary>
    /// Set when the last Save failed, so that CatchUp knows the user's value still has to be
    /// written.
    /// </summary>
    private bool wasRefused;

    public ValueStore(string name, Storage storage) : this(name, default!, storage)
    {
    }

    public ValueStore(string name, T defaultValue, Storage storage) : this(name, defaultValue, storage, EqualityComparer<T>.Default)
    {
    }

    /// <summary>
    /// If <c>writeDefaults</c> is false, saving the default value deletes the key, so that the option follows later changes of the default.
    /// </summary>
    public ValueStore(string name, T defaultValue, Storage storage, bool writeDefaults) : this(name, defaultValue, storage) =>
        this.writeDefaults = writeDefaults;

    public ValueStore(string name, T defaultValue, Storage storage, IEqualityComparer<T> equalityComparer)
    {
        this.name = name;
        this.storage = storage;
        this.equalityComparer = equalityComparer;
        DefaultValue = defaultValue;
        // The name and storage must be assigned before this line, because TryGetSavedValue uses
        // both.
        value = cachedSavedValue = TryGetSavedValue(out var saved) ? saved : defaultValue;
    }

    public event Action OnValueChangedOrSaved
    {
        // In the event accessors, value is the handler and hides the field of that name.
        add => onValueChangedOrSaved.Subscribe(value);
        remove => onValueChangedOrSaved.Unsubscribe(value);
    }

    public event Action<T> OnValueChanged
    {
        add => onValueChanged.Subscribe(value);
        remove => onValueChanged.Unsubscribe(value);
    }

    public event Action<T> OnValueSaved
    {
        add => onValueSaved.Subscribe(value);
        remove => onValueSaved.Unsubscribe(value);
    }

    public T Value
    {
        get => value;
        set
        {
            // Setting an equal value raises no events. Equality is decided by the comparer given
            // to the constructor.
            if (equalityComparer.Equals(this.value, value)) return;
            // The field is assigned before the events, so handlers that read Value see the new
            // one.
            this.value = value;
            onValueChanged.Invoke(value);
            onValueChangedOrSaved.Invoke();
        }
    }

    public T DefaultValue { get; private set; }

    public bool DiffersFromDefaultValue => !equalityComparer.Equals(value, DefaultValue);
    public bool DiffersFromSavedValue => !equalityComparer.Equals(value, cachedSavedValue);
    public bool HasSavedValue => TryGetSavedValue(out _);

    public static implicit operator T(ValueStore<T> store) => store.value;

    /// <summary>Changes the default value without changing the current one.</summary>
    public void SetDefaultValue(T newDefault) => DefaultValue = newDefault;

    public void ResetToDefaultValue(bool save)
    {
        Value = DefaultValue;
        if (save) Save();
    }

    public void ResetToSavedValue() => Value = cachedSavedValue;

    /// <summary>
    /// Saves the value. The events are raised even if this fails, so that the changed option takes effect. The value then still counts as
    /// unsaved.
    /// </summary>
    public void Save()
    {
        // The storage is asked to persist only if the entry was written; a failure of either step
        // counts as refused.
        wasRefused = !Write() || !storage.Save();
        if (wasRefused) EngineLog.Error($"The setting {name} could not be saved.");
        else cachedSavedValue = value;
        onValueSaved.Invoke(value);
        onValueChangedOrSaved.Invoke();
    }

    public void CatchUp()
    {
        // A refused value that still differs is newer than the stored one, so it is written
        // instead of being replaced. If it was set back in the meantime, the stored value is
        // loaded below.
        if (wasRefused && DiffersFromSavedValue)
        {
            Save();
            return;
        }

        // This must be evaluated before cachedSavedValue changes. With 5 in memory, 5 cached and 7
        // stored, the value becomes 7. With an unsaved 6 in memory, only the cached value becomes
        // 7 and the 6 stays.
        var isUntouched = !DiffersFromSavedValue;
        if (!TryGetSavedValue(out var saved) || equalityComparer.Equals(saved, cachedSavedValue)) return;
        cachedSavedValue = saved;
        if (!isUntouched) return;
        Value = saved;
        // The setter has raised only the change events, so listeners for saved values are told
        // here.
        onValueSaved.Invoke(value);
        onValueChangedOrSaved.Invoke();
    }

    /// <summary>Reads the saved value without changing the current one. Returns false if no value is saved.</summary>
    public bool TryGetSavedValue([MaybeNullWhen(false)] out T result)
    {
        // The most common types are handled separately to avoid boxing.
        result = default;
        if (typeof(T) == typeof(bool)) return Take(storage.TryGetBool(name, out var truth), truth, out result);
        if (typeof(T) == typeof(int)) return Take(storage.TryGetInt(name, out var number), number, out result);
        if (typeof(T) == typeof(float)) return Take(storage.TryGetFloat(name, out var measure), measure, out result);
        if (!storage.TryGetString(name, out var text) || text is null) return false;
        if (typeof(T) == typeof(string)) return Take(true, text, out result);
        try
        {
            // Enum.Parse throws an ArgumentException for an unknown name, which the catch turns
            // into false, so the constructor falls back to the default.
            result = typeof(T).IsEnum ? (T)Enum.Parse(typeof(T), text) : QuenbyJsonUtility.FromJson<T>(text);
            return result is not null;
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or InvalidCastException)
        {
            return false;
        }
    }

    public Type GetTypeOfValue() => typeof(T);
    public string GetValueAsString() => value?.ToString() ?? "";
    public object? GetValueAsObject() => value;

    public bool SetValueAsObject(object? value)
    {
        // Null is accepted only if T can be null: an int setting refuses it, a string setting
        // takes it. Nothing is converted, so a boxed short is refused by an int setting.
        if (value is not T && (value is not null || default(T) is not null)) return false;
        Value = (T)value!;
        return true;
    }

    public override string ToString() => $"[{name}] [Value: {value}] [Default: {DefaultValue}]";

    private bool Write()
    {
        // Null can't be stored as text, so its key is deleted. Deleting may report false for a key
        // that never existed, so the absence of the key also counts as success.
        if (value is null || (!writeDefaults && !DiffersFromDefaultValue)) return storage.TryDeleteKey(name) || !storage.HasKey(name);
        if (typeof(T) == typeof(bool)) return storage.SetBool(name, ReflectionUtility.SpecializeTypeUnsafe<T, bool>(value));
        if (typeof(T) == typeof(int)) return storage.SetInt(name, ReflectionUtility.SpecializeTypeUnsafe<T, int>(value));
        // Floats are stored with two decimal places, rounded towards 0.
        if (typeof(T) == typeof(float))
            return storage.SetFloat(name, (int)(ReflectionUtility.SpecializeTypeUnsafe<T, float>(value) * 100f) / 100f);
        // Enums are stored by name, so reordering members keeps saved values readable, but
        // renaming one doesn't.
        return storage.SetString(name, value is string or Enum ? value.ToString()! : QuenbyJsonUtility.ToJson(value));
    }

    private static bool Take<TStored>(bool found, TStored stored, [MaybeNullWhen(false)] out T result)
    {
        // The caller has checked that T is TStored, so the value only changes its static type and
        // isn't boxed on the way in.
        result = found ? ReflectionUtility.SpecializeTypeUnsafe<TStored, T>(stored) : default;
        return found;
    }
}
