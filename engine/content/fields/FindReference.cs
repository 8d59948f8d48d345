using System;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Resolves a reference in a document. On failure, returns null and a description of the problem, which is null if already reported.
/// </summary>
internal delegate EngineObject? FindReference(JsonElement json, Type type, out string? problem);
