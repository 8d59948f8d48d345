using Engine;

/// <summary>A raindrop that falls along its own axis. When the rain stops, the drop completes its fall and then waits at the top.</summary>
public sealed class ParallaxRainDrop : ParallaxObject
{
    public bool move = true;

    protected override void Move() => Transform.LocalPosition -= Transform.Up * (Time.Delta * speed * Wide);
    protected override void GotKilled() => parked |= !move;
}
