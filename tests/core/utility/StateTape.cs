using System.IO;
using QuenbyCore.State;

namespace QuenbyCore.Tests.Utility;

/// <summary>Passes the saved state of one object to another.</summary>
internal sealed class StateTape
{
    public MemoryStreamStateWriter Writer { get; } = new();

    public IReader Reader => new BinaryStateReader(new MemoryStream(Writer.ToArray()));

    public int Length => Writer.ToArray().Length;
}
