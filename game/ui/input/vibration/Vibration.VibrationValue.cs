using System;
using System.Globalization;

public sealed partial class Vibration
{
    /// <summary>Strength and frequency of two motors at one moment.</summary>
    public struct VibrationValue(float amplitudeLow, float frequencyLow, float amplitudeHigh, float frequencyHigh, float side)
    {
        public const float FREQUENCY_LOW_MIN = 40f;
        public const float FREQUENCY_LOW_MAX = 320f;
        public const float FREQUENCY_HIGH_MIN = 80f;
        public const float FREQUENCY_HIGH_MAX = 440f;
        public const float FREQUENCY_LOW_DEFAULT = 0.5f;
        public const float FREQUENCY_HIGH_DEFAULT = 0.5f;
        public const float SIDE_DEFAULT = 0.5f;

        public float amplitudeLow = amplitudeLow;
        public float frequencyLow = frequencyLow;
        public float amplitudeHigh = amplitudeHigh;
        public float frequencyHigh = frequencyHigh;
        public float side = side;

        /// <summary>Strength of the low-frequency motor, multiplied by the square of the player's vibration setting.</summary>
        public readonly float AmplitudeLow => amplitudeLow * Level;

        public readonly float AmplitudeHigh => amplitudeHigh * Level;
        public readonly int AmplitudeLowInt => (int)(255f * AmplitudeLow);
        public readonly int AmplitudeHighInt => (int)(255f * AmplitudeHigh);
        public readonly float FrequencyLow => frequencyLow;
        public readonly float FrequencyHigh => frequencyHigh;
        public readonly float FrequencyLowHZ =>
            FREQUENCY_LOW_MIN + (FREQUENCY_LOW_MAX - FREQUENCY_LOW_MIN) * Math.Clamp(frequencyLow, 0f, 1f);
        public readonly float FrequencyHighHZ =>
            FREQUENCY_HIGH_MIN + (FREQUENCY_HIGH_MAX - FREQUENCY_HIGH_MIN) * Math.Clamp(frequencyHigh, 0f, 1f);
        public readonly float Side => side;

        private static float Level => MathF.Pow(SaveManager.Configuration.VibrationLevel, 2f);

        public static VibrationValue CreateSilent() => new(0f, FREQUENCY_LOW_DEFAULT, 0f, FREQUENCY_HIGH_DEFAULT, SIDE_DEFAULT);
        public static void VibrateSilent() => CreateSilent().Vibrate();

        public void Clear() => this = CreateSilent();
        public readonly void Vibrate() => InputManager.Vibrate(this);

        public override readonly string ToString() =>
            string.Create(CultureInfo.InvariantCulture,
                $"Low({amplitudeLow * 100f}% @ {FrequencyLowHZ}Hz) High({amplitudeHigh * 100f}% @ {FrequencyHighHZ}Hz)");
    }
}
