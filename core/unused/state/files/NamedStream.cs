using System.IO;

namespace QuenbyCore.Persistence;

/// <summary>An open stream and its name.</summary>
public readonly record struct NamedStream(string Name, Stream Stream);
