namespace Engine;

/// <summary>Short vibrations of a handheld device. Has no effect on devices without the necessary hardware.</summary>
public static class Haptics
{
    public static void Pulse(HapticPulse pulse)
    {
        if (pulse != HapticPulse.None) GameLoop.Host.Input.Pulse(pulse);
    }
}
