namespace Engine;

/// <summary>Short pulses of the device in the player's hand; nothing happens where it has no such hardware.</summary>
public static class Haptics
{
    public static void Pulse(HapticPulse pulse)
    {
        if (pulse != HapticPulse.None) GameLoop.Host.Input.Pulse(pulse);
    }
}
