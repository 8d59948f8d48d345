using Engine;
using QuenbyCore.Utility;

/// <summary>What one sees, hears and feels when the sword meets something.</summary>
public sealed class PlayerStrikeEffect : Component
{
    public void PlayStrikeEffect(StrikeEffect2 strikeEffect, Vector3 position, Quaternion rotation)
    {
    }

    /// <summary>Has the effects' objects made before they are needed.</summary>
    public void PreAllocateStrikeEffect(BitStringEnumMask strikeEffects, int count = 1)
    {
    }
}
