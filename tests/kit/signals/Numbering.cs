using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Tests.Kit;

/// <summary>Assigns identifiers in test scenes, as the content build does for levels.</summary>
public static class Numbering
{
    /// <summary>Gives every saved object of the scene that is being built its own identifier.</summary>
    public static void Number()
    {
        var things = new List<IIdentifiable>();
        short last = 0;
        foreach (var root in Scenes.ForNewObjects.Roots)
        {
            root.GetAllInChildren(things, includeInactive: true);
            foreach (var thing in things)
                if (thing.Identifier >= 0) thing.Identifier = ++last;
        }
    }
}
