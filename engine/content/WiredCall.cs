using System;

namespace Engine;

/// <summary>One call that a scene makes when something happens: an operation of a component or scene object, with at most one fixed argument.</summary>
[Serializable]
public sealed class WiredCall
{
    /// <summary>A component, or a scene object for its active flag.</summary>
    public EngineObject? target;

    /// <summary>A public method with no or one argument, or a property that can be set.</summary>
    public string operation = "";

    public WiredArgument argument;
    public bool truth;
    public int integer;
    public float number;
    public string text = "";
    public EngineObject? reference;
}
