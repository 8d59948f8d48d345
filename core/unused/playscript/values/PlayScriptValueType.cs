using System;

namespace QuenbyCore.PlayScript;

/// <summary>The type of a value. Combined flags describe the types that a parameter accepts.</summary>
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
