namespace Vimbrel.Content;

/// <summary>What carries the hero and sometimes can't: he is hurt, or something else holds him.</summary>
internal static class Rides
{
    /// <summary>Whom it can't carry leaps back to where he may set out again.</summary>
    public static Signal LeapsBack(this PlayerSplinePingable ride, PlayerJumpPingable back)
    {
        back.Insists();
        return new Signal(ride.onRefused).Then(Order.To(back));
    }

    /// <summary>He leaps as soon as he can, however long that takes: nobody stays where he is.</summary>
    public static void Insists(this PlayerJumpPingable leap) => new Signal(leap.onRefused).Then(Order.To(leap));
}
