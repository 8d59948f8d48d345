using System.IO;
using QuenbyCore.State;

namespace QuenbyCore.Tests.Utility;

/// <summary>What one object writes and another reads.</summary>
internal sealed class StateTape
{
    public MemoryStreamStateWriter Writer { get; } = new();

    /// <summary>Reads from the beginning of what has been written so far.</summary>
    public IReader Reader => new BinaryStateReader(new MemoryStream(Writer.ToArray()));

    public int Length => Writer.ToArray().Length;
}
