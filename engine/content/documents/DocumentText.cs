using System;
using System.Text.Json;
using System.Text.Unicode;

namespace Engine;

/// <summary>Parses the JSON text of stored scenes, templates and data assets.</summary>
internal static class DocumentText
{
    /// <summary>Parses a document. Throws a <see cref="FormatException"/> with the position of the error.</summary>
    public static JsonElement Parse(ReadOnlyMemory<byte> text)
    {
        // Invalid characters would otherwise cause an error only when the string is first read.
        if (!Utf8.IsValid(text.Span)) throw new FormatException("it isn't valid UTF-8 text");
        try
        {
            var root = JsonDocument.Parse(text).RootElement;
            return root.ValueKind == JsonValueKind.Object ? root : throw new FormatException("it isn't a JSON object");
        }
        catch (JsonException error)
        {
            throw new FormatException($"it isn't valid JSON ({error.Message})", error);
        }
    }
}
