using System.Collections.Generic;
using Engine;

internal static class ZoneReceivers
{
    /// <summary>Whoever listens on the parent of a zone, and on as many objects above as the depth says.</summary>
    public static ITriggerable[] Of(Transform? parent, int depth = 1)
    {
        var found = new List<ITriggerable>();
        for (; parent is not null && depth > 0; depth--, parent = parent.Parent) parent.GetAll(found);
        return [.. found];
    }
}
