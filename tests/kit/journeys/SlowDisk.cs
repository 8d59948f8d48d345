using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QuenbyCore.Async;
using QuenbyCore.Persistence;

namespace Vimbrel.Tests.Kit;

/// <summary>A save store that simulates a slow or failing disk. It keeps its files across restarts.</summary>
public sealed class SlowDisk() : SaveData("Vimbrel", 7)
{
    private readonly List<(int Due, Action Finish)> work = [];
    private int frame;

    public override string Name => nameof(SlowDisk);

    /// <summary>The completely written files, which would survive a power failure.</summary>
    public Dictionary<string, (SaveDataHeader Header, byte[] Data)> Files { get; } = [];

    /// <summary>Frames that each new operation takes.</summary>
    public int Delay { get; set; }

    public bool FailsToWrite { get; set; }

    /// <summary>Whether another program has locked the files.</summary>
    public bool IsBusy { get; set; }

    public override bool IsHeld => IsBusy;

    /// <summary>Advances the disk by one frame.</summary>
    public void Step()
    {
        frame++;
        foreach (var (due, finish) in work.Where(piece => piece.Due <= frame).ToArray())
        {
            work.Remove((due, finish));
            finish();
        }
    }

    /// <summary>Completes all pending operations immediately.</summary>
    public void Finish()
    {
        foreach (var (_, finish) in work) finish();
        work.Clear();
    }

    /// <summary>Simulates a power failure: discards all pending operations.</summary>
    public void Cut() => work.Clear();

    public override AsyncResult<bool> SaveOverwriteAsync(SaveDataHeader header, MemoryStream stream)
    {
        var data = stream.ToArray();
        var fails = FailsToWrite;
        return Later(() =>
        {
            if (!fails) Files[header.Identifier!] = (header, data);
            return !fails;
        });
    }

    public override AsyncResult<MemoryStream> LoadAsync(string identifier) =>
        Later(() => Files.TryGetValue(identifier, out var file)
            ? new MemoryStream(file.Data, 0, file.Data.Length, writable: true, publiclyVisible: true) : null);

    public override AsyncResult<SaveDataHeader> GetHeaderAsync(string identifier) =>
        Later(() => !IsBusy && Files.TryGetValue(identifier, out var file) ? file.Header : null);
    public override AsyncResult<SaveDataHeader[]> GetHeadersAsync(string? user) =>
        Later(() => Files.Values.Select(static file => file.Header).ToArray());
    public override AsyncResult<bool> ExistsAsync(string identifier) => Later(() => Files.ContainsKey(identifier));
    public override AsyncResult<bool> DeleteAsync(string identifier) => Later(() => Files.Remove(identifier));

    private SemaphoreAsyncResult<T> Later<T>(Func<T?> finish)
    {
        var result = new SemaphoreAsyncResult<T>();
        if (Delay == 0) result.Complete(finish());
        else work.Add((frame + Delay, () => result.Complete(finish())));
        return result;
    }
}
