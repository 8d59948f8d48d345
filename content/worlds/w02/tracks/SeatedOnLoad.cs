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

    protected override void OnStart() => SaveManager.OnPostLoad += SitDown;

    private void SitDown()
    {
        // While he carries the hero, he must not be interrupted.
        if (VariableManager.Get(Variable.W02_TrainManPositionID) < since || TrainManStateController.IsCarryingState(man.state)
            || crossing.IsManHere) return;
        TrainManStateController.PerformAction(TrainManStateController.TrainManAction.Idle);
        body.WarpPosition(crossing.seat.Position);
    }
}
