using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Moves an object to and fro around its initial position, for waves, clouds and hanging objects.</summary>
public sealed class Swaying : Component
{
    public Vector3 way;
    public Vector3 degrees;
    public float seconds = 4f;

    /// <summary>Phase of the movement in periods, so that several objects don't move in sync.</summary>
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
