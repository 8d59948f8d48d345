using Engine;

namespace QuenbyCore.State;

/// <summary>
/// Takes the values of a saveable object. Single values always succeed; a missing array is logged, writes nothing
/// and answers false.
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

    /// <summary>Eight booleans to a byte, each byte a value of its own; read back by the whole-array form.</summary>
    bool Write(bool[]? buffer);

    /// <summary>Eight booleans to a bare byte; read back by the ranged form.</summary>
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

    // Narrowing writes: a value out of range is logged and cut to its low bits.
    void WriteSByte(int value);
    bool WriteSByte(int[]? buffer);
    void WriteByte(int value);
    bool WriteByte(int[]? buffer);
    void WriteInt16(int value);
    bool WriteInt16(int[]? buffer);
    void WriteUInt16(int value);
    bool WriteUInt16(int[]? buffer);

    // For callers that hold vectors, colours, rectangles and rotations as four floats.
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

    /// <summary>Lets the state write its own values here; adds nothing itself.</summary>
    void Write(IState state);
}
