using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Closes a gap in a hedge during fights, so that the hero doesn't leave the room by accident. The state isn't saved, so that the gap can't
/// stay closed after a save has been loaded.
/// </summary>
public sealed class HedgeGap : Component
{
    private const float Seconds = 0.3f;

    public Transform bushes = null!;

    /// <summary>Distance in metres by which the bushes sink into the ground while the gap is open.</summary>
    public float height;

    public Collider rail = null!;

    private float grown;

    protected override void OnStart()
    {
        rail.Enabled = false;
        Grow();
    }

    protected override void OnPhysicsStep() =>
        // The gap doesn't close while the hero is walking through it.
        rail.Enabled = CombatManager.InCombat && (rail.Enabled || !rail.Check(1 << PlayerManager.Layer));

    protected override void OnFrame() => Grow();

    private void Grow()
    {
        grown = MathUtility.MoveTowards(grown, rail.Enabled ? 1f : 0f, Time.Delta / Seconds);
        bushes.LocalPosition = Vector3.Down * (height * (1f - grown));
    }
}
