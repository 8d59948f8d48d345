/*
 * Turns the remaining data of a state into text with byte offsets, for people to read. Analyze
 * calls ReadTypeValueToString until the data ends and adds up the sizes it reports; that method
 * reads one tag and passes its type to ReadValueToString for each value. All three consume data
 * from the reader's current position and do not restore it, so a state cannot be loaded afterwards
 * without rewinding.
 */
using System;
using System.Globalization;
using System.Text;
using Engine;

namespace QuenbyCore.State;

// Lists all values in a state, for debugging saves.
public abstract partial class Reader
{
    public string Analyze()
    {
        var text = new StringBuilder();
        long typeBytes = 0, valueBytes = 0;
        bool more;
        do
        {
            // Checked before reading, so one more pass follows the last value and adds the "End of
            // Stream" line. Two values therefore take three passes.
            more = CanReadTypeInfo;
            text.Append(ReadTypeValueToString(out var ofType, out var ofValue)).Append('\n');
            typeBytes += ofType;
            valueBytes += ofValue;
        }
        while (more);

        var total = typeBytes + valueBytes;
        // An empty state has a total of 0, for which the division would give NaN. With 5 type
        // bytes and 15 value bytes, the shares are 25 and 75 percent.
        double Share(long bytes) => total == 0 ? 0.0 : (double)bytes / total;
        return text.AppendFormat(
            CultureInfo.InvariantCulture,
            "\n\n{0:0000} ({1:P0})\tbytes from types\n{2:0000} ({3:P0})\tbytes from values\n{4:0000} ({5:P0})\tbytes total",
            typeBytes, Share(typeBytes), valueBytes, Share(valueBytes), total, 1.0).ToString();
    }

    public string ReadTypeValueToString(out long typeByteCount, out long valueByteCount)
    {
        var start = Position;
        typeByteCount = valueByteCount = 0;
        // Both sizes are still 0 here, so the final line does not change the totals in Analyze.
        if (!CanReadTypeInfo) return string.Create(CultureInfo.InvariantCulture, $"[{start:0000}]\t\tEnd of Stream");
        ReadTypeInfo(out var type, out var count);
        // Sizes are differences of positions, which also covers values of varying length. A tag at
        // 10 with its payload from 15 to 19 counts as 5 type bytes and 4 value bytes.
        var payload = Position;
        typeByteCount = payload - start;
        string text;
        // Any other count, including 0, gives a header line followed by one line per element read.
        if (count == 1)
        {
            text = string.Create(CultureInfo.InvariantCulture, $"[{start:0000}:{payload:0000}]\t{type} : {ReadValueToString(type)}");
        }
        else
        {
            var lines = new StringBuilder().Append(CultureInfo.InvariantCulture, $"[{start:0000}]\t\t{type} ({count}) :");
            // A damaged count can be huge, so the loop also ends when nothing more can be read.
            for (long i = 0, at = -1; i < count && CanRead(1) && at != Position; i++)
            {
                // If the element reads nothing, as with an undefined type, the position still
                // equals this value and the loop ends.
                at = Position;
                lines.Append(CultureInfo.InvariantCulture, $"\n[{at:0000}]\t\t  {ReadValueToString(type)}");
            }

            text = lines.ToString();
        }

        valueByteCount = Position - payload;
        return text;
    }

    public string ReadValueToString(SaveValueType type)
    {
        // Nothing is read in this case, so the position stays directly behind the tag.
        if (!Enum.IsDefined(type))
        {
            EngineLog.Error($"Type {type} is not supported for analyzing");
            return "";
        }

        // The runtime type selects the format: byte 5 becomes "005 [00000101]" and the character A
        // becomes "A [65]". Null means that the data ended or that a stored type name was not
        // found.
        return ReadByValueType(type) switch
        {
            null => "",
            bool v => v ? "TRUE" : "FALSE",
            byte v => Text($"{v:000} [{v:b8}]"),
            char v => Text($"{v} [{(int)v}]"),
            sbyte v => Text($"{v:+000;-000}"),
            float v => Text($"{v:0.00000000}"),
            double v => Text($"{v:0.00000000}"),
            decimal v => Text($"{v:0.00000000}"),
            Type v => v.Name,
            Vector2 v => Text($"(x:{v.x:0.0000}, y:{v.y:0.0000})"),
            Vector3 v => Text(v),
            Quaternion v => Text(v.EulerAngles),
            Vector4 v => Text($"(x:{v.x:0.0000}, y:{v.y:0.0000}, z:{v.z:0.0000}, w:{v.w:0.0000})"),
            Color32 v => Text((Color)v),
            Color v => Text(v),
            Rect v => Text($"(x:{v.x:0.00}, y:{v.y:0.00}, width:{v.width:0.00}, height:{v.height:0.00})"),
            Matrix4x4 v => Text($"(m00={v.m00:0.0000}, m01={v.m01:0.0000}, m02={v.m02:0.0000} ...)"),
            var v => Text($"{v}"),
        };
    }

    /// <summary>
    /// The FormattableString parameter delays formatting until the culture is given; a string
    /// parameter would receive text already formatted with the current culture.
    /// </summary>
    private static string Text(FormattableString text) => text.ToString(CultureInfo.InvariantCulture);
    private static string Text(Vector3 v) =>
        string.Create(CultureInfo.InvariantCulture, $"(x:{v.x:0.0000}, y:{v.y:0.0000}, z:{v.z:0.0000})");
    private static string Text(Color v) =>
        string.Create(CultureInfo.InvariantCulture, $"(r:{v.r:0.000}, g:{v.g:0.000}, b:{v.b:0.000}, a:{v.a:0.000})");
}
