using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves an object along a line in both directions, and triggers the points on the line that it passes.</summary>
public sealed class BezierTravelPingable : PingableStateBehaviour
{
    /// <summary>Whether the hero is riding on a moving platform in one particular level, where no other ground may move him.</summary>
    public static bool movingOnPlatformInW03_L03;

    /// <summary>If null, this component's object is moved.</summary>
    public ControlledTransform? transformToMove;

    public BezierLine bezierLine = null!;

    /// <summary>Progress along the line over time.</summary>
    public ExtendedCurve curve = new();

    /// <summary>Travel time for the whole line in seconds.</summary>
    public float duration;

    /// <summary>Whether the moving object faces its direction of travel.</summary>
    public bool facePath;
    public bool flipFaceForward;
    public float rotationSpeed = 1000f;
    public BezierLineActivationPoint[] activationPoints = [new()];

    /// <summary>The vector by which the platform has moved the hero in the last frame.</summary>
    [NotSerialized] public Vector3 velocity;

    /// <summary>
    /// Whether each point has ever been triggered. <see cref="activationCalled"/> contains whether it has been triggered since the last
    /// start.
    /// </summary>
    private bool[] targetReached = [];
    private bool[] activationCalled = [];
    private float t;
    private float targetT;
    private float lastT;
    private bool carriesHero;

    static BezierTravelPingable() => CleanStart.Register(static () => movingOnPlatformInW03_L03 = false);

    public float Speed => 1f / duration;
    public bool IsMoving => t != targetT;
    public override IEnumerable<IActivationNode> Receivers => activationPoints.SelectMany(static point => point.triggers.Receivers);

    protected override void OnCreated()
    {
        transformToMove ??= Get<ControlledTransform>();
        if (transformToMove is null)
            this.Error("No transform to move found. Either assign \"Transform To Move\" or add a ControlledTransform to this object.");
        targetReached = new bool[activationPoints.Length];
        activationCalled = new bool[activationPoints.Length];
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    /// <summary>Releases the hero, because the scene may be unloaded while the object is still carrying him.</summary>
    protected override void OnDisabled() => LetGoOfHero();

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.Bool or PingParameterType.PlayDirection or PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.Bool:
                flipFaceForward = parameter.boolParameter;
                break;
            case PingParameterType.Float:
                Array.Clear(activationCalled);
                ForcePosition(parameter.floatParameter);
                break;
            case PingParameterType.PlayDirection when parameter.playDirectionParameter == PlayDirection.Stop:
                targetT = t;
                break;
            case PingParameterType.PlayDirection:
                Array.Clear(activationCalled);
                targetT = parameter.playDirectionParameter == PlayDirection.Forward ? 1f : 0f;
                break;
            default:
                LogWrongTypeError(parameter);
                break;
        }
    }

    public override void Propagate()
    {
        for (var i = 0; i < activationPoints.Length; i++) activationPoints[i].triggers.Propagate(this, targetReached[i], 0f);
    }

    public void ForcePosition(float t)
    {
        this.t = Math.Clamp(t, 0f, 1f);
        transformToMove.OrNull()?.Position = GetPosition(this.t);
    }

    protected override void OnFrame()
    {
        if (!IsMoving) LetGoOfHero();
        else if (Time.Delta > 0f && transformToMove.OrNull() is { } moved) Travel(moved);
    }

    private void Travel(ControlledTransform moved)
    {
        lastT = t;
        var lastPosition = moved.Position;
        t = duration > 0f ? MathUtility.MoveTowards(t, targetT, Time.Delta / duration) : targetT;
        moved.Position = GetPosition(t);
        InvokeTargets();
        if (SceneManager.Scene == SceneIdentifier.W03_L03) CarryHero(moved.Position - lastPosition);
        if (!facePath) return;
        var direction = GetDirection(t) * (flipFaceForward ? -1f : 1f);
        if (direction.SqrLength >= 1e-10f) moved.Rotation = Quaternion.LookRotation(direction);
    }

    private void CarryHero(Vector3 way)
    {
        velocity = way;
        if (PlayerManager.Controller is { Enabled: true } controller) controller.Move(way);
        carriesHero = movingOnPlatformInW03_L03 = true;
    }

    private void LetGoOfHero()
    {
        if (carriesHero) carriesHero = movingOnPlatformInW03_L03 = false;
    }

    /// <summary>Triggers each point that the object passes, once per run.</summary>
    private void InvokeTargets()
    {
        for (var i = 0; i < activationPoints.Length; i++)
        {
            var point = activationPoints[i];
            if (activationCalled[i] || !IsPassed(point)) continue;
            activationCalled[i] = targetReached[i] = true;
            point.triggers.Invoke(this, true, 0f);
        }
    }

    private bool IsPassed(BezierLineActivationPoint point) =>
        (targetT == 0f && t <= point.targetT && (point.activationMode & BezierLineActivationMode.Back) != 0)
        || (targetT == 1f && t >= point.targetT && (point.activationMode & BezierLineActivationMode.Forward) != 0);

    private Vector3 GetPosition(float t) => bezierLine.GetDistanceNormalizedPosition(curve.Get(t));
    private Vector3 GetDirection(float t) => bezierLine.GetDistanceNormalizedDirection(curve.Get(t));

    /// <summary>
    /// Saves the progress along the path, but not the position of the moving object, because that object saves it itself.
    /// </summary>
    public override void GetState(IWriter writer)
    {
        bool isTargetEnd = targetT is 0f or 1f, isEnd = t is 0f or 1f;
        writer.WriteFlags(isTargetEnd, targetT != 0f, isEnd, t != 0f);
        if (!isTargetEnd) writer.Write(targetT);
        if (!isEnd) writer.Write(t);
        if (IsMoving && facePath) writer.Write(lastT);
        writer.Write(targetReached);
        writer.Write(activationCalled);
        writer.Write(flipFaceForward);
    }

    public override void SetState(IReader reader)
    {
        var (isTargetEnd, isTargetFar, isEnd, isFar) = reader.ReadFlags();
        targetT = !isTargetEnd ? reader.ReadSingle() : isTargetFar ? 1f : 0f;
        t = !isEnd ? reader.ReadSingle() : isFar ? 1f : 0f;
        if (IsMoving && facePath) lastT = reader.ReadSingle();
        reader.Read(targetReached);
        reader.Read(activationCalled);
        flipFaceForward = reader.ReadBoolean();
    }
}
