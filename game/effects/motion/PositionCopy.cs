using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Follows the position of another object, completely or to a different degree on each axis.</summary>
public sealed class PositionCopy : Component
{
    public Transform? positionToCopy;
    public bool usePhysicsStep;
    public bool useRigidbody;
    public bool copyPlayerTransform;

    /// <summary>
    /// Whether only the height is followed completely. <see cref="xzInfluence"/> then determines how far the horizontal position follows.
    /// </summary>
    public bool onlyY;

    /// <summary>How far the horizontal position follows: 0 not at all, 1 completely.</summary>
    public float xzInfluence;

    public bool useVectorInfluence;
    public Vector3 vectorInfluence = Vector3.One;

    private RigidBody? body;
    private Vector3 startPosition;

    public void Move()
    {
        if (!positionToCopy.Exists()) return;
        var position = positionToCopy.Position;
        var own = Transform.Parent.Exists() ? Transform.Parent.TransformPoint(startPosition) : Transform.LocalToWorld(startPosition);
        if (onlyY) position = Follow(own, position, new Vector3(xzInfluence, 1f, xzInfluence));
        if (useVectorInfluence) position = Follow(own, position, vectorInfluence);
        if (useRigidbody && body.Exists()) body.MoveTo(position);
        else Transform.Position = position;
    }

    protected override void OnStart()
    {
        startPosition = Transform.LocalPosition;
        body = Get<RigidBody>();
        if (!copyPlayerTransform) return;
        positionToCopy = TagUtility.FindWithTag(Tag.Player)?.Transform;
        if (positionToCopy is null) this.Debug("Player not found");
    }

    protected override void OnFrame()
    {
        if (!usePhysicsStep) Move();
    }

    protected override void OnPhysicsStep()
    {
        if (usePhysicsStep) Move();
    }

    private static Vector3 Follow(Vector3 from, Vector3 to, Vector3 influence) => new(
        from.x + (to.x - from.x) * Math.Clamp(influence.x, 0f, 1f),
        from.y + (to.y - from.y) * Math.Clamp(influence.y, 0f, 1f),
        from.z + (to.z - from.z) * Math.Clamp(influence.z, 0f, 1f));
}
