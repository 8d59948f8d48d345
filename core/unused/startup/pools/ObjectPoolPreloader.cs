using System;
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>Defines the templates that are copied before the game needs the copies.</summary>
public abstract class ObjectPoolPreloader : DataAsset
{
    public abstract List<PreloaderContainer> GetObjectsToPreload();

    [Serializable]
    public struct PreloaderContainer(EngineObject template, int numberToPreload)
    {
        public EngineObject template = template;
        public int numberToPreload = numberToPreload;
    }
}
