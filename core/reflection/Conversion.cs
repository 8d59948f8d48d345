using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Reflection;

/// <summary>Finds and calls implicit conversion operators. The result is cached for each pair of types.</summary>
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

    /// <summary>
    /// Returns whether the types are equal or an implicit conversion operator exists. Inheritance doesn't count as a conversion.
    /// </summary>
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

    /// <summary>Returns the conversion operator, preferably one declared by the destination type.</summary>
    public static MethodInfo? GetImplicitConversionMethod(Type originType, Type destinationType) =>
        FindOperator(destinationType, originType, destinationType) ?? FindOperator(originType, originType, destinationType);

    // Searched by return type, because a type can declare several operators with the same parameter type.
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

    /// <summary>Adds conversions without an operator: static methods of this class marked with <see cref="ConversionMethod"/>.</summary>
    private static void AddClassConversionMethods(Dictionary<TypeMapping, SingleParameterFunctionCaller?> mappingToCaller)
    {
        foreach (var method in typeof(Conversion).GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static))
        {
            if (!method.IsDefined(typeof(ConversionMethod), false) || method.ReturnType == typeof(void)) continue;
            if (method.GetParameters() is [var only])
                mappingToCaller.TryAdd(new TypeMapping(only.ParameterType, method.ReturnType), new SingleParameterFunctionCaller(method));
        }
    }

    public readonly record struct TypeMapping(Type Origin, Type Destination)
    {
        public override int GetHashCode() => Origin.GetHashCode() ^ Destination.GetHashCode();
    }

    /// <summary>Calls a conversion with a reusable argument array.</summary>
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
