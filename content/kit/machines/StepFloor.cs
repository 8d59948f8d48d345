using Engine;

namespace Vimbrel.Content;

/// <summary>
/// A floor of stones that shows a pattern. The hero must step once on each correct stone, in any order, and on no wrong one.
/// </summary>
public sealed class StepFloor(PatternStepTileController floor) : Machine(floor.Object)
{
    public Signal Danced => new(floor.onComplete);

    /// <summary>Raised when the hero steps on a wrong stone.</summary>
    public Signal Stumbled => new(floor.onFailure);

    public Signal Stepped => new(floor.onTileActivate);

    /// <summary>The order that lights the stones of the path one after another.</summary>
    public Order ShowWay => Order.Flag(floor, true);

    /// <summary>The order that darkens all stones and resets the hero's steps.</summary>
    public Order Darken => Order.Flag(floor, false);

    public Order Begin => Order.Reset(floor);
    public Order Ripple => Order.Amount(floor, (int)PatternStepTileController.Direction.Up);
}
