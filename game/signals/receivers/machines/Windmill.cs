using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A mill that blows where it looks. Its wings take their time to reach full speed; then, unless the head is turning, it switches on
/// what belongs to the side that it faces. <see cref="WindmillRotation"/> turns the head.
/// </summary>
public sealed partial class Windmill : ActivatableStateBehaviour
{
    private const float BLOW_LOOP_START_DELAY = 1f;

    /// <summary>What happens on each of its four sides.</summary>
    public BehaviourTriggerCollection?[] affectedObjects = [];

    public BehaviourTriggerCollection onAnyDisabled = new("On Any Disabled");

    /// <summary>Degrees a second at full speed, and the seconds until then.</summary>
    public float wingSpeed;
    public float wingAccelerationTime;

    public ControlledAudioSourceClip? blowStartSound;
    public ControlledAudioSourceClip? blowEndSound;
    public ControlledAudioSourceClip? blowLoopSound;

    private Transform? wings;
    private Transform? otherWings;
    private float currentWingSpeed;
    private float targetWingSpeed;
    private float blowLoopStartTime;
    private bool wasDisabled;

    public float WingAcceleration => wingSpeed / wingAccelerationTime;
    public bool SpeedTargetReached => MathUtility.Approximately(currentWingSpeed, targetWingSpeed);
    public bool IsActive => !isRotationActivated && IsWingsActivated;

    public override IEnumerable<IActivationNode> Receivers => affectedObjects.SelectMany(static side => side?.Receivers ?? []);

    private bool IsWingsActivated => isAppearingEnabled && SpeedTargetReached && targetWingSpeed == wingSpeed;

    protected override void OnCreated()
    {
        base.OnCreated();
        model = Transform.Find("Model");
        wings = Transform.Find("Model/Windmill/Wings");
        if (wings is null) this.Error("{0} needs wings, at Model/Windmill/Wings below it.", Name);
        otherWings = Transform.Find("Model/Windmill/OtherWings");
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
        if (isEnabled) SetWingsEnabled(true);
    }

    public void SetWingsEnabled(bool on)
    {
        blowLoopSound.SafeStop();
        (on ? blowStartSound : blowEndSound).SafePlay();
        targetWingSpeed = on ? wingSpeed : 0f;
        if (on) blowLoopStartTime = Time.Now + BLOW_LOOP_START_DELAY;
    }

    // Outside the pass after a load only the visible change counts. In the pass whoever listens has to hear once more.
    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
        if (ActivatableManager.IsPropagating) Propagate();
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        SetWingsEnabled(enabled);
        UpdateState();
    }

    protected override void OnFrame()
    {
        if (!UpdateClock.UsePhysicsStep()) Advance();
    }

    protected override void OnPhysicsStep()
    {
        if (UpdateClock.UsePhysicsStep()) Advance();
    }

    private void Advance()
    {
        if (!UpdateClock.TryGetStep(out var delta)) return;
        UpdateRotation(delta);
        UpdateSpeed(delta);
        RotateWings(currentWingSpeed * delta);
        if (isRotationActivated && Time.Now >= rotationLoopStartTime && !rotateLoopSound.SafeIsPlaying()) rotateLoopSound.SafePlay();
        if (isAppearingEnabled && Time.Now >= blowLoopStartTime && !blowLoopSound.SafeIsPlaying()) blowLoopSound.SafePlay();
    }

    private void UpdateSpeed(float delta)
    {
        if (SpeedTargetReached) return;
        currentWingSpeed = MathUtility.MoveTowards(currentWingSpeed, targetWingSpeed, WingAcceleration, delta);
        if (IsWingsActivated) UpdateState();
    }

    private void RotateWings(float degrees)
    {
        if (degrees == 0f) return;
        Turn(wings);
        Turn(otherWings);

        void Turn(Transform? turned)
        {
            if (turned.Exists()) turned.Rotation = Quaternion.AngleAxis(degrees, turned.Forward) * turned.Rotation;
        }
    }

    /// <summary>Tells all sides which of them the wind reaches.</summary>
    private void UpdateState()
    {
        UpdateTargets();
        if (IsActive) return;
        wasDisabled = true;
        onAnyDisabled.Invoke(this, true, 0f);
    }

    private void UpdateTargets()
    {
        for (var side = 0; side < affectedObjects.Length; side++)
        {
            if (affectedObjects[side] is not { } targets) continue;
            TellWhereWindComesFrom(targets);
            // In the pass after a load a head that still settles has reached no side: else its arrival would be no news.
            if (ActivatableManager.IsPropagating) targets.Propagate(this, IsActive && side == index, 0f);
            else targets.Invoke(this, IsActive && side == targetIndex, 0f);
        }
    }

    private void TellWhereWindComesFrom(BehaviourTriggerCollection targets)
    {
        foreach (var trigger in targets.collection)
            if (trigger is { targetType: BehaviourTargetType.Activate, target: { } cloud } && cloud.Exists()
                && cloud.GetInChildren<GasWindShadow>(includeInactive: true) is { } gas)
                gas.WindOrigin = Transform;
    }

    public override void Propagate()
    {
        base.Propagate();
        UpdateTargets();
        onAnyDisabled.Propagate(this, wasDisabled, 0f);
    }
}
