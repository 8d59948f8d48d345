/*
 * Combines a collider's enabled and trigger flags into one ColliderState, which is saved as a
 * single byte and applied again on loading. GetColliderState and SetColliderState do the
 * conversion, and both the property and the save methods go through them. Contact events are
 * passed on by forwarders on the collider's object, with a separate slot for each kind of contact.
 * A slot requests its forwarder when a handler is added and is released when one is removed.
 */
using System;
using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Saves whether a collider is disabled, solid or a trigger, and reports its contacts.</summary>
public sealed class ControlledCollider : EnableableStateBehaviour, IControlledCollider, IController
{
    /// <summary>
    /// The state, Enabled and Bounds need an assigned collider. Center gives zero without one, and
    /// event handlers can still be added.
    /// </summary>
    public Collider? collider;

    private ForwarderSlot<CollisionEnterForwarder> collisionEnter;
    private ForwarderSlot<CollisionStayForwarder> collisionStay;
    private ForwarderSlot<CollisionExitForwarder> collisionExit;
    private ForwarderSlot<TriggerEnterForwarder> triggerEnter;
    private ForwarderSlot<TriggerStayForwarder> triggerStay;
    private ForwarderSlot<TriggerExitForwarder> triggerExit;

    public event Action<SceneObject, Collision> CollisionEnter
    {
        add => collisionEnter.Ensure(Hearer).CollisionEnter += value;
        remove
        {
            // Without a forwarder there is no handler to remove, but the slot is released in
            // either case. The other events follow the same pattern.
            if (collisionEnter.Current is { } forwarder) forwarder.CollisionEnter -= value;
            collisionEnter.Release();
        }
    }

    public event Action<SceneObject, Collision> CollisionStay
    {
        add => collisionStay.Ensure(Hearer).CollisionStay += value;
        remove
        {
            if (collisionStay.Current is { } forwarder) forwarder.CollisionStay -= value;
            collisionStay.Release();
        }
    }

    public event Action<SceneObject, Collision> CollisionExit
    {
        add => collisionExit.Ensure(Hearer).CollisionExit += value;
        remove
        {
            if (collisionExit.Current is { } forwarder) forwarder.CollisionExit -= value;
            collisionExit.Release();
        }
    }

    public event Action<SceneObject, Collider> TriggerEnter
    {
        add => triggerEnter.Ensure(Hearer).TriggerEnter += value;
        remove
        {
            if (triggerEnter.Current is { } forwarder) forwarder.TriggerEnter -= value;
            triggerEnter.Release();
        }
    }

    public event Action<SceneObject, Collider> TriggerStay
    {
        add => triggerStay.Ensure(Hearer).TriggerStay += value;
        remove
        {
            if (triggerStay.Current is { } forwarder) forwarder.TriggerStay -= value;
            triggerStay.Release();
        }
    }

    public event Action<SceneObject, Collider> TriggerExit
    {
        add => triggerExit.Ensure(Hearer).TriggerExit += value;
        remove
        {
            if (triggerExit.Current is { } forwarder) forwarder.TriggerExit -= value;
            triggerExit.Release();
        }
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Enabled", "If true, will collide with other colliders, if false will not")]
    public override bool Enabled
    {
        get => collider!.Enabled;
        // Doesn't touch IsTrigger, so a trigger that is disabled and enabled again here is still a
        // trigger.
        set => collider!.Enabled = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Collider State", "The state of the collider (collision, trigger, disabled)")]
    public ColliderState ColliderState
    {
        get => GetColliderState();
        set => SetColliderState(value);
    }

    /// <summary>Centre in the collider's local space.</summary>
    [InvokableVariable(VariableAccess.Read, "Center", "The center of the collider in local space")]
    public Vector3 Center => collider switch
    {
        SphereCollider sphere => sphere.Center,
        BoxCollider box => box.Center,
        CapsuleCollider capsule => capsule.Center,
        _ => Vector3.Zero,
    };

    /// <summary>Bounds in world space.</summary>
    [InvokableVariable(VariableAccess.Read, "Bounds", "The bounds of the collider")]
    public Bounds Bounds => collider!.Bounds;

    /// <summary>Radius of a sphere collider, or of a sphere around the bounds of any other collider.</summary>
    [InvokableVariable(VariableAccess.Read, "Radius", "The radius of the bounding sphere of the collider")]
    public float Radius => collider is SphereCollider sphere ? sphere.Radius : Bounds.extents.Length;

    public object? ControlledObject
    {
        get => collider.OrNull();
        // Discards the result. Call SetControlledObject directly to learn whether the object was
        // accepted.
        set => SetControlledObject(value);
    }

    /// <summary>
    /// Evaluated each time a handler is added, so it follows the collider assigned at that moment.
    /// The collider may be on another object than this component.
    /// </summary>
    private SceneObject Hearer => collider.OrNull()?.Object ?? Object;

    public Vector3 GetOffsetFrom(Vector3 position) => collider!.Transform.Position - position + Center;

    public ColliderState GetColliderState()
    {
        // Tested first, so a disabled trigger counts as Disabled. A save made in this state
        // doesn't tell whether the collider was solid or a trigger.
        if (!Enabled) return ColliderState.Disabled;
        return collider!.IsTrigger ? ColliderState.EnabledTrigger : ColliderState.EnabledCollider;
    }

    /// <summary>
    /// Values outside the enum change nothing: a saved byte of 7 leaves the collider as it is.
    /// </summary>
    public void SetColliderState(ColliderState colliderState)
    {
        if (colliderState is ColliderState.EnabledCollider or ColliderState.EnabledTrigger)
        {
            // Set before enabling, so that a disabled collider doesn't become active in its
            // previous role, for example as a solid obstacle instead of a trigger.
            collider!.IsTrigger = colliderState == ColliderState.EnabledTrigger;
            Enabled = true;
        }
        else if (colliderState == ColliderState.Disabled)
        {
            // IsTrigger keeps its value, so setting Enabled to true later brings back the previous
            // role.
            Enabled = false;
        }
    }

    public bool SetControlledObject(object? controlledObject) => ControlledField.TrySet(ref collider, controlledObject);

    /// <summary>
    /// The cast accepts any byte; SetColliderState filters out unknown values. Exactly one byte is
    /// read, matching GetState, so that the data after it stays aligned.
    /// </summary>
    public override void SetState(IReader reader) => SetColliderState((ColliderState)reader.ReadByte());
    public override void GetState(IWriter writer) => writer.WriteByte((int)GetColliderState());
    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNull(collider);

    protected override void OnReset() => collider = Get<Collider>();
}
