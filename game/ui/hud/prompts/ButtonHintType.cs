using System;

[Flags]
public enum ButtonHintType
{
    Use = 1,
    UseItem = 2,
    Title = 4,
}
