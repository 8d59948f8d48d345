using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A track switch, which determines the branch that the wind-up man follows. A ping changes the branch.</summary>
public sealed class SplitterTrackPingable : PingableStateBehaviour
{
    public ControlledAnimator controlledAnimator = null!;

    /// <summary>
    /// The track on which the wind-up man continues if the switch points to the left. Like <see cref="rightPath"/>, it starts at the
    /// switch.
    /// </summary>
    public TrainTrackPath leftPath = null!;
    public TrainTrackPath rightPath = null!;
    public SplitTrackDirection direction = SplitTrackDirection.Right;

    private AnimatorParameterWrapper<SplitterTrackParameterWrapper>? parameters;
    private int leftPathIndex = -1;
    private int rightPathIndex = -1;

    /// <summary>Directions of the railway switch. Saves store the numeric values.</summary>
    public enum SplitTrackDirection
    {
        Left = 1,
        Right = 2,
    }

    public int PathIndex => direction switch
    {
        SplitTrackDirection.Right => rightPathIndex,
        SplitTrackDirection.Left => leftPathIndex,
        _ => -1,
    };

    public void SetDirection(SplitTrackDirection direction)
    {
        this.direction = direction;
        parameters?.SetInt(SplitterTrackParameterWrapper.DirectionState, (int)direction);
    }

    protected override void OnStart()
    {
        base.OnStart();
        parameters = new AnimatorParameterWrapper<SplitterTrackParameterWrapper>(controlledAnimator);
        SetDirection(direction);
        leftPathIndex = Array.IndexOf(TrainManMovement.TrainTrackPaths, leftPath);
        rightPathIndex = Array.IndexOf(TrainManMovement.TrainTrackPaths, rightPath);
        TrainManMovement.Instance?.DestinationReached += OnDestinationReached;
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) => FlipDirection();

    private void FlipDirection() => SetDirection(direction switch
    {
        SplitTrackDirection.Left => SplitTrackDirection.Right,
        SplitTrackDirection.Right => SplitTrackDirection.Left,
        _ => direction,
    });

    /// <summary>
    /// Called when the wind-up man reaches a point. At the track switch, sends him along the selected branch, whichever one he would have
    /// chosen himself.
    /// </summary>
    private void OnDestinationReached(Transform point, MovementDirection movementDirection)
    {
        if (movementDirection != MovementDirection.Forward || PathIndex < 0) return;
        if (ReferenceEquals(point, leftPath.StartTransform) || ReferenceEquals(point, rightPath.StartTransform))
            TrainManMovement.SetMovementType(PathIndex, 1);
    }

    /// <summary>Only restores the direction, because the animator saves its own state.</summary>
    public override void SetState(IReader reader) => direction = (SplitTrackDirection)reader.ReadSByte();

    public override void GetState(IWriter writer) => writer.Write((sbyte)direction);
}
