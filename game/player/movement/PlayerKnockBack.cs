using Engine;

/// <summary>Throws the hero back when he is hit.</summary>
public sealed class PlayerKnockBack : Component
{
    /// <param name="direction">How far over the ground: x and z.</param>
    public void Knockback(Vector2 direction, float minimumDuration)
    {
    }
}
