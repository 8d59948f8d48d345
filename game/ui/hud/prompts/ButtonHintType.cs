using System;

/// <summary>The parts of a button hint.</summary>
[Flags]
public enum ButtonHintType
{
    Use = 1,
    UseItem = 2,
    Title = 4,
}
