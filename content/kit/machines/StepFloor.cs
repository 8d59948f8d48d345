using Engine;

namespace Vimbrel.Content;

/// <summary>Stones that show a way and want it danced.</summary>
public sealed class StepFloor(PatternStepTileController floor) : Machine(floor.Object)
{
    public Signal Danced => new(floor.onComplete);

    /// <summary>A wrong step.</summary>
    public Signal Stumbled => new(floor.onFailure);

    public Signal Stepped => new(floor.onTileActivate);

    /// <summary>Lights the stones of the way, one after another.</summary>
    public Order ShowWay => Order.Flag(floor, true);

    /// <summary>All dark, all steps forgotten.</summary>
    public Order Darken => Order.Flag(floor, false);

    public Order Begin => Order.Reset(floor);
    public Order Ripple => Order.Amount(floor, (int)PatternStepTileController.Direction.Up);
}
