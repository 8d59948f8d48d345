using System;
using Engine;

namespace QuenbyCore.PlayScript;

/// <summary>Which types go together, and how the program's own types translate.</summary>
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

    // The most general comes first: what takes any value takes numbers.
    private static readonly (Type Native, PlayScriptValueType Type)[] AssignerOrder =
    [
        (typeof(float), PlayScriptValueType.Float), (typeof(int), PlayScriptValueType.Int), (typeof(bool), PlayScriptValueType.Bool),
        (typeof(Vector4), PlayScriptValueType.Vector4), (typeof(Vector3), PlayScriptValueType.Vector3),
        (typeof(Vector2), PlayScriptValueType.Vector2),
    ];

    /// <summary>The type under which an operator takes two operands together; none when they do not fit.</summary>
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

    /// <summary>All that a parameter of this type accepts.</summary>
    public static PlayScriptValueType GetAssignableTo(PlayScriptValueType parameter) => parameter switch
    {
        PlayScriptValueType.Float => Scalars,
        PlayScriptValueType.Bool or PlayScriptValueType.Int or PlayScriptValueType.Vector2 or PlayScriptValueType.Vector3
            or PlayScriptValueType.Vector4 => parameter,
        _ => PlayScriptValueType.None,
    };

    public static bool IsAssignableFrom(PlayScriptValueType parameter, PlayScriptValueType argument) =>
        Contains(parameter, argument) || (Contains(parameter, PlayScriptValueType.Float) && Contains(argument, PlayScriptValueType.Int));

    /// <summary>Whether a parameter of this type can take some value of the language.</summary>
    public static bool IsAssignableTo(Type native) => Array.Exists(AssignerOrder, known => native.IsAssignableFrom(known.Native));

    /// <summary>Whether the language can hold what a member of this type answers.</summary>
    public static bool IsAssignableFrom(Type native) => Array.Exists(AssigneeOrder, known => known.Native.IsAssignableFrom(native));

    /// <summary>The type that holds values of a native one.</summary>
    public static PlayScriptValueType GetAssigneeType(Type native)
    {
        foreach (var (known, type) in AssigneeOrder)
            if (known.IsAssignableFrom(native)) return type;
        throw Unknown(native);
    }

    /// <summary>The type of the values that a native one receives.</summary>
    public static PlayScriptValueType GetAssignerType(Type native)
    {
        foreach (var (known, type) in AssignerOrder)
            if (native.IsAssignableFrom(known)) return type;
        throw Unknown(native);
    }

    private static NotSupportedException Unknown(Type native) => new($"Can not convert {native.Name} to PlayScriptValueType");
}
