using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// What sleeps when its level is loaded knows nothing of the save. It is told as soon as it wakes, and until then its block goes from
/// save to save as it is. If no snapshot knows it yet, a death makes it as it was when it woke.
/// </summary>
public sealed partial class SaveManager
{
    /// <summary>Of the open level: in the next one the same numbers mean other things.</summary>
    private Latecomers latecomers = new();

    /// <summary>Whether it stands in the level and isn't awake, or has never been.</summary>
    internal bool IsAsleep(short id) => latecomers.Placed.Contains(id) && IdentifiableManager.Get<IIdentifiable>(id) is null;

    private void NotePlaced()
    {
        foreach (var thing in SceneObjectUtility.FindComponentsInScene<StateBehaviour>(Scenes.Active))
            latecomers.Placed.Add(thing.Identifier);
    }

    private void NoteSleepers(SaveChunk? chunk)
    {
        latecomers.Asleep.Clear();
        latecomers.Awoken.Clear();
        if (chunk is null) return;
        var retired = new List<short>();
        foreach (var (id, limit) in chunk.IdToLimit)
        {
            if (id <= 0 || limit.count == 0 || IdentifiableManager.Get<IIdentifiable>(id) is not null) continue;
            if (latecomers.Placed.Contains(id))
                latecomers.Asleep.Add(id, chunk.MemoryStream.GetBuffer().AsSpan((int)limit.index, (int)limit.count).ToArray());
            else retired.Add(id);
        }

        if (retired.Count == 0) return;
        this.Warning("{0} has no place any more for what is saved under {1}.", SceneManager.Scene, string.Join(", ", retired));
        foreach (var id in retired) chunk.Remove(id);
    }

    private void NoteAwoken(StateBehaviour thing)
    {
        if (latecomers.Asleep.Remove(thing.Identifier, out var block)) latecomers.Awoken.Add((thing, block));
        else if (HasLoadedLevel) latecomers.New.Add(thing);
    }

    /// <summary>With the frame's end, when it has started as a whole, and before anybody sees it.</summary>
    private void TellAwoken()
    {
        while (latecomers.New is [.., var thing])
        {
            latecomers.New.RemoveAt(latecomers.New.Count - 1);
            if (!IsSaved(thing)) continue;
            var writer = new MemoryStreamStateWriter();
            thing.GetState(writer);
            latecomers.FirstBlocks[thing.Identifier] = writer.ToArray();
        }

        if (latecomers.Awoken.Count == 0) return;
        foreach (var (thing, block) in latecomers.Awoken)
            if (IsSaved(thing)) Tell(thing, block);
        latecomers.Awoken.Clear();
        onTold.Invoke();
    }

    private static void Tell(StateBehaviour thing, byte[] block)
    {
        try
        {
            thing.SetState(new MemoryStreamStateReader(block) { Context = thing });
        }
        catch (Exception error)
        {
            thing.Error("Exception while loading {0}: {1}", $"id {thing.Identifier}", error);
        }
    }

    private sealed class Latecomers
    {
        /// <summary>The numbers of everything that has stood in the level since it opened, awake or not.</summary>
        public HashSet<short> Placed { get; } = [];

        /// <summary>The saved blocks of things that have not woken yet.</summary>
        public Dictionary<short, byte[]> Asleep { get; } = [];

        /// <summary>Things that have woken in this frame, with their saved blocks.</summary>
        public List<(StateBehaviour Thing, byte[] Block)> Awoken { get; } = [];

        /// <summary>Things that have woken in this frame, and were in no save.</summary>
        public List<StateBehaviour> New { get; } = [];

        /// <summary>How each of those was at the end of its first frame.</summary>
        public Dictionary<short, byte[]> FirstBlocks { get; } = [];
    }
}
