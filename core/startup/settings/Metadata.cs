using System;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Key-value data that a build or scene provides to the game.</summary>
[Serializable]
public sealed class Metadata : MetadataBase
{
    [Serialized] private SerializableStorage storage = new();

    protected override Storage Storage => storage;
}
