using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq.Expressions;
using System.Reflection;

namespace Engine;

/// <summary>
/// Copies the serialised fields of one object into another of the same type, as fast as hand-written code:
/// for each type the assignments are compiled once.
/// </summary>
internal static class FieldCopier
{
    private static readonly ConcurrentDictionary<Type, Action<object, object>> Known = new();
    private static readonly Action<object, object> Nothing = static (_, _) => { };

    /// <summary>References to what is being copied at this moment lead to its copy; see
    /// <see cref="EngineObject.CopyInProgress"/>.</summary>
    public static void Copy(object from, object to) => Of(from.GetType())(from, to);

    /// <summary>Worth calling on a worker for the types that a level is going to need.</summary>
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

    /// <summary>The assignment of one field, in which plain values are taken as they are and everything else is followed.</summary>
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
