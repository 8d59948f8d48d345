using System;
using System.Collections.Generic;
using System.IO;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Xunit;

namespace QuenbyCore.Tests.Identifiable;

/// <summary>The saved state of a whole scene in one stream, with each object's range.</summary>
internal sealed class SavedLevel
{
    private readonly MemoryStream chunk = new();
    private readonly Dictionary<short, StateLimit> limits = [];

    /// <summary>Saves the state of the active scene.</summary>
    public SavedLevel()
    {
        var writer = new MemoryStreamStateWriter(chunk);
        foreach (var thing in IdentifiableManager.StateBehaviours)
        {
            var start = chunk.Position;
            writer.Context = thing;
            thing.GetState(writer);
            limits.Add(thing.Identifier, new StateLimit((uint)start, (uint)(chunk.Position - start)));
        }
    }

    public int Count => limits.Count;

    /// <summary>Overwrites a few random bytes, as on a failing disk.</summary>
    public void Damage(Random random)
    {
        var bytes = chunk.GetBuffer().AsSpan(0, (int)chunk.Length);
        for (var i = 0; i < 8; i++) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
    }

    /// <summary>Loads the state of each object in the active scene. Undamaged objects must read all of their bytes.</summary>
    public void Load(bool isWhole = true)
    {
        var bounds = new ReferenceStateLimit();
        var reader = new LimitedMemoryStreamReader(chunk, bounds);
        foreach (var thing in IdentifiableManager.StateBehaviours.ToArray())
        {
            bounds.Read(limits[thing.Identifier]);
            chunk.Position = bounds.Index;
            reader.Context = thing;
            thing.SetState(reader);
            Assert.True(!isWhole || bounds.IsAtStateEnd(chunk.Position), thing.ToString());
            Assert.True(chunk.Position <= bounds.Index + bounds.Count, thing.ToString());
        }
    }
}
