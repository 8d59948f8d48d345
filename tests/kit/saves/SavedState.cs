using System;
using System.IO;
using QuenbyCore.State;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>One object's block as it lies in a save.</summary>
public sealed class SavedState
{
    private SavedState(byte[] bytes) => Bytes = bytes;

    public byte[] Bytes { get; }

    public static SavedState Of(IState thing)
    {
        var writer = new MemoryStreamStateWriter();
        thing.GetState(writer);
        return new SavedState(writer.ToArray());
    }

    public static SavedState Write(Action<IWriter> write)
    {
        var writer = new MemoryStreamStateWriter();
        write(writer);
        return new SavedState(writer.ToArray());
    }

    /// <summary>All values as text, so that a difference is told by its place and kind.</summary>
    public string Tell() => new MemoryStreamStateReader(Bytes).Analyze();

    /// <summary>Gives the state to a thing, which has to read all of it.</summary>
    public void LoadInto(IState thing)
    {
        var reader = new BinaryStateReader(new MemoryStream(Bytes));
        thing.SetState(reader);
        Assert.Equal(Bytes.Length, reader.Position);
    }
}
