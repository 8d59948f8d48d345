using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>Finds and calls the implicit conversions that types declare; each pair of types is searched once.</summary>
public static class Conversion
{
    private static Dictionary<TypeMapping, SingleParameterFunctionCaller?>? mappingToCaller;

    private static Dictionary<TypeMapping, SingleParameterFunctionCaller?> MappingToCaller
    {
        get
        {
            if (mappingToCaller is not null) return mappingToCaller;
            mappingToCaller = [];
            AddClassConversionMethods(mappingToCaller);
            return mappingToCaller;
        }
    }

    /// <summary>True for one and the same type, or when an implicit operator leads from one to the other. A
    /// base class is no conversion.</summary>
    public static bool CanConvert(Type origin, Type destination) =>
        origin == destination || GetImplicitConversionCaller(origin, destination) is not null;

    public static T? Convert<T>(object? value)
    {
        if (value is null) return default;
        if (value is T already) return already;
        if (GetImplicitConversionCaller(value.GetType(), typeof(T)) is not { } caller)
            throw new InvalidCastException("Can not convert value");
        return caller.InvokeStatic(value) is T converted ? converted : throw new InvalidCastException("Can not convert value");
    }

    public static SingleParameterFunctionCaller? GetImplicitConversionCaller(Type origin, Type destination)
    {
        var mapping = new TypeMapping(origin, destination);
        if (MappingToCaller.TryGetValue(mapping, out var caller)) return caller;
        caller = CreateImplicitConversionCaller(origin, destination);
        MappingToCaller.Add(mapping, caller);
        return caller;
    }

    public static SingleParameterFunctionCaller? CreateImplicitConversionCaller(Type origin, Type destination) =>
        GetImplicitConversionMethod(origin, destination) is { } method ? new SingleParameterFunctionCaller(method) : null;

    /// <summary>The operator to the destination: the destination's own comes before the origin's.</summary>
    public static MethodInfo? GetImplicitConversionMethod(Type originType, Type destinationType) =>
        FindOperator(destinationType, originType, destinationType) ?? FindOperator(originType, originType, destinationType);

    // Searched by result: a type may declare several operators for one origin, which a search by parameter cannot tell apart.
    private static MethodInfo? FindOperator(Type declaringType, Type origin, Type destination)
    {
        MethodInfo? wider = null;
        foreach (var method in declaringType.GetMethods(BindingFlags.Public | BindingFlags.Static))
        {
            if (method.Name != "op_Implicit" || method.ReturnType != destination) continue;
            var parameter = method.GetParameters()[0].ParameterType;
            if (parameter == origin) return method;
            if (parameter.IsAssignableFrom(origin)) wider ??= method;
        }

        return wider;
    }

    /// <summary>Adds conversions that no operator expresses: static methods of this class that carry
    /// <see cref="ConversionMethod"/>.</summary>
    private static void AddClassConversionMethods(Dictionary<TypeMapping, SingleParameterFunctionCaller?> mappingToCaller)
    {
        foreach (var method in typeof(Conversion).GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static))
        {
            if (!method.IsDefined(typeof(ConversionMethod), false) || method.ReturnType == typeof(void)) continue;
            if (method.GetParameters() is [var only])
                mappingToCaller.TryAdd(new TypeMapping(only.ParameterType, method.ReturnType), new SingleParameterFunctionCaller(method));
        }
    }

    /// <summary>From which type to which.</summary>
    public readonly record struct TypeMapping(Type Origin, Type Destination)
    {
        public override int GetHashCode() => Origin.GetHashCode() ^ Destination.GetHashCode();
    }

    /// <summary>Calls a conversion, reusing its argument array.</summary>
    public struct SingleParameterFunctionCaller(MethodInfo function)
    {
        private object?[]? parameterArray;

        public MethodInfo Function { get; } = function;
        private object?[] ParameterArray => parameterArray ??= new object?[1];

        public object? InvokeStatic(object parameter) => Invoke(null, parameter);

        public object? Invoke(object? obj, object parameter)
        {
            ParameterArray[0] = parameter;
            return Function.Invoke(obj, BindingFlags.DoNotWrapExceptions, null, ParameterArray, null);
        }
    }

    /// <summary>Marks a static method of <see cref="Conversion"/> as a conversion.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    public sealed class ConversionMethod : Attribute;
}
