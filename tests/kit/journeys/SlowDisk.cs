using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using QuenbyCore.Async;
using QuenbyCore.Persistence;

namespace Vimbrel.Tests.Kit;

/// <summary>A store on a disk that takes its time, and fails when the test says so. It outlives the games that write to it.</summary>
public sealed class SlowDisk() : SaveData("Vimbrel", 7)
{
    private readonly List<(int Due, Action Finish)> work = [];
    private int frame;

    public override string Name => nameof(SlowDisk);

    /// <summary>What would be there after a power cut.</summary>
    public Dictionary<string, (SaveDataHeader Header, byte[] Data)> Files { get; } = [];

    /// <summary>Frames that the next piece of work takes.</summary>
    public int Delay { get; set; }

    public bool FailsToWrite { get; set; }

    /// <summary>Another program keeps it to itself.</summary>
    public bool IsBusy { get; set; }

    public override bool IsHeld => IsBusy;

    /// <summary>One frame of the game has passed.</summary>
    public void Step()
    {
        frame++;
        foreach (var (due, finish) in work.Where(piece => piece.Due <= frame).ToArray())
        {
            work.Remove((due, finish));
            finish();
        }
    }

    /// <summary>Whatever is under way ends at once.</summary>
    public void Finish()
    {
        foreach (var (_, finish) in work) finish();
        work.Clear();
    }

    /// <summary>The machine has lost its power: whatever had not ended never happened.</summary>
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
