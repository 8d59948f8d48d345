using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>The cache of all member accessors. Initialized with the precompiled accessors on first use.</summary>
internal static class DelegateCache
{
    private static readonly HashSet<Assembly> LoadedAssemblies = [];

    static DelegateCache() => Add(Array.FindAll(AppDomain.CurrentDomain.GetAssemblies(), CanHoldAccessors));

    public static Dictionary<MethodKey, Delegate> CachedDelegates { get; } = [];

    /// <summary>
    /// Searches for the precompiled accessors on first use of this class. Called early, so that this doesn't happen during play.
    /// </summary>
    public static void Prepare()
    {
    }

    public static void Add(Assembly[] assemblies)
    {
        LoadedAssemblies.UnionWith(assemblies);
        foreach (var (key, accessor) in new DelegateFinder(assemblies).GetDelegates()) CachedDelegates[key] = accessor;
    }

    // Only assemblies that reference this one can contain precompiled accessors, so no others are searched.
    private static bool CanHoldAccessors(Assembly assembly)
    {
        var own = typeof(DelegateCache).Assembly;
        return assembly == own || (!assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(name => name.Name == own.GetName().Name));
    }
}
