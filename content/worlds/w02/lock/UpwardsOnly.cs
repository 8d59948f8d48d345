using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// Lets a hero who is below a barrier come up through it. Otherwise, he would be enclosed below the water if the barrier was closed above
/// him. Its state isn't saved, so that it also frees him in older saves.
/// </summary>
public sealed class UpwardsOnly : Component
{
    /// <summary>
    /// Distances in metres from the hero's centre: within the first one, the barrier lets him up; at the second one, he doesn't touch it.
    /// </summary>
    private const float Near = 1.5f, Clear = 0.45f;

    public BoxCollider barrier = null!;

    protected override void OnPhysicsStep()
    {
        if (!PlayerManager.PlayerExists) return;
        var hero = Transform.InverseTransformPoint(PlayerManager.Position);
        if (hero.y < -0.05f && hero.Length < Near) barrier.Enabled = false;
        else if (MathF.Abs(hero.z) > Clear) barrier.Enabled = true;
    }
}
