using System;

/// <summary>What a hint about buttons says.</summary>
[Flags]
public enum ButtonHintType
{
    Use = 1,
    UseItem = 2,
    Title = 4,
}
