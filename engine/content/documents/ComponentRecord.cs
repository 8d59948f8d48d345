using System;

namespace Engine;

/// <summary>A component as it stands in a document, without its fields.</summary>
[Serializable]
internal sealed class ComponentRecord
{
    public int number;

    /// <summary>"namespace.Class, Module".</summary>
    public string type = "";

    public bool enabled = true;
}
