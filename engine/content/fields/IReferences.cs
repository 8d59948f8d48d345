using System;
using System.Text.Json;

namespace Engine;

/// <summary>How a document writes down what its fields refer to, and finds it again.</summary>
internal interface IReferences
{
    void Write(Utf8JsonWriter json, EngineObject target);

    /// <summary>What is referred to. When it is not there, the answer is nothing with the problem, or without one where that has been told already.</summary>
    EngineObject? Read(JsonElement json, Type type, out string? problem);
}
