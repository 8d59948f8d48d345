using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Moves a thing to and fro around where it was placed, as if by strings: waves, clouds, stars.</summary>
public sealed class Swaying : Component
{
    public Vector3 way;
    public Vector3 degrees;
    public float seconds = 4f;

    /// <summary>How far the thing is ahead of others, in rounds.</summary>
    public float phase;

    private Vector3 place;
    private Quaternion rotation;

    protected override void OnCreated() => (place, rotation) = (Transform.LocalPosition, Transform.LocalRotation);

    protected override void OnFrame()
    {
        var swing = MathF.Sin((Time.Now / seconds + phase) * MathF.Tau);
        if (way != default) Transform.LocalPosition = place + way * swing;
        if (degrees != default) Transform.LocalRotation = rotation * Quaternion.Euler(degrees * swing);
    }
}
