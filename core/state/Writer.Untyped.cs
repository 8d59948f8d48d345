using System;
using Engine;

namespace QuenbyCore.State;

// Writes values whose type is known only at run time; used by tools.
public abstract partial class Writer
{
    public void Write(Type? type)
    {
        if (type is null) LogNullParameterError("type");
        WriteTypeInfo(SaveValueType.Type, 1);
        WritePayload(type?.FullName ?? "");
    }

    public void Write<T>() => Write(typeof(T));

    public void WriteType(object value) => Write(value.GetType());

    /// <summary>
    /// Writes a type tag followed by one value, or by an array of the given length. If the value's type doesn't match the tag, logs an
    /// error and writes neither of them.
    /// </summary>
    public void WriteObjectRaw(SaveValueType type, int count, object? value)
    {
        if (count <= 0) return;
        var written = (type, value) switch
        {
            (SaveValueType.Bool, bool v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Byte, byte v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Char, char v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Decimal, decimal v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Double, double v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Float, float v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Int, int v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Long, long v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.SByte, sbyte v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Short, short v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.String, string v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.UInt, uint v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.ULong, ulong v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.UShort, ushort v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Vector2, Vector2 v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Vector3, Vector3 v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Vector4, Vector4 v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Matrix, Matrix4x4 v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Color, Color32 v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.ColorHDR, Color v) => Done(v, static (w, x) => w.WriteColorHDR(x)),
            (SaveValueType.Quaternion, Quaternion v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Rect, Rect v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Type, Type v) => Done(v, static (w, x) => w.Write(x)),
            (SaveValueType.Bool, bool[] v) => Write(v),
            (SaveValueType.Byte, byte[] v) => Write(v),
            (SaveValueType.Char, char[] v) => Write(v),
            (SaveValueType.Decimal, decimal[] v) => Write(v),
            (SaveValueType.Double, double[] v) => Write(v),
            (SaveValueType.Float, float[] v) => Write(v),
            (SaveValueType.Int, int[] v) => Write(v),
            (SaveValueType.Long, long[] v) => Write(v),
            (SaveValueType.SByte, sbyte[] v) => Write(v),
            (SaveValueType.Short, short[] v) => Write(v),
            (SaveValueType.String, string[] v) => Write(v),
            (SaveValueType.UInt, uint[] v) => Write(v),
            (SaveValueType.ULong, ulong[] v) => Write(v),
            (SaveValueType.UShort, ushort[] v) => Write(v),
            (SaveValueType.Vector2, Vector2[] v) => Write(v),
            (SaveValueType.Vector3, Vector3[] v) => Write(v),
            (SaveValueType.Vector4, Vector4[] v) => Write(v),
            (SaveValueType.Matrix, Matrix4x4[] v) => Write(v),
            (SaveValueType.Color, Color32[] v) => Write(v),
            (SaveValueType.Quaternion, Quaternion[] v) => Write(v),
            (SaveValueType.Rect, Rect[] v) => Write(v),
            _ => false,
        };
        if (!written)
            EngineLog.Error(Enum.IsDefined(type) ? $"A value of type {value?.GetType().Name ?? "null"} cannot be saved as {type}"
                : $"Unknwon SaveValueType: {type}");
    }

    /// <summary>Writes one value without its tag, for callers that have already written the tag.</summary>
    public void WriteObjectRaw(SaveValueType type, object? value) => WriteUntagged(type, 1, value);

    /// <summary>Writes the values of an array without their tag.</summary>
    public void WriteObjectArrayRaw(SaveValueType type, Array values) => WriteUntagged(type, values.Length, values);

    private void WriteUntagged(SaveValueType type, int count, object? value)
    {
        using var tagged = new MemoryStreamStateWriter();
        tagged.WriteObjectRaw(type, count, value);
        var bytes = tagged.ToArray();
        if (bytes.Length > 0) WriteBytes(bytes.AsSpan(Reader.TYPE_INFO_SIZE));
    }

    private bool Done<T>(T value, Action<Writer, T> write)
    {
        write(this, value);
        return true;
    }
}
