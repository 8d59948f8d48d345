using System;
using System.Collections.Generic;
using System.Linq.Expressions;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Copies values of one type. References within the copied hierarchy are redirected to the copy; plain objects are duplicated.
/// </summary>
internal static class ValueCopier<T>
{
    private static readonly bool IsSimple = ValueCopiers.IsSimple(typeof(T));
    private static readonly bool IsReference = SerializedField.KindOf(typeof(T)) == FieldKind.Reference;
    private static readonly Func<T, T>? CopyStructure = !IsSimple && typeof(T).IsValueType ? CompileStructure() : null;

    public static T Copy(T value)
    {
        if (IsSimple || value is null) return value;
        if (IsReference) return Unsafe.As<EngineObject>(value).CopyInProgress is T copy ? copy : value;
        if (CopyStructure is not null) return CopyStructure(value);
        // Throws an exception before the stack overflows, in case an object contains itself.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        var created = Fields.Create(value.GetType());
        FieldCopier.Copy(value, created);
        return (T)created;
    }

    public static T[]? CopyArray(T[]? values)
    {
        if (values is null) return null;
        if (values.Length == 0) return [];
        var copy = new T[values.Length];
        if (IsSimple) values.CopyTo(copy, 0);
        else
            for (var i = 0; i < copy.Length; i++) copy[i] = Copy(values[i]);
        return copy;
    }

    /// <summary>
    /// Copies a list. If the constructor of the new object has already created a list, that list is filled instead of creating another one.
    /// </summary>
    public static List<T>? CopyList(List<T>? values, List<T>? copy)
    {
        if (values is null) return null;
        copy ??= new List<T>(values.Count);
        copy.Clear();
        if (IsSimple) copy.AddRange(values);
        else
            foreach (var value in values) copy.Add(Copy(value));
        return copy;
    }

    // Only serialized fields are copied. The others get their default values, as in a class.
    private static Func<T, T> CompileStructure()
    {
        ParameterExpression from = Expression.Parameter(typeof(T)), to = Expression.Variable(typeof(T));
        var steps = new List<Expression>();
        foreach (var field in Fields.Of(typeof(T))) steps.Add(FieldCopier.CopyField(field, from, to));
        steps.Add(to);
        return Expression.Lambda<Func<T, T>>(Expression.Block([to], steps), from).Compile();
    }
}
