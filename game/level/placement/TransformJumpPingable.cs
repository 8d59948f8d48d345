using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level make an object jump to this position.</summary>
public sealed class TransformJumpPingable : PingableStateBehaviour
{
    public ControlledTransform? controlledTransform;

    /// <summary>Height of the jump above its origin. The jump takes <see cref="duration"/> seconds.</summary>
    public float height = 2f;
    public float duration = 1f;

    /// <summary>Whether the jumping object also takes on this object's rotation.</summary>
    public bool rotateToTarget;

    public ExtendedCurve interpolation = new();
    public BehaviourTriggerCollection onBegin = new();
    public BehaviourTriggerCollection onComplete = new();

    private bool isJumping;
    private bool hasCompleted;
    private float jumpStartTime;
    private Vector3 originPosition;
    private Quaternion originRotation = Quaternion.Identity;

    public bool IsJumping
    {
        get => isJumping;
        private set
        {
            if (isJumping == value) return;
            isJumping = value;
            hasCompleted |= !value;
            onBegin.Invoke(this, value, 0f);
            onComplete.Invoke(this, !value, 0f);
        }
    }

    /// <summary>Progress of the jump from 0 to 1; always 1 if the duration is 0.</summary>
    public float T => duration > 0f ? (Time.Now - jumpStartTime) / duration : 1f;

    public override IEnumerable<IActivationNode> Receivers => onComplete.Receivers.Concat(onBegin.Receivers);

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => PerformJump();

    public void PerformJump()
    {
        if (!controlledTransform.Exists()) return;
        jumpStartTime = Time.Now;
        originPosition = controlledTransform.Position;
        originRotation = controlledTransform.Rotation;
        IsJumping = true;
    }

    protected override void OnPhysicsStep()
    {
        if (!isJumping || !controlledTransform.Exists()) return;
        // Because times are rounded, a jump could take one physics step more or less, depending on when it begins. The tolerance prevents
        // this.
        var part = T >= 1f - TriggerManager.Rounding / duration ? 1f : T;
        var eased = interpolation.Get(part);
        controlledTransform.Position = Jump.JumpLerp(originPosition, Transform.Position, height, eased);
        if (rotateToTarget) controlledTransform.Rotation = Quaternion.Slerp(originRotation, Transform.Rotation, eased);
        if (part == 1f) IsJumping = false;
    }

    public override void Propagate()
    {
        onBegin.Propagate(this, isJumping, 0f);
        onComplete.Propagate(this, hasCompleted && !isJumping, 0f);
    }

    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        isJumping = flags.Read();
        hasCompleted = flags.Read();
        if (!isJumping) return;
        jumpStartTime = reader.ReadSingle() + Time.Now;
        originPosition = reader.ReadVector3();
        if (rotateToTarget) originRotation = reader.ReadQuaternion();
    }

    public override void GetState(IWriter writer)
    {
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(isJumping);
            flags.Write(hasCompleted);
        }

        if (!isJumping) return;
        writer.Write(jumpStartTime - Time.Now);
        writer.Write(originPosition);
        if (rotateToTarget) writer.Write(originRotation);
    }
}
