/*
 * Runs the walk as a small state machine. A ping or a direct call sets the direction and
 * subscribes to the AnimatorMove event of npcWalk; each animation step then advances the progress
 * on the line, or the straight overshoot after arrival, until Stop unsubscribes. Position and
 * rotation are derived from the progress, not from the animation's own path. npcWalk must be set
 * before a start, a stop or a load.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Makes a character walk along a curved line by the steps of his animation. The line starts at his current position.</summary>
public partial class NpcBezierRoutePingable : PingableStateBehaviour
{
    private const float LinedUpDot = 0.999999f;

    public BezierLine? bezierLine;
    public NpcAnimationWalk? npcWalk;
    public RotationMode rotationMode;

    /// <summary>
    /// Selects how long the character keeps walking after his arrival: for the duration set in <see cref="npcWalk"/> if true, otherwise for
    /// <see cref="overshootTime"/>.
    /// </summary>
    public bool useNpcWalkOvershootTime = true;
    public float overshootTime = 0.1f;

    /// <summary>
    /// Speed in degrees per second at which the character turns at the start of the route, until it faces along the line.
    /// </summary>
    public float rotationCatchUpSpeed = 200f;
    public GroundedMode groundedMode;
    public BehaviourTriggerCollection onTargetReached = new("On Target Reached");

    protected RouteState state;

    /// <summary>Progress from 0 at the line's start to 1 at its end.</summary>
    protected float t;

    private EndPointOverwrittenBezierLine? line;
    private bool wasTargetReached;
    private bool rotationReached;
    private float overshootEndTime;
    private Vector3 lastDirection;

    public RouteState State => state;
    public override IEnumerable<IActivationNode> Receivers => onTargetReached.Receivers;

    /// <summary>
    /// Created on first use and then kept, so assigning another bezierLine afterwards doesn't
    /// change the route.
    /// </summary>
    private EndPointOverwrittenBezierLine Line => line ??= new EndPointOverwrittenBezierLine(bezierLine!);
    private float Target => state == RouteState.MovingBackwards ? 0f : 1f;
    private float OvershootTime => useNpcWalkOvershootTime ? npcWalk!.onReachedMomentumSustainDuration : overshootTime;

    public virtual void StartForward()
    {
        // Replacing the start lets the walk begin where the character stands, without a jump. An
        // End set by an earlier reverse walk stays until a reset or a load.
        Line.Start = npcWalk!.Position;
        Begin(0f, RouteState.MovingForward);
    }

    public virtual void StartReverse()
    {
        Line.End = npcWalk!.Position;
        Begin(1f, RouteState.MovingBackwards);
    }

    public virtual void Stop()
    {
        npcWalk!.AnimatorMove -= AnimatorMove;
        state = RouteState.Stopped;
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.PlayDirection or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset)
        {
            Line.Reset();
            Stop();
            // Must follow Stop, which sets Stopped. With None, GetState writes no progress.
            state = RouteState.None;
            return;
        }

        switch (parameter.playDirectionParameter)
        {
            case PlayDirection.Forward:
                StartForward();
                break;
            case PlayDirection.Reverse:
                StartReverse();
                break;
            case PlayDirection.Stop:
                Stop();
                break;
        }
    }

    public override void Propagate() => onTargetReached.Propagate(this, wasTargetReached, 0f);

    /// <summary>Called after each step of the character's animation.</summary>
    protected virtual void AnimatorMove(Animator animator)
    {
        if (state <= RouteState.Stopped) return;
        // Only the part of the step along the facing direction counts. A sideways or backward step
        // gives zero or less and is ignored; the negated test below also rejects NaN.
        var step = Vector3.Dot(animator.DeltaPosition, animator.RootRotation * Vector3.Forward);
        if (!(step > 0f)) return;
        if (state == RouteState.Overshooting) Overshoot(step);
        else Advance(step);
    }

    private void Begin(float from, RouteState direction)
    {
        (t, state, rotationReached, wasTargetReached) = (from, direction, false, false);
        onTargetReached.Invoke(this, false, 0f);
        npcWalk!.AnimatorMove += AnimatorMove;
    }

    /// <summary>
    /// Converts a step into a share of the line's length: on a line of length 4, a step of 0.1
    /// changes t by 0.025. The arrival test is an exact comparison, so it relies on MoveTowards
    /// ending on Target itself.
    /// </summary>
    private void Advance(float step)
    {
        // A line without length is complete at once.
        t = Line.BakedDistance > 0f ? MathUtility.MoveTowards(t, Target, step / Line.BakedDistance) : Target;
        RotateToT();
        Move(Line.GetDistanceNormalizedPosition(t));
        if (t != Target) return;
        // The facing direction is stored once, because the line gives no direction beyond its end.
        // Without an overshoot time the walk stops within this step.
        if (OvershootTime > 0f)
        {
            (overshootEndTime, lastDirection) = (Time.Now + OvershootTime, npcWalk!.Rotation * Vector3.Forward);
            state = RouteState.Overshooting;
        }
        else
        {
            Stop();
        }

        // The flag and the trigger come after the state change, because a receiver may start the
        // route again, and a later Stop would end that new walk. Arrival is thus reported at the
        // end of the line, before any overshoot.
        wasTargetReached = true;
        onTargetReached.Invoke(this, true, 0f);
    }

    private void Overshoot(float step)
    {
        Move(npcWalk!.Position + lastDirection * step);
        if (Time.Now >= overshootEndTime) Stop();
    }

    private void Move(Vector3 position)
    {
        if (groundedMode == GroundedMode.Grounded) npcWalk!.GroundedMove(position);
        else npcWalk!.UngroundedMove(position);
    }

    /// <summary>Rotates the character towards the line's direction. Once he faces it, his rotation follows the line exactly.</summary>
    private void RotateToT()
    {
        var direction = Line.GetDistanceNormalizedDirection(t);
        // The line's direction points from start to end, so a character walking back must face the
        // opposite way.
        if (state == RouteState.MovingBackwards) direction = -direction;
        if (rotationMode == RotationMode.YAxisOnly) direction.y = 0f;
        // On a vertical stretch nothing is left once y is cleared. The character then keeps his
        // rotation, as there is no direction to look in.
        if (direction.SqrLength < 1e-10f) return;

        var wanted = Quaternion.LookRotation(direction);
        var turned = rotationReached ? wanted
            : QuaternionUtility.RotateTowards(npcWalk!.Rotation, wanted, rotationCatchUpSpeed, Time.Delta);
        // The absolute value is needed because a quaternion and its negative are the same
        // rotation. A dot product above 0.999999 means that less than about 0.16 degrees remain.
        // Once set, the flag stays set until the next start or load, so that later bends are
        // followed without the speed limit.
        rotationReached |= System.MathF.Abs(Quaternion.Dot(wanted, turned)) > LinedUpDot;
        npcWalk!.Rotation = turned;
    }

    public override void GetState(IWriter writer)
    {
        Line.GetState(writer);
        // Written only if there are targets, and SetState asks the same question before reading;
        // if the answers differed, all following values would be read from the wrong place.
        if (onTargetReached.HasActivatableTargets()) writer.Write(wasTargetReached);
        writer.Write((byte)state);
        if (state == RouteState.Overshooting)
        {
            writer.Write(lastDirection);
            // The remaining time is saved, since the clock may differ after loading: an end time
            // of 12.5 at time 12.3 is stored as 0.2 and added to the new time.
            writer.Write(overshootEndTime - Time.Now);
        }
        else if (state != RouteState.None)
        {
            writer.Write(t);
        }

        if (state > RouteState.Stopped) writer.Write(rotationReached);
    }

    public override void SetState(IReader reader)
    {
        Line.SetState(reader);
        if (onTargetReached.HasActivatableTargets()) wasTargetReached = reader.ReadBoolean();
        state = (RouteState)reader.ReadByte();
        if (state == RouteState.Overshooting) (lastDirection, overshootEndTime) = (reader.ReadVector3(), reader.ReadSingle() + Time.Now);
        else if (state != RouteState.None) t = reader.ReadSingle();
        if (state > RouteState.Stopped) rotationReached = reader.ReadBoolean();

        // Removing the handler first avoids a double subscription when a load happens during a
        // walk, and ends that walk if the loaded state is not a moving one.
        npcWalk!.AnimatorMove -= AnimatorMove;
        if (state > RouteState.Stopped) npcWalk.AnimatorMove += AnimatorMove;
    }
}
