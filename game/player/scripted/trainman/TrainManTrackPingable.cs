using QuenbyCore.Identifiable;

/// <summary>Sends the wind-up man to a point on a track when pinged.</summary>
public sealed class TrainManTrackPingable : StatelessPingable
{
    public TrackReference trackReference = new();

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        TrainManMovement.SetMovementType(trackReference.PathIndex, trackReference.trackIndex);
}
