/*
 * Offers orders that light or darken a cable by setting its one switch.
 */
using Engine;

namespace Vimbrel.Content;

/// <summary>Shows whether there is power.</summary>
public sealed class Cable(SceneObject thing, SwitchPingable power) : Machine(thing)
{
    public Order Light => Order.Switch(power, true);
    public Order Darken => Order.Switch(power, false);
}
