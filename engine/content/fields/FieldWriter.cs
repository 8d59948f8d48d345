/*
 * Writes an object's serialized fields as JSON properties, in the forms that FieldReader accepts.
 * WriteField decides whether a field becomes null, a single value, a packed string or an array,
 * and WriteValue converts each single value, calling Write again for nested plain objects. The
 * JSON writer belongs to the caller, who also has to flush it.
 */
using System;
using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Engine;

/// <summary>Writes the serialized fields of objects as JSON.</summary>
/// <param name="writeReference">Writes references. If null, fields with references are omitted, and long arrays are readable instead of
/// packed.</param>
internal sealed class FieldWriter(Utf8JsonWriter json, Action<EngineObject>? writeReference = null)
{
    public void Write(object holder)
    {
        json.WriteStartObject();
        WriteFields(holder);
        json.WriteEndObject();
    }

    /// <summary>Writes the fields without the enclosing braces, so that the caller can add more properties.</summary>
    public void WriteFields(object holder)
    {
        // Throws an exception before the stack overflows, in case an object contains itself.
        RuntimeHelpers.EnsureSufficientExecutionStack();
        (holder as IFieldCallbacks)?.BeforeWriting();
        // FieldReader tries the fields in this same order first, so its lookup by name usually
        // succeeds at once.
        foreach (var field in Fields.Of(holder.GetType()))
        {
            // The property is left out entirely instead of written as null, so reading the text
            // back doesn't touch the field.
            if (field.Kind == FieldKind.Reference && writeReference is null) continue;
            json.WritePropertyName(field.Name);
            WriteField(field, field.Info.GetValue(holder));
        }
    }

    private void WriteField(SerializedField field, object? value)
    {
        if (value is null)
        {
            json.WriteNullValue();
        }
        else if (!field.IsCollection)
        {
            WriteValue(field.Kind, value);
        }
        else if (writeReference is not null && PackedArray.Suits((ICollection)value, field.ElementType))
        {
            // FieldReader tells a packed list from a plain one by the JSON kind: a string instead
            // of an array.
            json.WriteBase64StringValue(PackedArray.Pack((ICollection)value, field.ElementType));
        }
        else
        {
            json.WriteStartArray();
            // Null elements are written too, which keeps the indices of the others.
            foreach (var element in (IEnumerable)value) WriteValue(field.Kind, element);
            json.WriteEndArray();
        }
    }

    private void WriteValue(FieldKind kind, object? value)
    {
        switch (value)
        {
            case null:
                json.WriteNullValue();
                break;
            case string text:
                json.WriteStringValue(text);
                break;
            case EngineObject target when kind == FieldKind.Reference:
                writeReference!(target);
                break;
            case Enum:
                json.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
                break;
            case bool truth:
                json.WriteBooleanValue(truth);
                break;
            // Must come before the general float and double cases, because WriteNumberValue throws
            // an exception for infinity and NaN. The invariant culture gives the exact texts that
            // FieldReader compares with.
            case float number when !float.IsFinite(number):
                json.WriteStringValue(number.ToString(CultureInfo.InvariantCulture));
                break;
            case double number when !double.IsFinite(number):
                json.WriteStringValue(number.ToString(CultureInfo.InvariantCulture));
                break;
            case float number:
                json.WriteNumberValue(number);
                break;
            case double number:
                json.WriteNumberValue(number);
                break;
            // Values above long.MaxValue would overflow in the conversion to long that the default
            // case uses.
            case ulong number:
                json.WriteNumberValue(number);
                break;
            case char character:
                json.WriteNumberValue((int)character);
                break;
            default:
                // The other integer types, such as int or byte, all fit into a long. What remains
                // is a plain object or struct, written as a nested JSON object.
                if (kind == FieldKind.Number) json.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
                else Write(value);
                break;
        }
    }
}
