using System;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Resolves a reference in a document. Returns null and a description of the problem on failure; the description is null if the problem has
/// already been reported.
/// </summary>
internal delegate EngineObject? FindReference(JsonElement json, Type type, out string? problem);
