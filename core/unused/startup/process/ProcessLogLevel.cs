using System;

namespace QuenbyCore.Process;

/// <summary>The parts of a process result that are logged.</summary>
[Flags]
public enum ProcessLogLevel
{
    None = 0,
    StandardOutput = 1,
    ErrorOutput = 2,
    ErrorExitCode = 4,
    Everything = 7,
}
