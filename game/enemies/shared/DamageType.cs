using System;

/// <summary>What a hit is dealt by. Each receiver has its own set of those that it minds.</summary>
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
