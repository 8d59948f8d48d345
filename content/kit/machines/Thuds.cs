namespace Vimbrel.Content;

/// <summary>What comes down so heavily that the player feels it in his hands.</summary>
internal static class Thuds
{
    private const float Seconds = 0.35f;

    /// <summary>To be ordered in the moment in which it comes down.</summary>
    public static Order Thud(this ControllerVibrationPingable hands)
    {
        (hands.vibration, hands.duration) = (Rumbles.Thud, Seconds);
        return Order.To(hands);
    }
}
