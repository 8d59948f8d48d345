using Engine;

/// <summary>Stands between the game and the player's devices.</summary>
public sealed partial class InputManager : Component
{
    /// <summary>Sets the motors of the device in use, until they are set again.</summary>
    public static void Vibrate(Vibration.VibrationValue value)
    {
        // Off means off, also for motors that are running.
        if (SaveManager.Configuration.VibrationLevel.Value == 0f) value = Vibration.VibrationValue.CreateSilent();
        InputDevices.Active?.Vibrate(value.AmplitudeLow, value.AmplitudeHigh);
    }
}
