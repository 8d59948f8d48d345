using System;
using System.Text.Json;

namespace Engine;

/// <summary>A parsed component of a stored scene or template, with its type resolved.</summary>
internal readonly record struct StoredComponent(int Number, Type Type, bool Enabled, JsonElement Fields);
