using System;

/// <summary>What the hero does with a thing: he uses it, or gives it an item.</summary>
[Flags]
public enum InteractType
{
    None = 0,
    Use = 1,
    UseItem = 2,
}
