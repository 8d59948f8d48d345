using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// Copies the serialized fields of an object to another one of the same type, with assignments that are compiled once per type.
/// </summary>
internal static class FieldCopier
{
    private static readonly ConcurrentDictionary<Type, Action<object, object>> Known = new();
    private static readonly Action<object, object> Nothing = static (_, _) => { };

    /// <summary>
    /// Copies all serialized fields. References to objects that are currently being copied are redirected to their copy; see
    /// <see cref="EngineObject.CopyInProgress"/>.
    /// </summary>
    public static void Copy(object from, object to) => Of(from.GetType())(from, to);

    /// <summary>
    /// Returns the compiled copy function of a type. Can be called early on a worker thread, so that the compilation doesn't delay a level.
    /// </summary>
    public static Action<object, object> Of(Type type) => Known.GetOrAdd(type, static type => Compile(type));

    private static Action<object, object> Compile(Type type)
    {
        var fields = Fields.Of(type);
        var hasCallbacks = typeof(IFieldCallbacks).IsAssignableFrom(type);
        if (fields.Length == 0 && !hasCallbacks) return Nothing;

        ParameterExpression fromObject = Expression.Parameter(typeof(object)), toObject = Expression.Parameter(typeof(object));
        ParameterExpression from = Expression.Variable(type), to = Expression.Variable(type);
        var steps = new List<Expression>
        {
            Expression.Assign(from, Expression.Convert(fromObject, type)),
            Expression.Assign(to, Expression.Convert(toObject, type)),
        };
        if (hasCallbacks) steps.Add(Expression.Call(from, typeof(IFieldCallbacks).GetMethod(nameof(IFieldCallbacks.BeforeWriting))!));
        foreach (var field in fields) steps.Add(CopyField(field, from, to));
        if (hasCallbacks) steps.Add(Expression.Call(to, typeof(IFieldCallbacks).GetMethod(nameof(IFieldCallbacks.AfterReading))!));
        return Expression.Lambda<Action<object, object>>(Expression.Block([from, to], steps), fromObject, toObject).Compile();
    }

    /// <summary>
    /// Returns an expression that copies a field's value. Simple values are assigned directly, all others are copied recursively.
    /// </summary>
    public static Expression CopyField(SerializedField field, Expression from, Expression to)
    {
        MemberExpression source = Expression.Field(from, field.Info), target = Expression.Field(to, field.Info);
        if (field.Type.IsArray) return Expression.Assign(target, Call(nameof(ValueCopier<int>.CopyArray), field, source));
        if (field.IsCollection) return Expression.Assign(target, Call(nameof(ValueCopier<int>.CopyList), field, source, target));
        return Expression.Assign(target, ValueCopiers.IsSimple(field.Type) ? source : Call(nameof(ValueCopier<int>.Copy), field, source));
    }

    private static MethodCallExpression Call(string name, SerializedField field, params Expression[] arguments) =>
        Expression.Call(typeof(ValueCopier<>).MakeGenericType(field.ElementType)
            .GetMethod(name, BindingFlags.Static | BindingFlags.Public)!, arguments);
}
