using System;

/// <summary>Sources of damage. Each target defines which of them can hurt it.</summary>
[Flags]
public enum DamageType
{
    PlayerSword = 1,
    Slime = 2,
    Environment = 4,
    Physical = 8,
    PlayerWindupSword = 16,
    Darkness = 32,
}
