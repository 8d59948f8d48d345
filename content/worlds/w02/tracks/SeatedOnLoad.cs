using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// Makes the wind-up man sit at a crossing each time the level is loaded, once the story has brought him there. In older saves, he could
/// have left it, although the hero needs him there.
/// </summary>
public sealed class SeatedOnLoad : Component
{
    public TrainManStateController man = null!;
    public ControlledTransform body = null!;
    public HatBridge crossing = null!;

    /// <summary>The lowest value of the story variable for his position with which he sits there.</summary>
    public byte since;

    /// <summary>Keeps the hero on the hat during the ride home.</summary>
    public TransformCopyPingable lap = null!;

    /// <summary>Sent if the hero is held on the hat, but the wind-up man doesn't carry him. This begins the ride home again.</summary>
    public BehaviourTriggerCollection isInterrupted = new("Ride is interrupted");

    private bool HasArmsUp => TrainManStateController.IsCarryingState(man.state);

    /// <summary>
    /// Whether the hero is held on the hat. When he comes back after the ride, he is free, although the save from the end of the ride still
    /// has him on the hat.
    /// </summary>
    private bool HoldsHero => lap.activated && PlayerManager.InState(PlayerState.Waiting);

    protected override void OnStart() => SaveManager.OnPostLoad += SitDown;

    private void SitDown()
    {
        if (VariableManager.Get(Variable.W02_TrainManPositionID) < since) return;
        if (HoldsHero)
        {
            // In older versions, the wind-up man sat down here during the ride, and the hero was held above the ditch forever.
            if (!HasArmsUp) isInterrupted.Invoke(null, true, 0f);
            return;
        }

        if (crossing.IsManHere) return;
        // He only sits down with his arms down.
        TrainManStateController.PerformAction(
            HasArmsUp ? TrainManStateController.TrainManAction.PutDown : TrainManStateController.TrainManAction.Idle);
        body.WarpPosition(crossing.seat.Position);
    }
}
