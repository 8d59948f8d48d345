using System;
using Engine;

namespace QuenbyCore.PlayScript;

/// <summary>Defines which types are compatible and how they correspond to .NET types.</summary>
public static class PlayScriptValueTypeUtility
{
    private const PlayScriptValueType Scalars = PlayScriptValueType.Int | PlayScriptValueType.Float;
    private const PlayScriptValueType Vectors = PlayScriptValueType.Vector2 | PlayScriptValueType.Vector3 | PlayScriptValueType.Vector4;

    private static readonly (Type Native, PlayScriptValueType Type)[] AssigneeOrder =
    [
        (typeof(bool), PlayScriptValueType.Bool), (typeof(int), PlayScriptValueType.Int), (typeof(float), PlayScriptValueType.Float),
        (typeof(Vector2), PlayScriptValueType.Vector2), (typeof(Vector3), PlayScriptValueType.Vector3),
        (typeof(Vector4), PlayScriptValueType.Vector4),
    ];

    // The types are tried in this order, and the first one that a parameter accepts is used. Numbers come first, so that a parameter of
    // type object is treated as a number.
    private static readonly (Type Native, PlayScriptValueType Type)[] AssignerOrder =
    [
        (typeof(float), PlayScriptValueType.Float), (typeof(int), PlayScriptValueType.Int), (typeof(bool), PlayScriptValueType.Bool),
        (typeof(Vector4), PlayScriptValueType.Vector4), (typeof(Vector3), PlayScriptValueType.Vector3),
        (typeof(Vector2), PlayScriptValueType.Vector2),
    ];

    /// <summary>Returns the type in which an operator combines two operands, or None if they are incompatible.</summary>
    public static PlayScriptValueType Combine(PlayScriptValueType left, PlayScriptValueType right) =>
        left == right ? left
        : (left, right) is (PlayScriptValueType.Int, PlayScriptValueType.Float) or (PlayScriptValueType.Float, PlayScriptValueType.Int)
        ? PlayScriptValueType.Float
        : PlayScriptValueType.None;

    public static PlayScriptValueType Combine(PlayScriptValue left, PlayScriptValue right) => Combine(left.Type, right.Type);

    public static bool IsScalar(PlayScriptValueType type) => Contains(Scalars, type);
    public static bool IsScalar(PlayScriptValue value) => IsScalar(value.Type);
    public static bool IsVector(PlayScriptValueType type) => Contains(Vectors, type);
    public static bool IsVector(PlayScriptValue value) => IsVector(value.Type);
    public static bool Contains(PlayScriptValueType mask, PlayScriptValueType type) => (mask & type) != 0;

    /// <summary>Returns all types that a parameter of the given type accepts.</summary>
    public static PlayScriptValueType GetAssignableTo(PlayScriptValueType parameter) => parameter switch
    {
        PlayScriptValueType.Float => Scalars,
        PlayScriptValueType.Bool or PlayScriptValueType.Int or PlayScriptValueType.Vector2 or PlayScriptValueType.Vector3
            or PlayScriptValueType.Vector4 => parameter,
        _ => PlayScriptValueType.None,
    };

    public static bool IsAssignableFrom(PlayScriptValueType parameter, PlayScriptValueType argument) =>
        Contains(parameter, argument) || (Contains(parameter, PlayScriptValueType.Float) && Contains(argument, PlayScriptValueType.Int));

    /// <summary>Returns whether a parameter of the given .NET type accepts any value of the language.</summary>
    public static bool IsAssignableTo(Type native) => Array.Exists(AssignerOrder, known => native.IsAssignableFrom(known.Native));

    /// <summary>Returns whether values of the given .NET type can be converted to the language.</summary>
    public static bool IsAssignableFrom(Type native) => Array.Exists(AssigneeOrder, known => known.Native.IsAssignableFrom(native));

    /// <summary>Returns the type that represents values of the given .NET type.</summary>
    public static PlayScriptValueType GetAssigneeType(Type native)
    {
        foreach (var (known, type) in AssigneeOrder)
            if (known.IsAssignableFrom(native)) return type;
        throw Unknown(native);
    }

    /// <summary>Returns the type of the values that a parameter of the given .NET type accepts.</summary>
    public static PlayScriptValueType GetAssignerType(Type native)
    {
        foreach (var (known, type) in AssignerOrder)
            if (native.IsAssignableFrom(known)) return type;
        throw Unknown(native);
    }

    private static NotSupportedException Unknown(Type native) => new($"Can not convert {native.Name} to PlayScriptValueType");
}
