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

    /// <summary>Whether somebody isn't awake of whom the level's save speaks, or who has never been awake.</summary>
    internal bool IsAsleep(short id) => IdentifiableManager.Get<IIdentifiable>(id) is null
        && (idToChunk.TryGetValue((int)SceneManager.Scene, out var chunk) && chunk.HasId(id)
            || Array.Exists(SceneObjectUtility.FindComponentsInScene<PingableStateBehaviour>(Scenes.Active),
                thing => thing.Identifier == id));

    private void NoteSleepers(SaveChunk? chunk)
    {
        asleep.Clear();
        awoken.Clear();
        if (chunk is null) return;
        foreach (var (id, limit) in chunk.IdToLimit)
            if (id > 0 && limit.count > 0 && IdentifiableManager.Get<IIdentifiable>(id) is null)
                asleep.Add(id, chunk.MemoryStream.GetBuffer().AsSpan((int)limit.index, (int)limit.count).ToArray());
    }

    private void NoteAwoken(StateBehaviour thing)
    {
        if (asleep.Remove(thing.Identifier, out var block)) awoken.Add((thing, block));
    }

    /// <summary>With the frame's end, when it has started as a whole, and before anybody sees it.</summary>
    private void TellAwoken()
    {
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
    }
}
