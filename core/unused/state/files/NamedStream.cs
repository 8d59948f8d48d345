using System.IO;

namespace QuenbyCore.Persistence;

/// <summary>An open stream and the name under which it is kept.</summary>
public readonly record struct NamedStream(string Name, Stream Stream);
