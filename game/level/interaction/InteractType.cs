using System;

/// <summary>What the hero can do with an object: use it or give it an item.</summary>
[Flags]
public enum InteractType
{
    None = 0,
    Use = 1,
    UseItem = 2,
}
