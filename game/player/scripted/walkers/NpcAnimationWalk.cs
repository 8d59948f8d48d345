using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Leads a character of the story from place to place. He moves by nothing but the steps of his own animation; this only
/// turns him, and takes out of a step what would lead him away from his goal.
/// </summary>
public partial class NpcAnimationWalk : ErrorLessStateBehaviour, IActivationNode
{
    /// <summary>Who walks.</summary>
    public Transform rootTransform = null!;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed = 400f;
    public float moveSpeedFactor = 1f;

    /// <summary>The squared distance at which he has reached a place.</summary>
    public float targetReachedMaxDistance = 0.01f;

    /// <summary>Near a place he turns faster, so that he never circles it.</summary>
    public float rotationAccumulationMax = 100f;
    public float rotationAccumulationMinRadius = 1f;

    /// <summary>Seconds for which he goes on when he has arrived.</summary>
    public float onReachedMomentumSustainDuration;
    public BehaviourTriggerCollection onEndpointReached = new("On Endpoint Reached");

    /// <summary>From here he looks for the ground, seen from his feet.</summary>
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

    /// <summary>Raised with every step of his animation, when he has made it.</summary>
    public event Action<Animator> AnimatorMove
    {
        add => animatorMove.Subscribe(value);
        remove => animatorMove.Unsubscribe(value);
    }

    public bool HasTarget => currentTarget >= 0;
    public Vector3? Target => HasTarget ? currentPath![currentTarget] : null;
    public IEnumerable<IActivationNode> Receivers => onEndpointReached.Receivers;

    /// <summary>Added to every place where he is put.</summary>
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

    /// <summary>Sends him on a way, or on it after the present one; then nobody else is told of the arrival.</summary>
    public void EnqueueTarget(Vector3[] route, Action? reachedCallback)
    {
        if (HasTarget)
        {
            routeQueue.Enqueue(route);
            return;
        }

        // A new one: the old may just be telling of the last arrival.
        onEndpointReachedCallback = new SafeAction();
        onEndpointReachedCallback.Subscribe(reachedCallback);
        (currentPath, currentTarget) = route.Length > 0 ? (route, 0) : (null, -1);
    }

    /// <summary>A save doesn't hold who wants to hear of the arrival: after a load they ask again.</summary>
    public void ListenAgain(Vector3[] route, Action reachedCallback)
    {
        if (currentPath is not null && route.AsSpan().EndsWith(currentPath)) onEndpointReachedCallback.Subscribe(reachedCallback);
    }

    /// <summary>Puts him there on the ground.</summary>
    public void GroundedMove(Vector3 position)
    {
        if (cachedRigidBody.Exists()) RigidbodyMove(position);
        else RayCastMove(position);
    }

    /// <summary>Puts him there, ground or not.</summary>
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
        // A save counts to 127. Of a longer way it keeps what still lies ahead.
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
