using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>Says which copies are made before the game needs them.</summary>
public abstract class ObjectPoolPreloader : DataAsset
{
    public abstract List<PreloaderContainer> GetObjectsToPreload();

    /// <summary>A template and how many free copies of it there shall be.</summary>
    [Serializable]
    public struct PreloaderContainer(EngineObject template, int numberToPreload)
    {
        public EngineObject template = template;
        public int numberToPreload = numberToPreload;
    }
}
