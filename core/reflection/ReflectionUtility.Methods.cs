using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>Finds methods that are marked with an attribute.</summary>
public static partial class ReflectionUtility
{
    private const BindingFlags OwnPublicStatic = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>The methods of a module that carry the attribute themselves; listed anew, type by type, whenever they are walked.</summary>
    public static IEnumerable<MethodInfo> GetMethodsWithAttribute<TAttribute>(this Assembly assembly, BindingFlags flags = OwnPublicStatic)
        where TAttribute : Attribute =>
        LoadableTypes(assembly).SelectMany(type => type.GetMethods(flags))
            .Where(static method => method.IsDefined(typeof(TAttribute), false));

    /// <summary>Takes over the accessors that these modules bring along.</summary>
    public static void CacheCompiledDelegates(Assembly[] assemblies) => DelegateCache.Add(assemblies);

    // One type that cannot be loaded must not take the others with it.
    private static Type[] LoadableTypes(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException error)
        {
            return [.. error.Types.OfType<Type>()];
        }
    }
}
