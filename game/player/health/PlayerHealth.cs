using Engine;

/// <summary>Whether the hero can be hurt.</summary>
public sealed class PlayerHealth : Component
{
    /// <summary>Until then he is protected, after a hit or a load.</summary>
    internal float damageTime = float.NegativeInfinity;

    public bool CanBeHit => Time.Now > damageTime;
}
