using System;
using System.Text.Json;

namespace Engine;

/// <summary>A component of a document, ready to be made.</summary>
internal readonly record struct StoredComponent(int Number, Type Type, bool Enabled, JsonElement Fields);
