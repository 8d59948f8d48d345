namespace Engine;

/// <summary>Short vibrations of a handheld device, if its hardware supports them.</summary>
public static class Haptics
{
    public static void Pulse(HapticPulse pulse)
    {
        if (pulse != HapticPulse.None) GameLoop.Host.Input.Pulse(pulse);
    }
}
