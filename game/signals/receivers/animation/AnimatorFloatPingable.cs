/*
 * Turns a Bool ping into a goal, destinationValue for true and originValue for false, and moves
 * the animator's parameter towards it in each frame until it arrives. The current value is read
 * back from the animator every time, so only the goal, the motion flag and the velocity are saved
 * here.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Moves a numeric parameter of an animator between two values.</summary>
public sealed class AnimatorFloatPingable : AnimatorParameterPingable
{
    public float originValue;
    public float destinationValue = 1f;

    /// <summary>Seconds for the change from one value to the other.</summary>
    public float duration = 1f;

    /// <summary>Any value above 0 makes the change smooth.</summary>
    public float smoothingDuration;

    private bool isMoving;

    /// <summary>
    /// A goal in the parameter's own units, not a fraction: with values 2 and 6, a ping sets it to
    /// 2 or 6.
    /// </summary>
    private float targetT;

    private float velocity;
    private float valueDistance;

    /// <summary>
    /// A save can fall in the middle of a change, so the goal and the motion have to be stored.
    /// </summary>
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;

    /// <summary>Change of the parameter per second.</summary>
    public float Speed => valueDistance / duration;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Calculated once, so later changes to either value don't affect Speed. From 2 to 6 in 2
        // seconds, the distance is 4 and the speed 2.
        valueDistance = MathF.Abs(destinationValue - originValue);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.Bool)
        {
            LogWrongTypeError(parameter);
            return;
        }

        var goal = parameter.boolParameter ? destinationValue : originValue;
        // Repeating the current goal must not reset the velocity of a change in progress.
        if (goal == targetT) return;
        targetT = goal;
        velocity = 0f;
        isMoving = true;
    }

    protected override void OnFrame()
    {
        if (!isMoving || !controlledAnimator.Exists()) return;
        var current = controlledAnimator.GetFloat(parameterHash);
        current = smoothingDuration > 0f
            ? MathUtility.SmoothDamp(current, targetT, ref velocity, Speed * Time.Delta, float.PositiveInfinity, Time.Delta)
            : MathUtility.MoveTowards(current, targetT, Speed, Time.Delta);
        controlledAnimator.SetFloat(parameterHash, current);
        isMoving = !MathUtility.Approximately(current, targetT);
        // At rest the velocity is 0, so GetState leaves it out.
        if (!isMoving) velocity = 0f;
    }

    public override void SetState(IReader reader)
    {
        (isMoving, var isAtDestination, var hasVelocity) = reader.ReadFlags();
        // Only the choice of end is saved, so the goal follows the values that the component has
        // when loading.
        targetT = isAtDestination ? destinationValue : originValue;
        velocity = hasVelocity ? reader.ReadSingle() : 0f;
    }

    public override void GetState(IWriter writer)
    {
        // The third flag tells SetState whether a velocity follows, so both must use the same
        // condition and order.
        writer.WriteFlags(isMoving, targetT != originValue, velocity != 0f);
        if (velocity != 0f) writer.Write(velocity);
    }
}
