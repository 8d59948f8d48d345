using System.Collections.Generic;

namespace QuenbyCore.Managers.ObjectPool;

/// <summary>A configured list of templates to copy in advance.</summary>
public sealed class TemplateObjectPoolPreloader : ObjectPoolPreloader
{
    public List<PreloaderContainer> objectsToPreload = [];
    public override List<PreloaderContainer> GetObjectsToPreload() => objectsToPreload;
}
