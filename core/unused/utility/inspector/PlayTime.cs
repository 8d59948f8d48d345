using System;

namespace QuenbyCore.Utility;

/// <summary>Whether the game is running or being edited.</summary>
[Flags]
public enum PlayTime
{
    Runtime = 1,
    EditorTime = 2,
    Default = 3,
}
