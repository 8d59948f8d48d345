using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A windmill that blows in the direction of its head. The objects on this side are activated while the wings have their full speed and the
/// head isn't rotating. <see cref="WindmillRotation"/> rotates the head.
/// </summary>
public sealed partial class Windmill : ActivatableStateBehaviour
{
    private const float BLOW_LOOP_START_DELAY = 1f;

    /// <summary>The outputs for the four sides of the windmill.</summary>
    public BehaviourTriggerCollection?[] affectedObjects = [];

    public BehaviourTriggerCollection onAnyDisabled = new("On Any Disabled");

    /// <summary>Full speed of the wings in degrees per second, reached after <see cref="wingAccelerationTime"/> seconds.</summary>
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
        if (wings is null) this.Error("Windmill needs a descendant with the path \"Model/Windmill/Wings\".");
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

    // The windmill normally reacts only to changes of its visible state. After a save has been loaded, however, all signals are repeated,
    // so the receivers must be notified here, too.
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

    /// <summary>Notifies the objects on each side of the windmill whether the wind reaches them.</summary>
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
            // If the head was still rotating when the game was saved, no side is switched on yet. Otherwise, no signal would be sent when
            // the head reaches its side.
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
