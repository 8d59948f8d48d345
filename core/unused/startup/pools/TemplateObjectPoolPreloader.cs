using System.Collections.Generic;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>An authored list of copies to make.</summary>
public sealed class TemplateObjectPoolPreloader : ObjectPoolPreloader
{
    public List<PreloaderContainer> objectsToPreload = [];
    public override List<PreloaderContainer> GetObjectsToPreload() => objectsToPreload;
}
