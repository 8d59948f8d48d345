using Engine;

namespace QuenbyCore.State;

/// <summary>
/// Reads the values of a saved object in the order in which they were written. If a value is missing or has another type, the error is
/// logged and the type's default is returned; array methods return false (or 0) and leave the array unchanged.
/// </summary>
public interface IReader
{
    int Read(byte[]? buffer, int index, int count);
    int Read(char[]? buffer, int index, int count);
    int Read(bool[]? buffer, int index, int count);
    bool ReadBoolean();
    bool Read(bool[]? buffer);
    byte ReadByte();
    bool ReadByte(int[]? buffer);
    bool Read(byte[]? buffer);
    char ReadChar();
    bool Read(char[]? buffer);
    decimal ReadDecimal();
    bool Read(decimal[]? buffer);
    double ReadDouble();
    bool Read(double[]? buffer);
    short ReadInt16();
    bool ReadInt16(int[]? buffer);
    bool Read(short[]? buffer);
    int ReadInt32();
    bool Read(int[]? buffer);
    long ReadInt64();
    bool Read(long[]? buffer);
    sbyte ReadSByte();
    bool ReadSByte(int[]? buffer);
    bool Read(sbyte[]? buffer);
    float ReadSingle();
    bool Read(float[]? buffer);
    string? ReadString();
    bool Read(string[]? buffer);
    ushort ReadUInt16();
    bool ReadUInt16(int[]? buffer);
    bool Read(ushort[]? buffer);
    uint ReadUInt32();
    bool Read(uint[]? buffer);
    ulong ReadUInt64();
    bool Read(ulong[]? buffer);
    Vector2 ReadVector2();
    bool ReadVector2(Vector4[]? buffer);
    bool Read(Vector2[]? buffer);
    Vector3 ReadVector3();
    bool ReadVector3(Vector4[]? buffer);
    bool Read(Vector3[]? buffer);
    Vector4 ReadVector4();
    bool Read(Vector4[]? buffer);
    Matrix4x4 ReadMatrix();
    bool Read(Matrix4x4[]? buffer);
    Color ReadColor();
    Color ReadColorHDR();
    bool ReadColor(Vector4[]? buffer);
    bool Read(Color[]? buffer);
    Color32 ReadColor32();
    bool Read(Color32[]? buffer);
    Quaternion ReadQuaternion();
    bool ReadQuaternion(Vector4[]? buffer);
    bool Read(Quaternion[]? buffer);
    Rect ReadRect();
    bool ReadRect(Vector4[]? buffer);
    bool Read(Rect[]? buffer);
}
