/*
 * Copies values to and from byte arrays as they lie in memory, without any header or type mark, so
 * the reader must know the type, offset and count of what was written. Single values are read
 * through To and arrays through ToArray; both compare the count with the size of the type before
 * they touch the bytes. Booleans are read as plain bytes and compared with 0, and text is
 * converted as UTF-8.
 */
using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Engine;

/// <summary>Converts values to little-endian bytes and back. A wrong number of bytes is logged and gives a neutral value.</summary>
public static class ByteHelper
{
    public const int BOOL_SIZE = 1;
    public const int INT_SIZE = 4;
    public const int FLOAT_SIZE = 4;
    public const int VECTOR2_SIZE = 8;
    public const int VECTOR3_SIZE = 12;
    public const int QUATERNION_SIZE = 16;

    /// <summary>Returns the bytes of a Boolean, number, vector or rotation.</summary>
    public static byte[] GetBytes<T>(T value) where T : unmanaged => GetBytes([value]);

    public static byte[] GetBytes<T>(T[] values) where T : unmanaged => MemoryMarshal.AsBytes<T>(values).ToArray();
    public static byte[] GetBytes(string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Reads a byte, so that every value except 0 counts as true. The type is passed along only to
    /// make the log name bool instead of byte. A wrong count gives 0 and thus false.
    /// </summary>
    public static bool ToBool(byte[] bytes, int offset, int count) => To<byte>(bytes, offset, count, 0, typeof(bool)) != 0;
    public static int ToInt(byte[] bytes, int offset, int count) => To(bytes, offset, count, -1);
    /// <summary>
    /// NaN is unequal even to itself, so callers must detect a wrong count with float.IsNaN, not
    /// with ==.
    /// </summary>
    public static float ToFloat(byte[] bytes, int offset, int count) => To(bytes, offset, count, float.NaN);
    public static string ToString(byte[] bytes, int offset, int count) => Encoding.UTF8.GetString(bytes, offset, count);
    public static Vector2 ToVector2(byte[] bytes, int offset, int count) => To(bytes, offset, count, Vector2.Zero);
    public static Vector3 ToVector3(byte[] bytes, int offset, int count) => To(bytes, offset, count, Vector3.Zero);
    public static Quaternion ToQuaterneon(byte[] bytes, int offset, int count) => To(bytes, offset, count, Quaternion.Identity);

    // Every byte except 0 means true; a raw copy would create invalid Booleans.
    public static bool[] ToBoolArray(byte[] bytes, int offset, int count) =>
        Array.ConvertAll(bytes[offset..(offset + count)], static value => value != 0);
    public static int[]? ToIntArray(byte[] bytes, int offset, int count) => ToArray<int>(bytes, offset, count);
    public static float[]? ToFloatArray(byte[] bytes, int offset, int count) => ToArray<float>(bytes, offset, count);
    public static Vector2[]? ToVector2Array(byte[] bytes, int offset, int count) => ToArray<Vector2>(bytes, offset, count);
    public static Vector3[]? ToVector3Array(byte[] bytes, int offset, int count) => ToArray<Vector3>(bytes, offset, count);
    public static Quaternion[]? ToQuaterneonArray(byte[] bytes, int offset, int count) => ToArray<Quaternion>(bytes, offset, count);

    /// <summary>
    /// Puts the parts one after another without lengths or separators. After joining an int and a
    /// Vector3, the vector starts at offset 4 and the total is 16 bytes.
    /// </summary>
    public static byte[] Join(params byte[][] parts)
    {
        var joined = new List<byte>();
        foreach (var part in parts) joined.AddRange(part);
        return [.. joined];
    }

    public static void LogIncorrectCountError(int count, Type type) =>
        LogError("Incorrect count ({0}) given for {1}", count, type.FullName);
    public static void LogError(string format, params object?[] args) => Log.ErrorNoContext("[ByteHelper] " + format, args);

    private static T To<T>(byte[] bytes, int offset, int count, T neutral, Type? type = null) where T : unmanaged
    {
        // Only the count is checked here. A range that reaches beyond the array makes AsSpan throw
        // instead of giving the neutral value.
        if (count == Unsafe.SizeOf<T>()) return MemoryMarshal.Read<T>(bytes.AsSpan(offset, count));
        LogIncorrectCountError(count, type ?? typeof(T));
        return neutral;
    }

    private static T[]? ToArray<T>(byte[] bytes, int offset, int count) where T : unmanaged
    {
        // The count is in bytes, not elements: 12 gives three ints, while 10 leaves a remainder of
        // 2 and gives null. A count of 0 passes and gives an empty array, so null always means a
        // wrong count.
        if (count % Unsafe.SizeOf<T>() == 0) return MemoryMarshal.Cast<byte, T>(bytes.AsSpan(offset, count)).ToArray();
        LogIncorrectCountError(count, typeof(T[]));
        return null;
    }
}
