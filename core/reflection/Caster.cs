using System.Runtime.CompilerServices;

namespace QuenbyCore.Reflection.Unsafe;

/// <summary>Reads a value's storage as another type, without conversion, check or boxing.</summary>
public static class Caster
{
    /// <summary>For pairs that a type test has shown to be one type, or of one size.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static TResult CastUnsafe<TSource, TResult>(TSource target) =>
        // Not the size-checked cast: generic callers are built for unequal pairs too, behind a test that fails.
        System.Runtime.CompilerServices.Unsafe.As<TSource, TResult>(ref target);
}
