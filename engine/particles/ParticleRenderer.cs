using System;

namespace Engine;

/// <summary>Draws the particles of the system on the same object, which adds it.</summary>
public sealed class ParticleRenderer : Renderer
{
    /// <summary>Shifts each picture, in shares of its size.</summary>
    [field: Serialized] public Vector3 Pivot { get; set; }

    public override Bounds Bounds => throw new NotImplementedException();
}
