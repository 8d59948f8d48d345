namespace Vimbrel.Content;

/// <summary>Handles rides and jumps that fail because the hero is hurt or is controlled by another component.</summary>
internal static class Rides
{
    /// <summary>Makes the hero jump back to the start if the ride can't carry him, for example because he is hurt.</summary>
    public static Signal LeapsBack(this PlayerSplinePingable ride, PlayerJumpPingable back)
    {
        back.Insists();
        return new Signal(ride.onRefused).Then(Order.To(back));
    }

    /// <summary>Repeats a failed jump until it succeeds, so that the hero isn't stuck.</summary>
    public static void Insists(this PlayerJumpPingable leap) => new Signal(leap.onRefused).Then(Order.To(leap));
}
