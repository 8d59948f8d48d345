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

    private bool HasArmsUp => TrainManStateController.IsCarryingState(man.state);

    /// <summary>
    /// Whether the hero is on the raised hat. After the ride home, the wind-up man keeps his arms up, but the hero is free again. The
    /// hero's height doesn't tell, because the hat is still low while a save is being loaded.
    /// </summary>
    private bool CarriesHero => HasArmsUp && PlayerManager.InState(PlayerState.Waiting);

    protected override void OnStart() => SaveManager.OnPostLoad += SitDown;

    private void SitDown()
    {
        // The ride must not be interrupted.
        if (VariableManager.Get(Variable.W02_TrainManPositionID) < since || CarriesHero || crossing.IsManHere) return;
        // He only sits down with his arms down.
        TrainManStateController.PerformAction(
            HasArmsUp ? TrainManStateController.TrainManAction.PutDown : TrainManStateController.TrainManAction.Idle);
        body.WarpPosition(crossing.seat.Position);
    }
}
