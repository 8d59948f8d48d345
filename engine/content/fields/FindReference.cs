using System;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Resolves a reference in a document. On failure, returns null and sets <c>problem</c> to a description, or to null if the failure has
/// already been reported.
/// </summary>
internal delegate EngineObject? FindReference(JsonElement json, Type type, out string? problem);
