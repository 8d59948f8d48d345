using System;

namespace Engine;

/// <summary>A parsed object of a stored scene or template. Its first component is the transform.</summary>
internal sealed record StoredObject(ObjectRecord Record, StoredComponent[] Components)
{
    public Type TransformType =>
        Components.Length > 0 && typeof(Transform).IsAssignableFrom(Components[0].Type) ? Components[0].Type : typeof(Transform);
    public override string ToString() => $"object \"{Record.name}\"";
}
