/*
 * Keeps settings as keys and values in memory and mirrors them in an INI file of the product. The
 * first access through Settings, or a call of Initialize, loads the file; after that, reading,
 * changing and deleting keys touch only memory. SaveInternal turns all settings into text and
 * replaces the file, while DeleteAllInternal drops them and deletes the file. Derived classes can
 * supply other streams for loading and saving by overriding the two stream methods.
 */
using System;
using System.Collections.Generic;
using System.IO;

namespace QuenbyCore.Persistence;

/// <summary>Settings in a text file, which is read on first use and always written completely.</summary>
public class FileSystemStorage(string productName, DataLocality locality) : Storage
{
    public const string LOCAL_CONFIG_FILE_NAME = "Config.cfg";
    public const string ROAMING_CONFIG_FILE_NAME = "RoamingConfig.cfg";

    private INI ini = new();
    private bool initialized;

    /// <summary>
    /// A name set after loading doesn't cause another read; the settings in memory are then saved
    /// under the new name.
    /// </summary>
    public virtual string FileName { get; set; } = locality == DataLocality.Roaming ? ROAMING_CONFIG_FILE_NAME : LOCAL_CONFIG_FILE_NAME;

    private INI Settings
    {
        get
        {
            Initialize();
            return ini;
        }
    }

    public override bool Initialize()
    {
        if (initialized) return true;
        // Set before reading, so the file is read at most once, even if reading fails.
        initialized = true;
        try
        {
            // By default, a missing file yields an empty stream; null means that opening an
            // existing one failed.
            if (GetReadStream() is not { } stream) return true;
            using var reader = new StreamReader(stream, PersistenceFileUtility.STRING_ENCODING);
            ini.ParseINI(reader);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // If the file can't be read, all settings have their default values.
        }

        return true;
    }

    public override IEnumerable<string> GetKeys() => Settings.GetKeys();

    protected virtual Stream? GetReadStream() =>
        PersistenceFileUtility.TryGetConfigReadStream(productName, FileName, out var stream) ? stream : null;
    protected virtual Stream? GetWriteStream() =>
        PersistenceFileUtility.TryGetConfigWriteStream(productName, FileName, out var stream) ? stream : null;

    // The file itself contains the keys.
    protected override bool SetKeyStoreKey(string key) => true;
    protected override bool RemoveKeyStoreKey(string key) => true;

    protected override bool SetStringInternal(string key, string value) => Settings.SetKey(key, value);
    protected override bool TryDeleteKeyInternal(string key) => Settings.Delete(key);
    protected override bool HasKeyInternal(string key) => Settings.HasKey(key);
    protected override bool TryGetStringInternal(string key, out string? value) => Settings.TryGetValue(key, out value);

    protected override bool SaveInternal()
    {
        // The Settings property reads the file before its first use. Otherwise, writing would delete the existing settings.
        var text = Settings.ToINIString();
        try
        {
            if (GetWriteStream() is not { } stream) return false;
            using var writer = new StreamWriter(stream, PersistenceFileUtility.STRING_ENCODING);
            writer.Write(text);
            // Closing flushes the text and, with the default stream, replaces the file, so an I/O
            // error at that moment still leads to false.
            writer.Close();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    protected override bool DeleteAllInternal()
    {
        ini = new INI();
        // Keeps the next access from loading the old settings again if the file couldn't be
        // deleted.
        initialized = true;
        return PersistenceFileUtility.DeleteConfig(productName, FileName);
    }
}
