using System.Collections.Generic;
using Engine;

internal static class ZoneReceivers
{
    /// <summary>Whoever listens on the parent of a zone.</summary>
    public static ITriggerable[] Of(Transform? parent)
    {
        if (parent is null) return [];
        var found = new List<ITriggerable>();
        parent.GetAll(found);
        return [.. found];
    }
}
