using System;

namespace QuenbyCore.Utility;

/// <summary>The ways in which a member may be accessed.</summary>
[Flags]
public enum VariableAccess
{
    None = 0,
    Read = 1,
    Write = 2,
    ReadWrite = 3,
}
