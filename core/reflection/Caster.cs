using System.Runtime.CompilerServices;

namespace QuenbyCore.Reflection.Unsafe;

/// <summary>Reinterprets a value as another type without conversion, check or boxing.</summary>
public static class Caster
{
    /// <summary>The types must be equal or have the same size.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static TResult CastUnsafe<TSource, TResult>(TSource target) =>
        // Unsafe.BitCast can't be used, because it checks the sizes even in generic code paths that are never executed.
        System.Runtime.CompilerServices.Unsafe.As<TSource, TResult>(ref target);
}
