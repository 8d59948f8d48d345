using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Makes a character walk from point to point. Only the steps of his animation move him: this component rotates him, and removes the part
/// of a step that leads away from the target.
/// </summary>
public partial class NpcAnimationWalk : ErrorLessStateBehaviour, IActivationNode
{
    public Transform rootTransform = null!;

    /// <summary>Turning speed in degrees per second.</summary>
    public float rotationSpeed = 400f;
    public float moveSpeedFactor = 1f;

    /// <summary>Squared distance at which the character has reached a point.</summary>
    public float targetReachedMaxDistance = 0.01f;

    /// <summary>Additional turning speed near a point, so that the character never circles it.</summary>
    public float rotationAccumulationMax = 100f;
    public float rotationAccumulationMinRadius = 1f;

    /// <summary>Seconds for which the character continues to walk after his arrival.</summary>
    public float onReachedMomentumSustainDuration;
    public BehaviourTriggerCollection onEndpointReached = new("On Endpoint Reached");

    /// <summary>Start of the ray that finds the ground, relative to the character's feet.</summary>
    public Vector3 rayCastOffset = new(0f, 0.8f, 0f);

    private readonly SafeAction<Animator> animatorMove = new();
    private readonly Queue<Vector3[]> routeQueue = new();
    private SafeAction onEndpointReachedCallback = new();
    private Animator? animator;
    private RigidBody? cachedRigidBody;
    private LayerMask npcCollisionMask;
    private Vector3[]? currentPath;
    private int currentTarget = -1;
    private bool hasReachedEndpoint;
    private float? firstReachedTime;

    /// <summary>Raised after each step of the character's animation.</summary>
    public event Action<Animator> AnimatorMove
    {
        add => animatorMove.Subscribe(value);
        remove => animatorMove.Unsubscribe(value);
    }

    public bool HasTarget => currentTarget >= 0;
    public Vector3? Target => HasTarget ? currentPath![currentTarget] : null;
    public IEnumerable<IActivationNode> Receivers => onEndpointReached.Receivers;

    /// <summary>Added to every position at which the character is placed.</summary>
    public virtual Vector3 Offset { get; set; }

    public virtual Vector3 Position
    {
        get => rootTransform.Position;
        set => rootTransform.Position = value;
    }

    public virtual Quaternion Rotation
    {
        get => rootTransform.Rotation;
        set => rootTransform.Rotation = value;
    }

    /// <summary>
    /// Makes the character walk along a route. If he is already walking, the new route is added after the current one, and the callback is
    /// ignored.
    /// </summary>
    public void EnqueueTarget(Vector3[] route, Action? reachedCallback)
    {
        if (HasTarget)
        {
            routeQueue.Enqueue(route);
            return;
        }

        // Creates a new event, because the old one may be notifying its handlers of the last arrival right now.
        onEndpointReachedCallback = new SafeAction();
        onEndpointReachedCallback.Subscribe(reachedCallback);
        (currentPath, currentTarget) = route.Length > 0 ? (route, 0) : (null, -1);
    }

    /// <summary>Registers a callback again after loading, because saves don't contain callbacks.</summary>
    public void ListenAgain(Vector3[] route, Action reachedCallback)
    {
        if (currentPath is not null && route.AsSpan().EndsWith(currentPath)) onEndpointReachedCallback.Subscribe(reachedCallback);
    }

    /// <summary>Moves the character to a position on the ground.</summary>
    public void GroundedMove(Vector3 position)
    {
        if (cachedRigidBody.Exists()) RigidbodyMove(position);
        else RayCastMove(position);
    }

    /// <summary>Moves the character to a position, with or without ground.</summary>
    public void UngroundedMove(Vector3 position)
    {
        if (!cachedRigidBody.Exists())
        {
            Position = position + Offset;
            return;
        }

        if (cachedRigidBody.UseGravity)
            Log.Error(cachedRigidBody.Object, "Cannot perform ungrounded move because rigidbody of {0} uses gravity", cachedRigidBody.Name);
        RigidbodyMove(position);
    }

    public void RigidbodyMove(Vector3 target) => cachedRigidBody!.MoveTo(target);

    public override void GetState(IWriter writer)
    {
        writer.Write(rootTransform.Position);
        writer.Write(rootTransform.Rotation);
        // Saves can only store the index of the current point up to 127. On a longer route, the points that the character has already
        // passed are therefore omitted.
        var passed = currentPath?.Length > sbyte.MaxValue ? currentTarget : 0;
        writer.Write((sbyte)(currentTarget - passed));
        WriteRoute(writer, currentPath, passed);
        writer.Write(routeQueue.Count);
        foreach (var route in routeQueue) WriteRoute(writer, route, 0);
        writer.Write(hasReachedEndpoint);
    }

    public override void SetState(IReader reader)
    {
        rootTransform.SetPlacement(reader.ReadVector3(), reader.ReadQuaternion());
        currentTarget = reader.ReadSByte();
        currentPath = ReadRoute(reader);
        if ((uint)currentTarget >= (uint)(currentPath?.Length ?? 0)) (currentPath, currentTarget) = (null, -1);
        routeQueue.Clear();
        for (var count = reader.ReadInt32(); count > 0 && reader.HasMore(); count--)
            if (ReadRoute(reader) is { } route) routeQueue.Enqueue(route);
        hasReachedEndpoint = reader.ReadBoolean();
        (firstReachedTime, onEndpointReachedCallback) = (null, new SafeAction());
    }

    public void Propagate() => onEndpointReached.Propagate(this, hasReachedEndpoint, 0f);

    protected override void OnCreated()
    {
        animator = GetInChildren<Animator>();
        if (animator is null) this.Error("{0} on {1} is missing an animator component.", GetType().Name, Name);
        else (animator.Get<AnimatorMoveForwarder>() ?? animator.Object.Add<AnimatorMoveForwarder>()).AnimatorMove += OnAnimatorMoved;
        cachedRigidBody = rootTransform.Get<RigidBody>();
        npcCollisionMask = LayerUtility.LayerToMask(rootTransform.Object.Layer);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    private static void WriteRoute(IWriter writer, Vector3[]? route, int first)
    {
        writer.Write(route is null ? -1 : route.Length - first);
        foreach (var place in route.AsSpan(first)) writer.Write(place);
    }

    private static Vector3[]? ReadRoute(IReader reader)
    {
        var count = reader.ReadInt32();
        if (count < 0) return null;
        var route = new List<Vector3>();
        for (; count > 0 && reader.HasMore(); count--) route.Add(reader.ReadVector3());
        return [.. route];
    }
}
