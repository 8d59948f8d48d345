using System;

namespace Engine;

/// <summary>A scene object of a document, ready to be made; its transform is the first of the components.</summary>
internal sealed record StoredObject(ObjectRecord Record, StoredComponent[] Components)
{
    public Type TransformType =>
        Components.Length > 0 && typeof(Transform).IsAssignableFrom(Components[0].Type) ? Components[0].Type : typeof(Transform);
    public override string ToString() => $"object \"{Record.name}\"";
}
