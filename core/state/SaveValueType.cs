namespace QuenbyCore.State;

/// <summary>The type tag at the start of each saved value. Save games contain the numbers, so they must never change.</summary>
public enum SaveValueType : byte
{
    Bool = 0,
    Byte = 1,
    Char = 2,
    Decimal = 3,
    Double = 4,
    Float = 5,
    Int = 6,
    Long = 7,
    SByte = 8,
    Short = 9,
    String = 10,
    UInt = 11,
    ULong = 12,
    UShort = 13,
    Vector2 = 14,
    Vector3 = 15,
    Vector4 = 16,
    Matrix = 17,
    Color = 18,
    ColorHDR = 19,
    Quaternion = 20,
    Rect = 21,
    Type = 22,
}
