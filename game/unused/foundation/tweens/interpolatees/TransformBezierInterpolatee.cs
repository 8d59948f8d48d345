using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Lets a tween move an object along a path, evenly by distance.</summary>
public sealed class TransformBezierInterpolatee : Component, ITInterpolatee
{
    public ControlledTransform? transformToModify;
    public BezierLine? bezierToFollow;

    /// <summary>Whether the object faces its direction of movement, also when it moves backwards.</summary>
    public bool alignForwardAlongPath;

    private float t;
    private float lastT;

    public float T
    {
        get => t;
        set
        {
            if (!bezierToFollow.Exists() || !transformToModify.Exists()) return;
            t = value;
            if (alignForwardAlongPath) Face(transformToModify, bezierToFollow.GetDistanceNormalizedDirection(t));
            transformToModify.Position = bezierToFollow.GetDistanceNormalizedPosition(t);
            lastT = t;
        }
    }

    protected override void OnCreated()
    {
        if (!transformToModify.Exists()) transformToModify = Get<ControlledTransform>();
        if (transformToModify is null) this.Error("Missing transform to modify!");
    }

    // Rounded, so that the object doesn't jitter on straight parts. A path without length has no direction.
    private void Face(ControlledTransform moved, Vector3 direction)
    {
        direction = new Vector3(Round(direction.x), Round(direction.y), Round(direction.z));
        if (direction != Vector3.Zero) moved.Forward = t > lastT ? direction : -direction;
    }

    private static float Round(float value) => MathF.Round(value * 100f) / 100f;
}
