using System;
using System.Reflection;
using System.Runtime.CompilerServices;
using QuenbyCore.Reflection.Unsafe;

namespace QuenbyCore.Reflection;

/// <summary>Finds types by name and tells which can be cast to which.</summary>
public static partial class ReflectionUtility
{
    /// <summary>Finds a type whose module is called like the first part of its name.</summary>
    public static Type? GetType(string qualifiedName) => GetType(qualifiedName, qualifiedName.Split('.')[0]);

    public static Type? GetType(string qualifiedName, string assembly)
    {
        try
        {
            return Type.GetType(qualifiedName + "," + assembly);
        }
        catch (Exception error) when (error is ArgumentException or System.IO.IOException or BadImageFormatException or TypeLoadException)
        {
            // Stored names can be anything, also no name at all.
            return null;
        }
    }

    /// <summary>Whether a value can be assigned, or cast by an operator of one of the two types.</summary>
    public static bool IsCastableTo(this Type from, Type to) =>
        to.IsAssignableFrom(from)
        || IsCastDefined(to, static method => method.GetParameters()[0].ParameterType, _ => from, false)
        || IsCastDefined(from, _ => to, static method => method.ReturnType, true);

    /// <summary>Hands a generic value on as the type that a test has shown it to be.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static TResult SpecializeTypeUnsafe<TSource, TResult>(TSource target) => Caster.CastUnsafe<TSource, TResult>(target);

    private static bool IsCastDefined(Type type, Func<MethodInfo, Type> baseType, Func<MethodInfo, Type> derivedType, bool lookInBase)
    {
        var scope = BindingFlags.Public | BindingFlags.Static | (lookInBase ? BindingFlags.FlattenHierarchy : BindingFlags.DeclaredOnly);
        foreach (var method in type.GetMethods(scope))
            if (method.Name is "op_Implicit" or "op_Explicit" && baseType(method).IsAssignableFrom(derivedType(method))) return true;
        return false;
    }
}
