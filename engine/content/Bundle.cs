using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A packed file of assets, opened through <see cref="PackagedData"/>.</summary>
public sealed class Bundle : EngineObject
{
    internal Bundle()
    {
    }

    /// <summary>The full lower-case paths of all assets, always in the same order.</summary>
    public IReadOnlyList<string> AssetNames => throw new NotImplementedException();

    /// <summary>The asset of a type by its full path or file name, with or without extension, in any case; nothing when there is none.</summary>
    public T? Get<T>(string name) where T : EngineObject => throw new NotImplementedException();

    /// <summary>All assets of a type in the order of <see cref="AssetNames"/>.</summary>
    public T[] GetAll<T>() where T : EngineObject => throw new NotImplementedException();

    /// <summary>Closes the bundle; the objects that came from it go along, or stay.</summary>
    public void Unload(bool withLoadedObjects) => throw new NotImplementedException();
}
