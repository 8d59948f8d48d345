using QuenbyCore.Identifiable;

/// <summary>Lets the hero walk along a path.</summary>
public sealed class PlayerRoutePingable : PlayerReportingPingable, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
{
    public AutoWalkPath path = null!;
    public float speedFactor = 1f;
    public float celleration = 0.8f;
    public float rotationSpeed = 200f;
    public BehaviourTriggerCollection onDestinationReached = new("On Destination Reached");

    protected override BehaviourTriggerCollection Reports => onDestinationReached;

    /// <summary>A walk that was broken off never reports.</summary>
    public void AutoMoveFinished(bool success)
    {
        if (success) Report();
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        PlayerManager.AutoMove?.TravelPath(this, path.Path, speedFactor, celleration, rotationSpeed, this);
}
