using System;

namespace QuenbyCore.Utility;

/// <summary>While the game runs, or while tools edit it.</summary>
[Flags]
public enum PlayTime
{
    Runtime = 1,
    EditorTime = 2,
    Default = 3,
}
