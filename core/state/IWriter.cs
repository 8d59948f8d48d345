using Engine;

namespace QuenbyCore.State;

/// <summary>
/// Writes the values of a saved object. The methods for arrays log an error, write nothing and return false if the array is null.
/// </summary>
public interface IWriter
{
    void Write(double value);
    bool Write(double[]? buffer);
    void Write(ulong value);
    bool Write(ulong[]? buffer);
    void Write(uint value);
    bool Write(uint[]? buffer);
    void Write(ushort value);
    bool Write(ushort[]? buffer);
    void Write(string? value);
    bool Write(string[]? buffer);
    void Write(float value);
    bool Write(float[]? buffer);
    void Write(sbyte value);
    bool Write(sbyte[]? buffer);
    void Write(long value);
    bool Write(long[]? buffer);
    void Write(int value);
    bool Write(int[]? buffer);
    void Write(decimal value);
    bool Write(decimal[]? buffer);
    void Write(char value);
    bool Write(char[]? buffer);
    bool Write(char[]? buffer, int index, int count);
    void Write(byte value);
    bool Write(byte[]? buffer);
    bool Write(byte[]? buffer, int index, int count);
    void Write(bool value);

    /// <summary>
    /// Writes a whole array of booleans, eight to a byte. Each byte has its own type information, so the array must be read with the
    /// reader's overload for whole arrays.
    /// </summary>
    bool Write(bool[]? buffer);

    /// <summary>
    /// Writes booleans without type information, eight per byte. The reader must read them with the overload that also takes an index and a
    /// count.
    /// </summary>
    bool Write(bool[]? buffer, int index, int count);

    void Write(short value);
    bool Write(short[]? buffer);
    void Write(Vector2 value);
    bool Write(Vector2[]? buffer);
    void Write(Vector3 value);
    bool Write(Vector3[]? buffer);
    void Write(Vector4 value);
    bool Write(Vector4[]? buffer);
    void Write(Matrix4x4 value);
    bool Write(Matrix4x4[]? buffer);
    void Write(Color value);
    bool Write(Color[]? buffer);
    void Write(Color32 value);
    bool Write(Color32[]? buffer);
    void Write(Quaternion value);
    bool Write(Quaternion[]? buffer);
    void Write(Rect value);
    bool Write(Rect[]? buffer);

    // Writes integers as a smaller type. A value out of range is logged and truncated to its low bits.
    void WriteSByte(int value);
    bool WriteSByte(int[]? buffer);
    void WriteByte(int value);
    bool WriteByte(int[]? buffer);
    void WriteInt16(int value);
    bool WriteInt16(int[]? buffer);
    void WriteUInt16(int value);
    bool WriteUInt16(int[]? buffer);

    // Most of the following methods take four floats, for callers that store vectors, colours, rectangles and rotations in this form.
    void WriteVector2(Vector4 value);
    bool WriteVector2(Vector4[]? buffer);
    void WriteVector3(Vector4 value);
    bool WriteVector3(Vector4[]? buffer);
    void WriteColor(Vector4 value);
    void WriteColorHDR(Color value);
    bool WriteColor(Vector4[]? buffer);
    void WriteRect(Vector4 value);
    bool WriteRect(Vector4[]? buffer);
    void WriteQuaternion(Vector4 value);
    bool WriteQuaternion(Vector4[]? buffer);

    /// <summary>Adds no type information.</summary>
    void Write(IState state);
}
