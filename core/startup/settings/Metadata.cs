using System;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>What the makers of a build or a scene note down for the game to read.</summary>
[Serializable]
public sealed class Metadata : MetadataBase
{
    [Serialized] private SerializableStorage storage = new();

    protected override Storage Storage => storage;
}
