/*
 * Compares the local position, rotation, scale and body constraints with the values taken in
 * OnCreated and writes a byte of flags followed by those that differ. SetState reads them in the
 * same order and returns each unmarked value to its initial one, so loading also undoes changes
 * made after the save. ErrorCheck reports setups in which the rigid body and colliders don't fit
 * together.
 */
using System.Collections.Generic;
using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Saves a flag byte and the values that have changed since the object was created.</summary>
public partial class ControlledTransform
{
    private const int PositionBit = 0;
    private const int RotationBit = 1;
    private const int ScaleBit = 2;
    private const int ConstraintsBit = 3;

    /// <summary>
    /// Shared by all instances to avoid a new list per check; ErrorCheck empties it after use so
    /// that it doesn't hold on to colliders.
    /// </summary>
    private static readonly List<Collider> FoundColliders = [];

    private Vector3 initialPosition;
    /// <summary>
    /// A default quaternion is all zeros, which is no rotation, so identity is used until OnCreated
    /// runs.
    /// </summary>
    private Quaternion initialRotation = Quaternion.Identity;
    private Vector3 initialScale = Vector3.One;
    private BodyConstraints initialConstraints;

    protected override void OnCreated()
    {
        // Local values, so that a moving parent doesn't make its children count as changed.
        initialPosition = Transform.LocalPosition;
        initialRotation = Transform.LocalRotation;
        initialScale = Transform.LocalScale;
        if (Rigidbody is { } body) initialConstraints = body.Constraints;
    }

    public override void SetState(IReader reader)
    {
        var changed = reader.ReadByte();
        Transform.LocalPosition = BooleanPacker.Get(changed, PositionBit) ? reader.ReadVector3() : initialPosition;
        Transform.LocalRotation = BooleanPacker.Get(changed, RotationBit) ? reader.ReadQuaternion() : initialRotation;
        Transform.LocalScale = BooleanPacker.Get(changed, ScaleBit) ? reader.ReadVector3() : initialScale;
        if (Rigidbody is not { } body) return;
        body.Constraints = BooleanPacker.Get(changed, ConstraintsBit) ? (BodyConstraints)reader.ReadByte() : initialConstraints;
        // Velocity isn't saved. Without this reset, a body in a scene that stays open would keep the velocity it had when the hero died.
        body.Velocity = default;
        body.AngularVelocity = default;
    }

    public override void GetState(IWriter writer)
    {
        Vector3 position = Transform.LocalPosition, scale = Transform.LocalScale;
        var rotation = Transform.LocalRotation;
        // Without a body this equals the initial value, so the bit stays clear and no constraints
        // byte is written.
        var constraints = Rigidbody?.Constraints ?? initialConstraints;

        // These comparisons ignore invisibly small differences. NaN counts as a change.
        var hasMoved = position != initialPosition;
        var hasTurned = rotation != initialRotation;
        var hasGrown = scale != initialScale;
        var hasOtherConstraints = constraints != initialConstraints;

        // An object that was moved and scaled sets bits 0 and 2, which gives 5; its position and
        // then its scale follow.
        var changed = BooleanPacker.Set(0, PositionBit, hasMoved);
        changed = BooleanPacker.Set(changed, RotationBit, hasTurned);
        changed = BooleanPacker.Set(changed, ScaleBit, hasGrown);
        changed = BooleanPacker.Set(changed, ConstraintsBit, hasOtherConstraints);
        writer.Write(changed);
        if (hasMoved) writer.Write(position);
        if (hasTurned) writer.Write(rotation);
        if (hasGrown) writer.Write(scale);
        if (hasOtherConstraints) writer.Write((byte)constraints);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        if (controlledAnimator.Exists()) builder = builder.AddToBuilder(controlledAnimator);
        if (Rigidbody is { } body)
            return ReferenceEquals(body.Object, Object)
                ? builder : builder.AddToBuilderFormat("Rigidbody is not attached to the transform");

        // Reached only without a body: a collider found here, even an inactive one, is reported.
        GetAllInChildren(FoundColliders, includeInactive: true);
        if (FoundColliders.Count > 0)
            builder = builder.AddToBuilderFormat("Expected Rigidbody, no Collider/child Colliders or no ControlledTransform");
        FoundColliders.Clear();
        return builder;
    }
}
