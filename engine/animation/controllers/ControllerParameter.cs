using System;

namespace Engine;

/// <summary>
/// A parameter with which the game controls an animator. Saves store the values by their index in the list, so the order must not change.
/// </summary>
[Serializable]
public sealed class ControllerParameter
{
    public string name = "";
    public ParameterKind kind = ParameterKind.Float;

    /// <summary>Initial value; for bools and triggers, 0 means false.</summary>
    public double defaultValue;

    public int NameHash => Engine.NameHash.Of(name);
}
