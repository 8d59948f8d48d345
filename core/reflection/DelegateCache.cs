using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>All accessors made so far. The first use looks for those that were written ahead of time.</summary>
internal static class DelegateCache
{
    private static readonly HashSet<Assembly> LoadedAssemblies = [];

    static DelegateCache() => Add(Array.FindAll(AppDomain.CurrentDomain.GetAssemblies(), CanHoldAccessors));

    public static Dictionary<MethodKey, Delegate> CachedDelegates { get; } = [];

    /// <summary>Looks for them now, or the first call by name would in the middle of play.</summary>
    public static void Prepare()
    {
    }

    public static void Add(Assembly[] assemblies)
    {
        LoadedAssemblies.UnionWith(assemblies);
        foreach (var (key, accessor) in new DelegateFinder(assemblies).GetDelegates()) CachedDelegates[key] = accessor;
    }

    // Only who refers to this module can use its attribute; libraries are never opened.
    private static bool CanHoldAccessors(Assembly assembly)
    {
        var own = typeof(DelegateCache).Assembly;
        return assembly == own || (!assembly.IsDynamic && assembly.GetReferencedAssemblies().Any(name => name.Name == own.GetName().Name));
    }
}
