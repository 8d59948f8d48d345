/*
 * Keeps five vibration values that the setter methods change, and sends them to the device in each
 * frame.
 */
using Engine;

/// <summary>Plays the vibration set with the sliders of a page for developers.</summary>
public sealed class VibrationTester : Component
{
    public float amplitudeLow;
    public float frequencyLow;
    public float amplitudeHigh;
    public float frequencyHigh;
    public float side;

    public void AmplitudeLow(float value) => amplitudeLow = value;
    public void FrequencyLow(float value) => frequencyLow = value;
    public void AmplitudeHigh(float value) => amplitudeHigh = value;
    public void FrequencyHigh(float value) => frequencyHigh = value;
    public void Side(float value) => side = value;

    /// <summary>
    /// Builds a new value from the current fields each time, so a moved slider takes effect in the
    /// next frame. Without an input device, nothing is sent.
    /// </summary>
    protected override void OnFrame()
    {
        if (InputManager.InputDevice is not null)
            new Vibration.VibrationValue(amplitudeLow, frequencyLow, amplitudeHigh, frequencyHigh, side).Vibrate();
    }
}
