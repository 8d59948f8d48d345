using System;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Finds what a document's field refers to. When it is not there, the answer is nothing with the problem,
/// or without one where that has been told already.
/// </summary>
internal delegate EngineObject? FindReference(JsonElement json, Type type, out string? problem);
