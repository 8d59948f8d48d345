using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Bars the edge of a landing as long as the ferry lies elsewhere.</summary>
public sealed class Landing : Component
{
    private const float Gap = 0.12f;

    public Transform ferry = null!;

    /// <summary>Where the ferry's middle is when one can step over.</summary>
    public Vector3 berth;

    public Collider rail = null!;

    protected override void OnStart() => Bar();
    protected override void OnPhysicsStep() => Bar();

    private void Bar() => rail.Enabled = (ferry.Position - berth).SqrLength >= Gap * Gap;
}
