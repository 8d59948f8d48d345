/*
 * Moves a fraction t, 0 at the first pose and 1 at the second, toward targetT and places the
 * object by blending the two poses at t. OnCreated captures both poses once, so moving the origin
 * or target object later doesn't change the path. A ping sets targetT and enables the component,
 * and each physics step then advances t until it equals targetT and the end signal is sent. A
 * float ping skips the movement and sets t directly. Saves hold the fraction, the direction and
 * which ends have been reached.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Moves, rotates and scales an object between two poses, for example a door, a lid or a platform. Sends a signal at either end.
/// </summary>
public sealed partial class TransformPingable : PingableStateBehaviour
{
    /// <summary>
    /// Positions of the flags in the byte that GetState writes and SetState reads. Changing a
    /// number would make existing saves load wrongly.
    /// </summary>
    private const int EnabledBit = 0;
    private const int TargetBit = 1;
    private const int ForwardActivatedBit = 2;
    private const int BackActivatedBit = 3;
    /// <summary>
    /// Set if t is exactly 0 or 1. In that case no float follows the byte, and the next flag tells
    /// which end it is.
    /// </summary>
    private const int AtEndBit = 4;
    /// <summary>
    /// Means that t is 1, not that t equals targetT: an object that has just been sent back from
    /// its second pose still sets it.
    /// </summary>
    private const int AtTargetBit = 5;

    /// <summary>The object to move. Defaults to the component's own.</summary>
    public Transform? transformToModify;

    /// <summary>Defines the first pose. Defaults to the moved object.</summary>
    public Transform? originTransform;

    public Transform targetTransform = null!;
    /// <summary>
    /// Seconds for the whole way from 0 to 1. With a duration of 2, a movement that starts at t =
    /// 0.5 takes 1 second.
    /// </summary>
    public float durationForward;
    public float durationBack;
    public ExtendedCurve interpolationForward = new();
    public ExtendedCurve interpolationBack = new();
    public TransformValues tramsfprValues = TransformValues.Position | TransformValues.Rotation | TransformValues.Scale;
    public BehaviourTriggerCollection onTargetReachedForward = new("On Target Reached Forward");
    public BehaviourTriggerCollection onTargetReachedBack = new("On Target Reached Back");

    /// <summary>Whether the scale is also changed if the object has a <see cref="ControlledTransform"/>.</summary>
    public bool properControlledTransformScaling;

    private readonly SafeAction<bool> onMovementChanged = new();
    private ControlledTransform? controlledTransform;
    private TransformInformation from;
    private TransformInformation to;
    private float t;
    /// <summary>
    /// Pings without a value or with a direction set it to 0 or 1, while a float ping can leave any
    /// fraction here.
    /// </summary>
    private float targetT;
    /// <summary>
    /// Whether each end has ever been reached. Moving away doesn't clear these flags; only loading
    /// a state can.
    /// </summary>
    private bool forwardHasActivated;
    private bool backHasActivated;

    [Flags]
    public enum TransformValues
    {
        Position = 1,
        Rotation = 2,
        Scale = 4,
    }

    /// <summary>Raised with true when a ping starts the movement, and with false when it ends.</summary>
    public event Action<bool> OnMovementChanged
    {
        add => onMovementChanged.Subscribe(value);
        remove => onMovementChanged.Unsubscribe(value);
    }

    /// <summary>
    /// Enabled must be checked too, because a stop leaves t and targetT different.
    /// </summary>
    public bool IsMoving => Enabled && t != targetT;
    public bool IsGoingForward => targetT == 1f;

    /// <summary>Whether the object rests in its second pose.</summary>
    public bool IsAtTarget => t == 1f && targetT == 1f;

    public bool TransformPosition => (tramsfprValues & TransformValues.Position) != 0;
    public bool TransformRotation => (tramsfprValues & TransformValues.Rotation) != 0;
    public bool TransformScale => (tramsfprValues & TransformValues.Scale) != 0;

    public override IEnumerable<IActivationNode> Receivers
    {
        get
        {
            foreach (var receiver in onTargetReachedBack.Receivers) yield return receiver;
            foreach (var receiver in onTargetReachedForward.Receivers) yield return receiver;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The order matters: the origin falls back to the moved object, which must be known by
        // then, and the poses below need both.
        if (!transformToModify.Exists()) transformToModify = Transform;
        if (!originTransform.Exists()) originTransform = transformToModify;
        controlledTransform = transformToModify.Get<ControlledTransform>();
        from = TransformInformation.CreateFromLocalSpace(originTransform);
        if (targetTransform.Exists())
        {
            // The target may hang anywhere in the hierarchy, so its pose is converted to the space
            // of the moved object's parent, in which the pose is later applied.
            to = TransformInformation.CreateFromOtherSpace(targetTransform, transformToModify.Parent);
        }
        else
        {
            // With two equal poses, pings still advance t and send the end signals, but the object
            // stays where it is.
            to = from;
            this.Error("The object doesn't move, because the field \"targetTransform\" isn't set.");
        }

        // The component is enabled only during a movement. If there is nothing to move, the first step disables it.
        Enabled = true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.PlayDirection or PingParameterType.Float;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                // Reverses the direction, even during a movement. A fraction left by a float ping
                // counts as forward, so 0.3 leads back to 0.
                targetT = targetT == 0f ? 1f : 0f;
                Enabled = true;
                break;
            // Keeps t and targetT. A later ping with a direction continues from this position,
            // while one without a value turns around.
            case PingParameterType.PlayDirection when parameter.playDirectionParameter == PlayDirection.Stop:
                Enabled = false;
                break;
            case PingParameterType.PlayDirection:
                targetT = parameter.playDirectionParameter == PlayDirection.Reverse ? 0f : 1f;
                Enabled = true;
                break;
            case PingParameterType.Float:
                var before = t;
                SetT(MathUtility.Clamp01(parameter.floatParameter), force: false);
                // Makes the new position the target as well, so that no movement is left over.
                targetT = t;
                Enabled = false;
                // The end signal needs a real change to an end: going from 0.4 to 1 sends it, but
                // a second ping with 1 doesn't.
                if (t == before || !IsEnd(t)) break;
                // TargetReached raises the movement event itself, so the method returns here
                // instead of raising it again below.
                TargetReached(t == 1f);
                return;
            default:
                LogWrongTypeError(parameter);
                return;
        }

        // Gives false after a stop, and also if the object is already at the end that the ping
        // asks for.
        onMovementChanged.Invoke(IsMoving);
    }

    protected override void OnPhysicsStep()
    {
        // The component is disabled one step after the arrival, not on arrival. If a receiver of
        // the end signal sends the object back at once, t differs from targetT again and the
        // movement simply goes on.
        if (t == targetT)
        {
            Enabled = false;
            return;
        }

        // Without a duration, the speed is infinite, and the object arrives in a single step.
        var step = GetSpeed() * Time.Delta;
        // The last step lands exactly on targetT, which the comparisons with == rely on. With a
        // duration of 2 and a delta of 0.02, the step is 0.01, so from 0.995 the remaining 0.005
        // is replaced by the target 1.
        SetT(MathF.Abs(targetT - t) <= step ? targetT : t + (targetT > t ? step : -step), force: false);
        if (t == targetT) TargetReached(targetT == 1f);
    }

    /// <summary>Returns the fraction of the whole movement per second.</summary>
    public float GetSpeed() => 1f / (targetT == 1f ? durationForward : durationBack);

    /// <param name="force">Whether to place a physics body immediately instead of moving it there.</param>
    public void SetT(float newT, bool force)
    {
        // Changes neither targetT nor Enabled, so a running movement continues from the new value.
        t = newT;
        // The direction picks the curve, but both curves are read at the same t. On the way back,
        // interpolationBack is therefore run through from 1 to 0.
        var pose = TransformInformation.InterpolateTo(from, to, newT, targetT == 1f ? interpolationForward : interpolationBack);
        if (controlledTransform.Exists())
            pose.Set(controlledTransform, force, properControlledTransformScaling, TransformPosition, TransformRotation, TransformScale);
        else if (transformToModify.Exists()) pose.Set(transformToModify, TransformPosition, TransformRotation, TransformScale);
    }

    public void TargetReached(bool forward)
    {
        if (forward) forwardHasActivated = true;
        else backHasActivated = true;
        (forward ? onTargetReachedForward : onTargetReachedBack).Invoke(this, true, 0f);
        onMovementChanged.Invoke(false);
    }

    public override void Propagate()
    {
        // Reports whether each end was ever reached, not where the object is now, so both can be
        // true.
        onTargetReachedForward.Propagate(this, forwardHasActivated, 0f);
        onTargetReachedBack.Propagate(this, backHasActivated, 0f);
    }

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        // Must be restored before SetT is called, because SetT chooses the curve by it.
        targetT = BooleanPacker.Get(pack, TargetBit) ? 1f : 0f;
        forwardHasActivated = BooleanPacker.Get(pack, ForwardActivatedBit);
        backHasActivated = BooleanPacker.Get(pack, BackActivatedBit);
        t = !BooleanPacker.Get(pack, AtEndBit) ? reader.ReadSingle() : BooleanPacker.Get(pack, AtTargetBit) ? 1f : 0f;
        // If the object has a ControlledTransform, that component restores the position itself.
        if (!controlledTransform.Exists()) SetT(t, force: true);
        Enabled = BooleanPacker.Get(pack, EnabledBit);
    }

    public override void GetState(IWriter writer)
    {
        // An object that rests at its second pose after its first movement sets bits 1, 2, 4 and 5
        // and writes no float. Halfway, bits 4 and 5 are clear and t follows the byte.
        var pack = BooleanPacker.Set(0, EnabledBit, Enabled);
        pack = BooleanPacker.Set(pack, TargetBit, targetT != 0f);
        pack = BooleanPacker.Set(pack, ForwardActivatedBit, forwardHasActivated);
        pack = BooleanPacker.Set(pack, BackActivatedBit, backHasActivated);
        pack = BooleanPacker.Set(pack, AtEndBit, IsEnd(t));
        pack = BooleanPacker.Set(pack, AtTargetBit, IsEnd(t) && t != 0f);
        writer.Write(pack);
        if (!IsEnd(t)) writer.Write(t);
    }

    private static bool IsEnd(float t) => t is 0f or 1f;
}
