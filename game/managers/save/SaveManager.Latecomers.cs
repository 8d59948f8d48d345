using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// What sleeps when its level is loaded knows nothing of the save. It is told as soon as it wakes, and until then its block goes from
/// save to save as it is.
/// </summary>
public sealed partial class SaveManager
{
    private readonly Dictionary<short, byte[]> asleep = [];
    private readonly List<(StateBehaviour Thing, byte[] Block)> awoken = [];

    /// <summary>The numbers of all that has stood in the level since it opened, awake or not.</summary>
    private readonly HashSet<short> placed = [];

    /// <summary>Whether it stands in the level and isn't awake, or has never been.</summary>
    internal bool IsAsleep(short id) => placed.Contains(id) && IdentifiableManager.Get<IIdentifiable>(id) is null;

    private void NotePlaced()
    {
        foreach (var thing in SceneObjectUtility.FindComponentsInScene<StateBehaviour>(Scenes.Active)) placed.Add(thing.Identifier);
    }

    private void NoteSleepers(SaveChunk? chunk)
    {
        asleep.Clear();
        awoken.Clear();
        if (chunk is null) return;
        var retired = new List<short>();
        foreach (var (id, limit) in chunk.IdToLimit)
        {
            if (id <= 0 || limit.count == 0 || IdentifiableManager.Get<IIdentifiable>(id) is not null) continue;
            if (placed.Contains(id))
                asleep.Add(id, chunk.MemoryStream.GetBuffer().AsSpan((int)limit.index, (int)limit.count).ToArray());
            else retired.Add(id);
        }

        if (retired.Count == 0) return;
        this.Warning("{0} has no place any more for what is saved under {1}.", SceneManager.Scene, string.Join(", ", retired));
        foreach (var id in retired) chunk.Remove(id);
    }

    /// <summary>The numbers mean others from now on.</summary>
    private void ForgetSleepers()
    {
        asleep.Clear();
        awoken.Clear();
        placed.Clear();
    }

    private void NoteAwoken(StateBehaviour thing)
    {
        if (asleep.Remove(thing.Identifier, out var block)) awoken.Add((thing, block));
    }

    /// <summary>With the frame's end, when it has started as a whole, and before anybody sees it.</summary>
    private void TellAwoken()
    {
        if (awoken.Count == 0) return;
        foreach (var (thing, block) in awoken)
        {
            if (!IsSaved(thing)) continue;
            try
            {
                thing.SetState(new MemoryStreamStateReader(block) { Context = thing });
            }
            catch (Exception error)
            {
                thing.Error("Exception while loading {0}: {1}", $"id {thing.Identifier}", error);
            }
        }

        awoken.Clear();
        onTold.Invoke();
    }
}
