using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Moves the level's camera, which never turns. It shows what its targets ask for: first those that somebody has queued, by
/// their priority, then the weighted ones of the level, and as a rule the hero.
/// </summary>
public sealed partial class CameraController : ErrorLessStateBehaviour
{
    /// <summary>One that is off leaves the camera to others.</summary>
    public bool isActive = true;

    /// <summary>Follows the hero, and answers whatever the others leave open.</summary>
    public CameraBehaviour defaultBehaviour = FollowPlayer();

    /// <summary>Added to every size that a target gives.</summary>
    public float orthographicSizeAddition = 0.28125f;

    /// <summary>Screens that are almost square see more above and below, so that they see enough to the sides.</summary>
    public float lowAspectRatioScaleFactor = 1.25f;

    private readonly SafeAction<Camera> onPostMove = new();

    // Made when first asked for: others may queue their wishes before this object wakes up.
    private PrioritizedTargetsList? prioritizedTargets;
    private QueuedCameraTarget? currentQueuedTarget;

    /// <summary>Raised in every frame once the camera has its place.</summary>
    public event Action<Camera> OnPostMove
    {
        add => onPostMove.Subscribe(value);
        remove => onPostMove.Unsubscribe(value);
    }

    /// <summary>There is one in a scene, and saves know it by this number.</summary>
    public override short Identifier
    {
        get => (short)QuenbyCore.Identifiable.Identifier.SceneCameraController;
        set { }
    }

    public CameraBehaviour DefaultBehaviour => defaultBehaviour;
    public OrderedList<QueuedCameraTarget> CameraTargetQueue => Targets.Queue;
    public CombinedCameraTarget CombinedTarget => Targets.CombinedTarget;
    public QueuedCameraTarget? FirstCameraTarget => CameraTargetQueue.Count > 0 ? CameraTargetQueue.First : null;
    public bool IsCorrectTarget => ReferenceEquals(currentQueuedTarget, FirstCameraTarget);
    public CameraBehaviour CurrentBehaviour => currentQueuedTarget?.CameraTarget ?? defaultBehaviour;

    /// <summary>Who has asked for the views that are queued.</summary>
    public IEnumerable<Component?> Affectors
    {
        get
        {
            foreach (var queued in CameraTargetQueue) yield return queued.Sender;
        }
    }

    private PrioritizedTargetsList Targets => prioritizedTargets ??= new PrioritizedTargetsList(defaultBehaviour);

    /// <summary>Asks for a view until it is removed. The lower priority wins, and among equals who came first.</summary>
    public void AddCameraTarget(Component? sender, CameraBehaviour? target, float priority)
    {
        if (target is null)
        {
            this.Error("Target may not be null.");
            return;
        }

        CameraTargetQueue.Add(new QueuedCameraTarget(sender, target, priority));
        SelectTarget();
    }

    public void AddCameraTargetOneShot(Component? sender, CameraBehaviour? target, float priority) =>
        AddCameraTarget(sender, target, priority);

    public bool RemoveCameraTarget(CameraBehaviour? target)
    {
        var index = IndexOf(target);
        if (index < 0) return false;
        CameraTargetQueue.RemoveAt(index);
        SelectTarget();
        return true;
    }

    /// <summary>True for a view that somebody has asked for and not yet removed.</summary>
    public bool IsQueued(CameraBehaviour target) => IndexOf(target) >= 0;

    public void RegisterWeightedCameraTarget(IWeightedCameraTarget target) => CombinedTarget.Add(target);
    public void UnRegisterWeightedCameraTarget(IWeightedCameraTarget target) => CombinedTarget.Remove(target);

    protected override void OnCreated()
    {
        CachedCamera = Get<Camera>();
        CachedUICamera = this.FindChildWithName("UICamera", StringComparison.Ordinal)?.Get<Camera>();
        audioListenerTarget = this.FindChildWithName("AudioListenerTarget");
        movePosition = Transform.Position;
        zoomSize = CachedCamera?.OrthographicSize ?? 0f;
    }

    protected override void OnStart()
    {
        base.OnStart();
        CameraManager.Instance.Register(CachedCamera);
        cameraForward = CameraManager.Rotation * Vector3.Forward;
        AudioListenerManager.Target = audioListenerTarget;
    }

    /// <summary>By now everything that can be followed has its place.</summary>
    protected override void OnAfterFrame()
    {
        if (isActive) Follow();
        else LeaveToOthers();
        if (CachedCamera is { } camera) onPostMove.Invoke(camera);
        if (isActive) PlaceListener();
    }

    private static CameraBehaviour FollowPlayer() => new()
    {
        target = new CameraTarget
        {
            includePlayerInTargets = true,
            targetOffsetHasValue = true,
            targetOffset = new Vector3(-20.6f, 15.49f, -20.6f),
            orthoGraphicSizeHasValue = true,
            orthographicSize = 5f,
        },
        moveMode = TargetMode.MoveTowards,
        moveSpeedHasValue = true,
        moveSpeed = 8f,
        moveSmoothTimeHasValue = true,
        moveSmoothTime = 0.5f,
        moveInterpolation = Interpolation.Linear,
        moveDuration = 1.2f,
        zoomMode = TargetMode.MoveTowards,
        zoomSpeedHasValue = true,
        zoomSpeed = 8f,
        zoomSmoothTimeHasValue = true,
        zoomSmoothTime = 0.1f,
        zoomInterpolation = Interpolation.Linear,
        zoomDuration = 0.125f,
    };

    private int IndexOf(CameraBehaviour? target)
    {
        for (var i = 0; i < CameraTargetQueue.Count; i++)
            if (ReferenceEquals(CameraTargetQueue[i].CameraTarget, target)) return i;
        return -1;
    }

    /// <summary>Turns to the first in the queue, if it isn't the one that the camera shows already.</summary>
    private void SelectTarget()
    {
        if (IsCorrectTarget) return;
        var lost = currentQueuedTarget;
        Serve(null);
        lost?.CameraTarget.ReachedTargetOrLostFocus(this);
        // Whoever has just heard that may have asked for another view, which the camera serves by now.
        if (IsCorrectTarget) return;

        Serve(FirstCameraTarget);
        zoomStartTime = moveStartTime = Time;
        zoomStartPosition = CachedCamera?.OrthographicSize ?? 0f;
        moveStartPosition = Transform.Position;
        if (MoveMode == TargetMode.Interpolate) positionSmoothing.Velocity = Vector3.Zero;
        if (ZoomMode == TargetMode.Interpolate) zoomSmoothing.Velocity = 0f;
    }

    /// <summary>The next view may have another clock: what has begun goes on where it was.</summary>
    private void Serve(QueuedCameraTarget? target)
    {
        var timeBefore = Time;
        currentQueuedTarget = target;
        var change = Time - timeBefore;
        moveStartTime += change;
        zoomStartTime += change;
        deathZoomStartTime += change;
        shakeTarget.shakeStartTime += change;
    }
}
