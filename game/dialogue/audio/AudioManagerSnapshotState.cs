using System;

/// <summary>Situations in which a mixer snapshot applies.</summary>
[Flags]
public enum AudioManagerSnapshotState
{
    /// <summary>Out of combat.</summary>
    Idle = 1,

    /// <summary>In combat.</summary>
    Action = 2,
}
