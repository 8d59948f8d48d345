/*
 * Holds templates and counts in a plain list, which is handed to preloading as it is.
 */
using System.Collections.Generic;

namespace QuenbyCore.Managers.ObjectPool;

public sealed class TemplateObjectPoolPreloader : ObjectPoolPreloader
{
    public List<PreloaderContainer> objectsToPreload = [];
    public override List<PreloaderContainer> GetObjectsToPreload() => objectsToPreload;
}
