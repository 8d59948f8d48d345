/*
 * Maps names to actions that build a scene; FindScene wraps the matching action as scene content,
 * or returns null for an unknown name.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Provides scenes made in code, which load by name like scenes from bundles.</summary>
internal sealed class RoomsByName : ISceneSource
{
    private readonly Dictionary<string, Action> rooms = [];

    public void Add(string name, Action room) => rooms[name] = room;
    public ISceneContent? FindScene(string name) => rooms.TryGetValue(name, out var room) ? new Content(room) : null;

    private sealed class Content(Action room) : ISceneContent
    {
        public void Read()
        {
        }

        public IEnumerable<float> Make()
        {
            // As Make is an iterator, the room is built only when the caller starts enumerating.
            room();
            yield return 1f;
        }
    }
}
