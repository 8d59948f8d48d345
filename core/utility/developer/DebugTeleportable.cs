using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Marks what developers move to the pointer.</summary>
public sealed class DebugTeleportable : Component
{
    [Serialized] private Vector3 offset;
    [Serialized] private ActiveModes modes = ActiveModes.PlayAndEditMode;

    /// <summary>When the object takes part.</summary>
    [Flags]
    public enum ActiveModes
    {
        PlayMode = 1,
        EditMode = 2,
        PlayAndEditMode = 3,
    }

    /// <summary>Added to the place that was hit.</summary>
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
