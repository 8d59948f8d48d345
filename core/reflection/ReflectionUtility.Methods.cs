using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>Finds methods marked with an attribute.</summary>
public static partial class ReflectionUtility
{
    private const BindingFlags OwnPublicStatic = BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Returns the methods of an assembly that are marked with the attribute. Each enumeration searches the assembly again.
    /// </summary>
    public static IEnumerable<MethodInfo> GetMethodsWithAttribute<TAttribute>(this Assembly assembly, BindingFlags flags = OwnPublicStatic)
        where TAttribute : Attribute =>
        LoadableTypes(assembly).SelectMany(type => type.GetMethods(flags))
            .Where(static method => method.IsDefined(typeof(TAttribute), false));

    public static void CacheCompiledDelegates(Assembly[] assemblies) => DelegateCache.Add(assemblies);

    // A type that can't be loaded must not prevent the others from being found.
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
