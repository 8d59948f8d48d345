using System;
using System.Text.Json;
using System.Text.Unicode;

namespace Engine;

/// <summary>The JSON text under every document.</summary>
internal static class DocumentText
{
    /// <summary>Raises a <see cref="FormatException"/> that tells where the text breaks off or goes wrong.</summary>
    public static JsonElement Parse(ReadOnlyMemory<byte> text)
    {
        // Else a damaged name or text would fail only when somebody reads it.
        if (!Utf8.IsValid(text.Span)) throw new FormatException("it is no whole text");
        try
        {
            var root = JsonDocument.Parse(text).RootElement;
            return root.ValueKind == JsonValueKind.Object ? root : throw new FormatException("it is no JSON object");
        }
        catch (JsonException error)
        {
            throw new FormatException($"it is no whole JSON text ({error.Message})", error);
        }
    }
}
