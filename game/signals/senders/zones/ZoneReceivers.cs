using System.Collections.Generic;
using Engine;

internal static class ZoneReceivers
{
    /// <summary>Returns the receivers on a zone's parent, and on further parents up to the given depth.</summary>
    public static ITriggerable[] Of(Transform? parent, int depth = 1)
    {
        var found = new List<ITriggerable>();
        for (; parent is not null && depth > 0; depth--, parent = parent.Parent) parent.GetAll(found);
        return [.. found];
    }
}
