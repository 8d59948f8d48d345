using System.Globalization;
using System.Runtime.InteropServices;
using Engine;

namespace QuenbyCore.PlayScript;

/// <summary>A value of the expression language together with its type.</summary>
[StructLayout(LayoutKind.Explicit)]
public readonly partial struct PlayScriptValue
{
    // The fields share the same memory; the type determines which one is valid.
    [FieldOffset(0)] private readonly bool booleanValue;
    [FieldOffset(0)] private readonly int int32Value;
    [FieldOffset(0)] private readonly float singleValue;
    [FieldOffset(0)] private readonly Vector2 vector2Value;
    [FieldOffset(0)] private readonly Vector3 vector3Value;
    [FieldOffset(0)] private readonly Vector4 vector4Value;
    [FieldOffset(16)] private readonly PlayScriptValueType type;

    public PlayScriptValue(bool value) : this() => (booleanValue, type) = (value, PlayScriptValueType.Bool);
    public PlayScriptValue(int value) : this() => (int32Value, type) = (value, PlayScriptValueType.Int);
    public PlayScriptValue(float value) : this() => (singleValue, type) = (value, PlayScriptValueType.Float);
    public PlayScriptValue(Vector2 value) : this() => (vector2Value, type) = (value, PlayScriptValueType.Vector2);
    public PlayScriptValue(Vector3 value) : this() => (vector3Value, type) = (value, PlayScriptValueType.Vector3);
    public PlayScriptValue(Vector4 value) : this() => (vector4Value, type) = (value, PlayScriptValueType.Vector4);

    /// <summary>Converts a .NET value. Unsupported types result in an empty value.</summary>
    public PlayScriptValue(object? value) => this = value switch
    {
        bool boolean => new PlayScriptValue(boolean),
        int int32 => new PlayScriptValue(int32),
        float single => new PlayScriptValue(single),
        Vector2 vector2 => new PlayScriptValue(vector2),
        Vector3 vector3 => new PlayScriptValue(vector3),
        Vector4 vector4 => new PlayScriptValue(vector4),
        _ => default,
    };

    public PlayScriptValueType Type => type;

    public bool BooleanValue => type == PlayScriptValueType.Bool ? booleanValue : throw CannotGive(PlayScriptValueType.Bool);
    public int Int32Value => type == PlayScriptValueType.Int ? int32Value : throw CannotGive(PlayScriptValueType.Int);

    /// <summary>Integers are converted.</summary>
    public float SingleValue => type switch
    {
        PlayScriptValueType.Float => singleValue,
        PlayScriptValueType.Int => int32Value,
        _ => throw CannotGive(PlayScriptValueType.Float),
    };

    /// <summary>The value as an integer, without its fraction.</summary>
    public int GetCastInt32Value => type switch
    {
        PlayScriptValueType.Int => int32Value,
        PlayScriptValueType.Float => (int)singleValue,
        _ => throw CannotGive(PlayScriptValueType.Int),
    };

    public Vector2 Vector2Value => type == PlayScriptValueType.Vector2 ? vector2Value : throw CannotGive(PlayScriptValueType.Vector2);
    public Vector3 Vector3Value => type == PlayScriptValueType.Vector3 ? vector3Value : throw CannotGive(PlayScriptValueType.Vector3);
    public Vector4 Vector4Value => type == PlayScriptValueType.Vector4 ? vector4Value : throw CannotGive(PlayScriptValueType.Vector4);

    public object Value => type switch
    {
        PlayScriptValueType.Bool => booleanValue,
        PlayScriptValueType.Int => int32Value,
        PlayScriptValueType.Float => singleValue,
        PlayScriptValueType.Vector2 => vector2Value,
        PlayScriptValueType.Vector3 => vector3Value,
        PlayScriptValueType.Vector4 => vector4Value,
        _ => throw CannotGive(PlayScriptValueType.None),
    };

    /// <summary>Returns the value as readable text. Floats use the current culture, vectors don't.</summary>
    public string ToValueString() => type switch
    {
        PlayScriptValueType.Bool => ToString(booleanValue),
        PlayScriptValueType.Int => int32Value.ToString(CultureInfo.InvariantCulture),
        PlayScriptValueType.Float => singleValue.ToString(CultureInfo.CurrentCulture),
        PlayScriptValueType.Vector2 => vector2Value.ToString("F2", CultureInfo.InvariantCulture),
        PlayScriptValueType.Vector3 => vector3Value.ToString("F2", CultureInfo.InvariantCulture),
        PlayScriptValueType.Vector4 => vector4Value.ToString("F2", CultureInfo.InvariantCulture),
        _ => type.ToString(),
    };

    public override string ToString() => ToValueString();
    public static string ToString(bool value) => value ? "true" : "false";

    private PlayScriptValueInvalidCastException CannotGive(PlayScriptValueType desired) => new(type, desired);
}
