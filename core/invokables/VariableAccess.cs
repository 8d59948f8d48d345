using System;

namespace QuenbyCore.Utility;

/// <summary>What may be done with a member that is reached by name.</summary>
[Flags]
public enum VariableAccess
{
    None = 0,
    Read = 1,
    Write = 2,
    ReadWrite = 3,
}
