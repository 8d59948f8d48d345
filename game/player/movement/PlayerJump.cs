using Engine;

/// <summary>Carries the hero along a jump.</summary>
public sealed class PlayerJump : Component
{
    public void Jump(Jump jump)
    {
    }
}
