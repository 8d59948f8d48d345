/*
 * Drifts along its direction at one to two times its speed.
 */
using Engine;

public sealed class ParallaxCloud : ParallaxObject
{
    protected override void Move() => Transform.LocalPosition += direction * (Time.Delta * speed * Wide);
}
