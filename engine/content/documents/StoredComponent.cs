using System;
using System.Text.Json;

namespace Engine;

/// <summary>A component of a stored scene or template, after parsing and with its type resolved.</summary>
internal readonly record struct StoredComponent(int Number, Type Type, bool Enabled, JsonElement Fields);
