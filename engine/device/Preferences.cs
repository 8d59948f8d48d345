using System;
using System.Collections.Generic;
using System.IO;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// Persistent values on this device, including saves. Can be used on any thread, and by several running instances of the game.
/// </summary>
public static class Preferences
{
    /// <summary>Protects the values in memory. Never held during file operations.</summary>
    private static readonly Lock Gate = new();

    /// <summary>Held while the file is being read or written.</summary>
    private static readonly Lock Turn = new();

    // Values that have changed since the last write; null for deleted ones.
    private static readonly Dictionary<string, PreferenceValue?> changes = [];
    private static Dictionary<string, PreferenceValue>? values;
    private static PreferencesFile? file;

    /// <summary>
    /// Whether the file couldn't be read yet, because another program has locked it or the disk has a problem. Only values set since the
    /// start are then available.
    /// </summary>
    private static bool isUnread;

    private static volatile bool haveArrived;
    private static bool isFlushWanted;
    private static Task flushing = Task.CompletedTask;

    static Preferences() => CleanStart.Register(Forget);

    /// <summary>Raised between two frames when the preferences file, which couldn't be read at the start, has been read.</summary>
    public static event Action? Arrived;

    /// <summary>
    /// Whether the preferences are still unknown, because their file couldn't be read since the start. Returns immediately.
    /// </summary>
    public static bool AreMissing
    {
        get
        {
            lock (Gate)
            {
                _ = Values;
                return isUnread;
            }
        }
    }

    /// <summary>
    /// Whether a damaged file was found and renamed, in this run or an earlier one. Values that weren't in its backup are then lost.
    /// </summary>
    public static bool WereDamaged
    {
        get
        {
            lock (Gate)
            {
                _ = Values;
                return file!.HasSetAside;
            }
        }
    }

    public static bool Has(string key) => Find(key) is not null;

    /// <summary>Returns a text, or the default if the key doesn't exist or contains a number.</summary>
    public static string? GetText(string key, string? defaultValue = "") => Find(key) is { Text: { } text } ? text : defaultValue;

    /// <summary>Returns a number, or the default if the key doesn't exist or contains a text.</summary>
    public static int GetInt(string key, int defaultValue = 0) => Find(key) is { Text: null, Number: var number } ? number : defaultValue;

    public static void SetText(string key, string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        Set(key, new PreferenceValue(value, 0));
    }

    public static void SetInt(string key, int value) => Set(key, new PreferenceValue(null, value));

    public static void Delete(string key)
    {
        lock (Gate)
            if (Values.Remove(key)) changes[key] = null;
    }

    /// <summary>Returns whether the file has been read. Waits for some seconds if this isn't possible at the moment.</summary>
    public static bool AreKnown()
    {
        lock (Gate)
        {
            _ = Values;
            if (!isUnread) return true;
        }

        return Refresh();
    }

    /// <summary>Reads changes by other running instances. Returns false if the file can't be read at the moment.</summary>
    public static bool Refresh()
    {
        lock (Gate) _ = Values;
        lock (Turn)
        {
            try
            {
                TakeIn(file!.ReadNews());
                return true;
            }
            catch (IOException)
            {
                return false;
            }
        }
    }

    /// <summary>
    /// Writes all changes to the file. After a failure or crash, the file still has its previous content. Throws an
    /// <see cref="IOException"/> if writing fails.
    /// </summary>
    public static void Flush() => Change(null);

    /// <summary>
    /// Runs an action that changes several values, and writes them in a single step. It sees the latest values of other running instances.
    /// </summary>
    /// <param name="replacesUnreadable">
    /// Whether the player has agreed to lose the old values if the disk can't read them. Their files are then renamed.
    /// </param>
    public static void Change(Action? change, bool replacesUnreadable = false)
    {
        lock (Turn)
        {
            PreferencesFile target;
            lock (Gate)
            {
                if (change is null && changes.Count == 0) return;
                _ = Values;
                target = file!;
            }

            using (target.Reserve())
            {
                TakeIn(target.ReadNews(replacesUnreadable));
                change?.Invoke();
                Write(target);
            }
        }
    }

    /// <summary>
    /// Writes all changes in the background after this frame, so that many changes cause only one write. A failure is logged.
    /// </summary>
    public static void FlushSoon()
    {
        isFlushWanted = true;
        if (!GameLoop.InFrame) EndFrame();
    }

    /// <summary>Runs an action that must not overlap with writing the preferences file.</summary>
    internal static void Rest(Action work)
    {
        lock (Turn) work();
    }

    internal static void EndFrame()
    {
        if (haveArrived)
        {
            haveArrived = false;
            Arrived?.Invoke();
        }

        if (!isFlushWanted || !flushing.IsCompleted) return;
        isFlushWanted = false;
        if (GameLoop.Host.WorksInBackground) flushing = Task.Run(TryFlush);
        else TryFlush();
    }

    /// <summary>Writes all changes. Logs an error and returns false on failure.</summary>
    internal static bool TryFlush()
    {
        try
        {
            Flush();
            return true;
        }
        catch (IOException error)
        {
            EngineLog.Error($"The preferences can't be saved: {error.Message}");
            return false;
        }
    }

    private static Dictionary<string, PreferenceValue> Values
    {
        get
        {
            if (values is not null) return values;
            file = new PreferencesFile(Path.Combine(GameLoop.Host.DataFolder, "preferences"));
            try
            {
                return values = file.Read();
            }
            catch (IOException error)
            {
                EngineLog.Error($"The preferences can't be read: {error.Message.TrimEnd('.')}. The game will try again.");
                isUnread = true;
                return values = [];
            }
        }
    }

    private static PreferenceValue? Find(string key)
    {
        lock (Gate) return Values.TryGetValue(key, out var value) ? value : null;
    }

    private static void Set(string key, PreferenceValue value)
    {
        lock (Gate)
        {
            if (Values.TryGetValue(key, out var old) && old == value) return;
            Values[key] = value;
            changes[key] = value;
        }
    }

    /// <summary>Replaces the values by newly read ones, except for unwritten local changes.</summary>
    private static void TakeIn(Dictionary<string, PreferenceValue>? news)
    {
        lock (Gate)
        {
            haveArrived |= isUnread;
            isUnread = false;
            if (news is null) return;
            foreach (var (key, value) in changes)
            {
                if (value is { } set) news[key] = set;
                else news.Remove(key);
            }

            values = news;
        }
    }

    private static void Write(PreferencesFile target)
    {
        Dictionary<string, PreferenceValue> all;
        Dictionary<string, PreferenceValue?> written;
        lock (Gate)
        {
            if (changes.Count == 0) return;
            all = new(Values);
            written = new(changes);
            changes.Clear();
        }

        try
        {
            target.Write(all);
        }
        catch
        {
            // The write has failed, so its values are marked as unwritten again, unless changed meanwhile.
            lock (Gate)
                foreach (var (key, value) in written) changes.TryAdd(key, value);
            throw;
        }
    }

    private static void Forget()
    {
        lock (Gate)
        {
            changes.Clear();
            values = null;
            file = null;
            isUnread = false;
        }

        Arrived = null;
        haveArrived = isFlushWanted = false;
        flushing = Task.CompletedTask;
    }
}
