using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Scenes made in code that can be loaded by name, as those in bundles can.</summary>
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
            room();
            yield return 1f;
        }
    }
}
