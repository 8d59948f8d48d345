/// <summary>Lets a tween play a vibration pattern on the gamepad.</summary>
public sealed class VibrationInterpolatee : Interpolatee
{
    public Vibration vibration = null!;

    protected override void Apply(float value) =>
        InputManager.Vibrate(TimeManager.IsPaused ? Vibration.VibrationValue.CreateSilent() : vibration.GetValue(value));
}
