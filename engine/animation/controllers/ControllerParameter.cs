using System;

namespace Engine;

/// <summary>A parameter with which the game controls an animator. Saves refer to it by its index, so the order must not change.</summary>
[Serializable]
public sealed class ControllerParameter
{
    public string name = "";
    public ParameterKind kind = ParameterKind.Float;

    /// <summary>Initial value; for bools and triggers, 0 means false.</summary>
    public double defaultValue;

    public int NameHash => Engine.NameHash.Of(name);
}
