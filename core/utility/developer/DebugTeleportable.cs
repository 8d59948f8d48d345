using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Marks an object that developers can move to the mouse pointer.</summary>
public sealed class DebugTeleportable : Component
{
    [Serialized] private Vector3 offset;
    [Serialized] private ActiveModes modes = ActiveModes.PlayAndEditMode;

    [Flags]
    public enum ActiveModes
    {
        PlayMode = 1,
        EditMode = 2,
        PlayAndEditMode = 3,
    }

    /// <summary>Offset from the position under the pointer.</summary>
    public Vector3 Offset
    {
        get => offset;
        set => offset = value;
    }

    public ActiveModes Modes
    {
        get => modes;
        set => modes = value;
    }
}
