using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Is grown over as long as somebody fights: no dart and no blow takes the hero out of the room by accident. It remembers nothing, and so
/// it can't stay shut.
/// </summary>
public sealed class HedgeGap : Component
{
    private const float Seconds = 0.3f;

    public Transform bushes = null!;

    /// <summary>So deep they are in the ground while one can pass.</summary>
    public float height;

    public Collider rail = null!;

    private float grown;

    protected override void OnStart()
    {
        rail.Enabled = false;
        Grow();
    }

    protected override void OnPhysicsStep() =>
        // Nothing grows through whoever is just leaving.
        rail.Enabled = CombatManager.InCombat && (rail.Enabled || !rail.Check(1 << PlayerManager.Layer));

    protected override void OnFrame() => Grow();

    private void Grow()
    {
        grown = MathUtility.MoveTowards(grown, rail.Enabled ? 1f : 0f, Time.Delta / Seconds);
        bushes.LocalPosition = Vector3.Down * (height * (1f - grown));
    }
}
