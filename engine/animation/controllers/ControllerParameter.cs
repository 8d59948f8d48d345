using System;

namespace Engine;

/// <summary>A value by which the game steers an animator. Its place in the list is its place in saves.</summary>
[Serializable]
public sealed class ControllerParameter
{
    public string name = "";
    public ParameterKind kind = ParameterKind.Float;

    /// <summary>The value at the start; for bools and triggers, 0 is false.</summary>
    public double defaultValue;

    public int NameHash => Engine.NameHash.Of(name);
}
