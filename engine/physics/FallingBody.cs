using System;
using System.Collections.Generic;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using SimulatedBody = Jitter2.Dynamics.RigidBody;

namespace Engine;

/// <summary>Connects a rigid body that is moved by gravity and forces to its counterpart in the simulation.</summary>
internal sealed class FallingBody
{
    /// <summary>
    /// Maximum angular speed in radians per second: two rotations per second. A torque would otherwise spin small splinters thousands of
    /// times per second, which makes the simulation fail.
    /// </summary>
    private const float FastestSpin = 4f * MathF.PI;

    private static readonly List<Collider> own = [];

    private readonly World world;
    private readonly List<SolidShape> shapes = [];
    private SimulatedBody simulated;

    // The centre of the body's colliders in the object's space, around which the body rotates.
    private Vector3 middle;

    public FallingBody(World world, RigidBody body)
    {
        this.world = world;
        Body = body;
        simulated = Create();
    }

    public RigidBody Body { get; }

    /// <summary>Returns the box that the body can reach within a physics step.</summary>
    public Bounds Reach(float seconds)
    {
        var bounds = new Bounds(Body.Position, default);
        foreach (var shape in shapes) bounds.Encapsulate(shape.Collider.Bounds);
        bounds.Expand(2f * Body.Velocity.Length * seconds + 0.5f);
        return bounds;
    }

    /// <summary>Applies the changes that the game has made to the body since the last step to its simulated counterpart.</summary>
    public void Prepare(Vector3 torque, float seconds)
    {
        if (!CollidersMatch())
        {
            world.Remove(simulated);
            simulated = Create();
        }

        Vector3 position = Body.Position + Body.Rotation * middle;
        if (!Solid.FromJitter(simulated.Position).Equals(position)) simulated.Position = Solid.ToJitter(position);
        var rotation = ToJitter(Body.Rotation);
        if (rotation != simulated.Orientation) simulated.Orientation = rotation;
        simulated.AffectedByGravity = Body.UseGravity;
        simulated.AllowedMotion = AllowedBy(Body.Constraints);
        simulated.Velocity = Solid.ToJitter(Body.Velocity);
        simulated.AngularVelocity = Solid.ToJitter(Spin(torque * seconds));
        simulated.SetActivationState(true);
    }

    /// <summary>Copies the simulated position, rotation and speed to the object.</summary>
    public void TakeResult()
    {
        var turn = simulated.Orientation;
        var rotation = new Quaternion(turn.X, turn.Y, turn.Z, turn.W);
        var position = Solid.FromJitter(simulated.Position) - rotation * middle;
        if (position.IsFinite)
        {
            Body.TakeMotion(position, rotation, Solid.FromJitter(simulated.Velocity),
                Solid.FromJitter(simulated.AngularVelocity) * Angles.ToDegrees(1f));
            return;
        }

        // A body that is pressed against a fixed object along a frozen axis has no valid position. It stays where it is, and its
        // counterpart in the physics simulation is created again.
        world.Remove(simulated);
        simulated = Create();
        Body.TakeMotion(Body.Position, Body.Rotation, default, default);
    }

    public void Remove() => world.Remove(simulated);

    private static JQuaternion ToJitter(Quaternion rotation) => new(rotation.x, rotation.y, rotation.z, rotation.w);

    private static MotionAxes AllowedBy(BodyConstraints constraints)
    {
        var axes = MotionAxes.All;
        if ((constraints & BodyConstraints.FreezePositionX) != 0) axes &= ~MotionAxes.LinearX;
        if ((constraints & BodyConstraints.FreezePositionY) != 0) axes &= ~MotionAxes.LinearY;
        if ((constraints & BodyConstraints.FreezePositionZ) != 0) axes &= ~MotionAxes.LinearZ;
        if ((constraints & BodyConstraints.FreezeRotationX) != 0) axes &= ~MotionAxes.AngularX;
        if ((constraints & BodyConstraints.FreezeRotationY) != 0) axes &= ~MotionAxes.AngularY;
        if ((constraints & BodyConstraints.FreezeRotationZ) != 0) axes &= ~MotionAxes.AngularZ;
        return axes;
    }

    private SimulatedBody Create()
    {
        var created = world.CreateRigidBody();
        CollectColliders();
        middle = default;
        foreach (var collider in own) middle += InBody(collider.Bounds.center) / own.Count;
        shapes.Clear();
        foreach (var collider in own)
            for (var i = 0; i < collider.PartCount; i++) shapes.Add(ShapeOf(collider, i));
        created.AddShapes(shapes, MassInertiaUpdateMode.Preserve);
        // Every falling body weighs one kilogram. Meshes have no volume, so they get their box's inertia.
        if (own.Exists(static collider => collider is MeshCollider)) created.SetMassInertia(InertiaOfBox(), 1f);
        else created.SetMassInertia(1f);
        created.EnableCcd = true;
        return created;
    }

    /// <summary>Returns the body's angular velocity after a torque impulse, in radians per second.</summary>
    private Vector3 Spin(Vector3 twist)
    {
        var rotation = Body.Rotation;
        var gained = rotation
            * Solid.FromJitter(JVector.Transform(Solid.ToJitter(Quaternion.Inverse(rotation) * twist), simulated.InverseInertia));
        var spin = Body.Constraints.HoldTurn(Body.AngularVelocity * Angles.ToRadians(1f) + gained);
        return spin.Length > FastestSpin ? spin * (FastestSpin / spin.Length) : spin;
    }

    private JSymmetricMatrix InertiaOfBox()
    {
        var half = new Vector3(0.01f, 0.01f, 0.01f);
        foreach (var shape in shapes) half = Vector3.Max(half, shape.Reach);
        var squares = Vector3.Scale(half, half) / 3f;
        return new JSymmetricMatrix(squares.y + squares.z, 0f, 0f, squares.x + squares.z, 0f, squares.x + squares.y);
    }

    private bool CollidersMatch()
    {
        CollectColliders();
        var count = 0;
        foreach (var collider in own)
            for (var i = 0; i < collider.PartCount; i++, count++)
            {
                if (count >= shapes.Count || !ReferenceEquals(shapes[count].Collider, collider)) return false;
                Locate(collider, i, out var part, out var place);
                if (!shapes[count].Matches(part, place)) return false;
            }

        return count == shapes.Count;
    }

    private void CollectColliders()
    {
        own.Clear();
        Body.Object.GetAllInChildren(own);
        for (var i = own.Count - 1; i >= 0; i--)
            if (own[i].IsTrigger || !ReferenceEquals(own[i].Owner, Body) || !own[i].CanBeFound) own.RemoveAt(i);
    }

    private SolidShape ShapeOf(Collider collider, int index)
    {
        Locate(collider, index, out var part, out var place);
        return new SolidShape(collider, part, place);
    }

    private void Locate(Collider collider, int index, out Solid part, out Vector3 place)
    {
        collider.GetPart(index, out part, out place);
        part = part.Turned(Quaternion.Inverse(Body.Rotation));
        place = InBody(place) - middle;
    }

    private Vector3 InBody(Vector3 position) => Quaternion.Inverse(Body.Rotation) * (position - Body.Position);
}
