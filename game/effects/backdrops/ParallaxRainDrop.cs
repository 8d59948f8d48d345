using Engine;

/// <summary>Falls along its own axis. Without rain it ends its fall and waits at the top.</summary>
public sealed class ParallaxRainDrop : ParallaxObject
{
    public bool move = true;

    protected override void Move() => Transform.LocalPosition -= Transform.Up * (Time.Delta * speed * Wide);
    protected override void GotKilled() => parked |= !move;
}
