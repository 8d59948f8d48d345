using Engine;

/// <summary>Lets the hero light up.</summary>
public sealed class PlayerGlow : Component
{
    public void Glow()
    {
    }
}
