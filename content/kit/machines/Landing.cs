using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Blocks the edge of a landing while the ferry is elsewhere. While the ferry is there, blocks its other end, because the navmesh continues
/// over the water.
/// </summary>
public sealed class Landing : Component
{
    private const float Gap = 0.12f;

    public Transform ferry = null!;

    /// <summary>Position of the ferry's centre when it is at the landing.</summary>
    public Vector3 berth;

    public Collider rail = null!;

    /// <summary>The barrier at the end of the ferry that faces away from the landing.</summary>
    public Collider end = null!;

    protected override void OnStart() => Bar();
    protected override void OnPhysicsStep() => Bar();

    private void Bar()
    {
        rail.Enabled = (ferry.Position - berth).SqrLength >= Gap * Gap;
        end.Enabled = !rail.Enabled;
    }
}
