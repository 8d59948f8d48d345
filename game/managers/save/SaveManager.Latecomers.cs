using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Handles components that are inactive when their level is loaded. Their saved state is restored when they are activated; until then, it
/// is copied unchanged to each new save. If a component has no saved state yet, the hero's death resets it to the state that it had after
/// its activation.
/// </summary>
public sealed partial class SaveManager
{
    /// <summary>The inactive components of the current level. Replaced for each level, because identifiers are reused there.</summary>
    private Latecomers latecomers = new();

    /// <summary>Whether the level contains a component with this identifier that hasn't been activated yet.</summary>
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
        this.Warning(
            "The save contains states of objects that no longer exist in {0}. They are ignored. Identifiers: {1}.",
            SceneManager.Scene, string.Join(", ", retired));
        foreach (var id in retired) chunk.Remove(id);
    }

    private void NoteAwoken(StateBehaviour thing)
    {
        if (latecomers.Asleep.Remove(thing.Identifier, out var block)) latecomers.Awoken.Add((thing, block));
        else if (HasLoadedLevel) latecomers.New.Add(thing);
    }

    /// <summary>
    /// Restores the state of the components that were activated in this frame. Called at the end of the frame, when these components are
    /// initialized but not yet visible.
    /// </summary>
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
        /// <summary>Identifiers of all components that have existed in the level, active or not.</summary>
        public HashSet<short> Placed { get; } = [];

        /// <summary>The saved states of components that haven't been activated yet, by the component's identifier.</summary>
        public Dictionary<short, byte[]> Asleep { get; } = [];

        /// <summary>The components that were activated in this frame and have a saved state, together with this state.</summary>
        public List<(StateBehaviour Thing, byte[] Block)> Awoken { get; } = [];

        /// <summary>Components activated in this frame without a saved state.</summary>
        public List<StateBehaviour> New { get; } = [];

        /// <summary>
        /// Initial states of the components that had no saved state when they were activated, stored at the end of their first frame. When
        /// the hero dies, these components are reset to these states.
        /// </summary>
        public Dictionary<short, byte[]> FirstBlocks { get; } = [];
    }
}
