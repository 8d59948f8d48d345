using System;

namespace Engine;

/// <summary>The stored properties of a component, except its serialized fields.</summary>
[Serializable]
internal sealed class ComponentRecord
{
    public int number;

    /// <summary>The type name in the form "Namespace.Class, Assembly".</summary>
    public string type = "";

    public bool enabled = true;
}
