using System;

namespace QuenbyCore.PlayScript;

/// <summary>What a value is. Several at once say what a parameter accepts.</summary>
[Flags]
public enum PlayScriptValueType
{
    None = 0,
    Bool = 1,
    Int = 2,
    Float = 4,
    Vector2 = 8,
    Vector3 = 16,
    Vector4 = 32,
}
