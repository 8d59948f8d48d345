using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Finds the game's own types by name, over all its modules.</summary>
public static class TypeLookup
{
    /// <summary>Every type of our own modules, all of which are loaded first.</summary>
    public static IReadOnlyList<Type> Own => throw new NotImplementedException();

    /// <summary>The type called "namespace.Class, Module", or nothing.</summary>
    public static Type? Find(string qualifiedName) => throw new NotImplementedException();
}
