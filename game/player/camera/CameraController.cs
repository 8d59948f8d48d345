using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// Controls the level's camera, which never rotates. It shows the queued targets by priority, then the weighted targets of the level, and
/// by default the hero.
/// </summary>
public sealed partial class CameraController : ErrorLessStateBehaviour
{
    /// <summary>If false, other code can move the camera.</summary>
    public bool isActive = true;

    /// <summary>The default camera target. Follows the hero, and supplies all values that other targets don't specify.</summary>
    public CameraBehaviour defaultBehaviour = FollowPlayer();

    /// <summary>Added to the camera size that a target requests.</summary>
    public float orthographicSizeAddition = 0.28125f;

    /// <summary>Factor for the camera's size on almost square screens, so that they show enough to the left and right.</summary>
    public float lowAspectRatioScaleFactor = 1.25f;

    private readonly SafeAction<Camera> onPostMove = new();

    // Created on first use, because other components may request views earlier.
    private PrioritizedTargetsList? prioritizedTargets;
    private QueuedCameraTarget? currentQueuedTarget;

    /// <summary>Raised in every frame after the camera has moved.</summary>
    public event Action<Camera> OnPostMove
    {
        add => onPostMove.Subscribe(value);
        remove => onPostMove.Unsubscribe(value);
    }

    /// <summary>A fixed number, because each scene has only one camera controller.</summary>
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

    /// <summary>The components that have requested the queued views.</summary>
    public IEnumerable<Component?> Affectors
    {
        get
        {
            foreach (var queued in CameraTargetQueue) yield return queued.Sender;
        }
    }

    private PrioritizedTargetsList Targets => prioritizedTargets ??= new PrioritizedTargetsList(defaultBehaviour);

    /// <summary>Requests a view until it is removed. The lowest priority value wins, and among equal ones the earliest request.</summary>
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

    /// <summary>Runs after all other updates, so that every object to follow has reached its position.</summary>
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

    /// <summary>Switches to the first view in the queue, unless the camera already shows it.</summary>
    private void SelectTarget()
    {
        if (IsCorrectTarget) return;
        var lost = currentQueuedTarget;
        Serve(null);
        lost?.CameraTarget.ReachedTargetOrLostFocus(this);
        // A receiver of the previous view's signal may have requested another view, which is then already active.
        if (IsCorrectTarget) return;

        Serve(FirstCameraTarget);
        zoomStartTime = moveStartTime = Time;
        zoomStartPosition = CachedCamera?.OrthographicSize ?? 0f;
        moveStartPosition = Transform.Position;
        if (MoveMode == TargetMode.Interpolate) positionSmoothing.Velocity = Vector3.Zero;
        if (ZoomMode == TargetMode.Interpolate) zoomSmoothing.Velocity = 0f;
    }

    /// <summary>
    /// Changes the current view. The new view may use another clock, so the start times of running movements are converted to that clock.
    /// </summary>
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
