namespace Vimbrel.Content;

/// <summary>Adds gamepad vibration to heavy impacts.</summary>
internal static class Thuds
{
    private const float Seconds = 0.35f;

    /// <summary>Creates an order that plays a short vibration, to be sent at the moment of the impact.</summary>
    public static Order Thud(this ControllerVibrationPingable hands)
    {
        (hands.vibration, hands.duration) = (Rumbles.Thud, Seconds);
        return Order.To(hands);
    }
}
