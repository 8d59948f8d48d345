/*
 * Carries a newly created stream with its name; the receiver closes the stream.
 */
using System.IO;

namespace QuenbyCore.Persistence;

public readonly record struct NamedStream(string Name, Stream Stream);
