using System;
using System.IO;
using QuenbyCore.State;
using Xunit;

namespace Vimbrel.Tests.Kit;

/// <summary>The saved state of a single object.</summary>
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

    /// <summary>Returns all values as text, so that a failed comparison shows the type and position of a difference.</summary>
    public string Tell() => new MemoryStreamStateReader(Bytes).Analyze();

    /// <summary>Loads the state into an object. Fails if the object doesn't read all bytes.</summary>
    public void LoadInto(IState thing)
    {
        var reader = new BinaryStateReader(new MemoryStream(Bytes));
        thing.SetState(reader);
        Assert.Equal(Bytes.Length, reader.Position);
    }
}
