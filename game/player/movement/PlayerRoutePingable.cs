using QuenbyCore.Identifiable;

/// <summary>Makes the hero walk along a path when pinged.</summary>
public sealed class PlayerRoutePingable : PlayerReportingPingable, PlayerAutoMove.IPlayerAutoMoveCallbackHandler
{
    public AutoWalkPath path = null!;
    public float speedFactor = 1f;
    public float celleration = 0.8f;
    public float rotationSpeed = 200f;
    public BehaviourTriggerCollection onDestinationReached = new("On Destination Reached");

    protected override BehaviourTriggerCollection Reports => onDestinationReached;

    /// <summary>
    /// Whether the hero can start to walk along the path. If he is already walking automatically, the path is added to this walk.
    /// </summary>
    public override bool CanBegin => PlayerManager.CanAutoWalk || PlayerManager.InState(PlayerState.AutoWalking);

    public void AutoMoveFinished(bool success)
    {
        if (success) Report();
        else Refuse();
    }

    public override void Begin(float from) =>
        PlayerManager.AutoMove?.TravelPath(this, path.Path, speedFactor, celleration, rotationSpeed, this);
}
