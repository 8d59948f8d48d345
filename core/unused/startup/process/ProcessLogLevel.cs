using System;

namespace QuenbyCore.Process;

/// <summary>What of another program's end is logged.</summary>
[Flags]
public enum ProcessLogLevel
{
    None = 0,
    StandardOutput = 1,
    ErrorOutput = 2,
    ErrorExitCode = 4,
    Everything = 7,
}
