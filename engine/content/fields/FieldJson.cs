using System;
using System.Buffers;
using System.Collections.Generic;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Converts the serialized fields of objects to JSON and back. References to scene objects and assets are omitted, because they are only
/// valid within a document.
/// </summary>
public static class FieldJson
{
    /// <summary>Returns the serialized fields of an object as JSON, or an empty string for null.</summary>
    public static string Write(object? value, bool indented = false)
    {
        if (value is null) return "";
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer,
            new JsonWriterOptions { Indented = indented, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            new FieldWriter(json).Write(value);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    /// <summary>
    /// Creates an object from JSON. Fields that the text doesn't contain keep their initial values. Throws a <see cref="FormatException"/>
    /// if the text is invalid.
    /// </summary>
    public static T Read<T>(string json) => (T)Read(json, typeof(T));

    public static object Read(string json, Type type)
    {
        var value = Fields.Create(type);
        Fill(json, value);
        return value;
    }

    /// <summary>Sets the fields that the text contains.</summary>
    public static void Fill(string json, object target)
    {
        using var document = Parse(json);
        new FieldReader(Refuse).Fill(target, document.RootElement);
    }

    /// <summary>
    /// Reads a JSON object as a dictionary. The values are strings, bools, longs for integers, doubles for other numbers, null, lists and
    /// nested dictionaries.
    /// </summary>
    public static Dictionary<string, object?> ReadMap(string json)
    {
        using var document = Parse(json);
        return ReadAny(document.RootElement) as Dictionary<string, object?>
            ?? throw new FormatException($"Expected a JSON object, found a value of the type {document.RootElement.ValueKind}.");
    }

    private static JsonDocument Parse(string json)
    {
        try
        {
            return JsonDocument.Parse(json);
        }
        catch (JsonException error)
        {
            throw new FormatException($"The text isn't valid JSON: {error.Message}", error);
        }
    }

    private static void Refuse(string field, string problem) => throw new FormatException($"{field}: {problem}");

    private static object? ReadAny(JsonElement json)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Object:
                var map = new Dictionary<string, object?>();
                foreach (var property in json.EnumerateObject()) map[property.Name] = ReadAny(property.Value);
                return map;
            case JsonValueKind.Array:
                var list = new List<object?>(json.GetArrayLength());
                foreach (var element in json.EnumerateArray()) list.Add(ReadAny(element));
                return list;
            case JsonValueKind.String:
                return json.GetString();
            case JsonValueKind.Number:
                return json.TryGetInt64(out var integer) ? (object)integer : json.GetDouble();
            case JsonValueKind.True or JsonValueKind.False:
                return json.GetBoolean();
            default:
                return null;
        }
    }
}
