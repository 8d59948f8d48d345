using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Bars the edges between a landing and its ferry as long as the ferry lies elsewhere.</summary>
public sealed class Landing : Component
{
    private const float Gap = 0.12f;

    public Transform ferry = null!;

    /// <summary>Where the ferry's middle is when one can step over.</summary>
    public Vector3 berth;

    public Collider[] rails = [];

    protected override void OnStart() => Bar();
    protected override void OnPhysicsStep() => Bar();

    private void Bar()
    {
        var isHere = (ferry.Position - berth).SqrLength < Gap * Gap;
        foreach (var rail in rails) rail.Enabled = !isHere;
    }
}
