using System;
using System.Collections.Generic;
using System.IO;
using System.Threading;
using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// The values that the device keeps for the game, save games included. Any thread may ask and set; one after another writes
/// them to disk, also when two copies of the game run.
/// </summary>
public static class Preferences
{
    /// <summary>Guards the fields below; nobody holds it while the disk works.</summary>
    private static readonly Lock Gate = new();

    /// <summary>Held by the one who writes.</summary>
    private static readonly Lock Turn = new();

    // What has been set since the last write; nothing for what was deleted.
    private static readonly Dictionary<string, PreferenceValue?> changes = [];
    private static Dictionary<string, PreferenceValue>? values;
    private static PreferencesFile? file;

    /// <summary>Another program keeps the file to itself: what is known here is only what has been set since the start.</summary>
    private static bool isUnread;

    private static volatile bool haveArrived;
    private static bool isFlushWanted;
    private static Task flushing = Task.CompletedTask;

    static Preferences() => CleanStart.Register(Forget);

    /// <summary>Between two frames: another program had kept the file to itself, and now it has been read.</summary>
    public static event Action? Arrived;

    /// <summary>Another program keeps the file to itself since the start. Nobody waits for the answer.</summary>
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

    /// <summary>A damaged file was set aside, in this run or an earlier one, with all values that it held.</summary>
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

    /// <summary>The text, or the default when there is none or the value is a number.</summary>
    public static string? GetText(string key, string? defaultValue = "") => Find(key) is { Text: { } text } ? text : defaultValue;

    /// <summary>The number, or the default when there is none or the value is a text.</summary>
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

    /// <summary>Whether it is known here what the file holds. If another program keeps it to itself, this waits some seconds.</summary>
    public static bool AreKnown()
    {
        lock (Gate)
        {
            _ = Values;
            if (!isUnread) return true;
        }

        return Refresh();
    }

    /// <summary>Takes in what other running copies of the game have written. False while another program keeps the file to itself.</summary>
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
    /// Writes everything to disk: afterwards the file holds the new values, after a failure or a crash the old ones. Raises an
    /// <see cref="IOException"/> when it cannot be written.
    /// </summary>
    public static void Flush() => Change(null);

    /// <summary>The same in one stroke with a change of several values, which sees what other
    /// copies of the game have written by now.</summary>
    public static void Change(Action? change)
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
                TakeIn(target.ReadNews());
                change?.Invoke();
                Write(target);
            }
        }
    }

    /// <summary>The same beside the game, once this frame has ended: who sets thirty options in a frame
    /// writes the file once. A failure is logged.</summary>
    public static void FlushSoon()
    {
        isFlushWanted = true;
        if (!GameLoop.InFrame) EndFrame();
    }

    /// <summary>Does something while nobody writes.</summary>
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

    /// <summary>Flushes, and logs a failure in one sentence.</summary>
    internal static bool TryFlush()
    {
        try
        {
            Flush();
            return true;
        }
        catch (IOException error)
        {
            EngineLog.Error($"The settings could not be saved: {error.Message}");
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
                EngineLog.Error($"The preferences can't be read now. Whoever needs them tries again: {error.Message}");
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

    /// <summary>What others have written counts, but for what has been changed here since.</summary>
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
            // Still unwritten, unless there is something newer.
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
