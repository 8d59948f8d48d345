using System;
using System.Reflection;
using System.Runtime.CompilerServices;
using QuenbyCore.Reflection.Unsafe;

namespace QuenbyCore.Reflection;

/// <summary>Finds types by name and checks whether types can be cast.</summary>
public static partial class ReflectionUtility
{
    /// <summary>Finds a type whose assembly has the same name as the first part of its namespace.</summary>
    public static Type? GetType(string qualifiedName) => GetType(qualifiedName, qualifiedName.Split('.')[0]);

    public static Type? GetType(string qualifiedName, string assembly)
    {
        try
        {
            return Type.GetType(qualifiedName + "," + assembly);
        }
        catch (Exception error) when (error is ArgumentException or System.IO.IOException or BadImageFormatException or TypeLoadException)
        {
            // Type names in saved data can be invalid or empty.
            return null;
        }
    }

    /// <summary>
    /// Returns whether a value of one type can be assigned to the other type, or converted by a cast operator of either type.
    /// </summary>
    public static bool IsCastableTo(this Type from, Type to) =>
        to.IsAssignableFrom(from)
        || IsCastDefined(to, static method => method.GetParameters()[0].ParameterType, _ => from, false)
        || IsCastDefined(from, _ => to, static method => method.ReturnType, true);

    /// <summary>Returns a generic value as a specific type without any check.</summary>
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
