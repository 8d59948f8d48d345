using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>The vibration of gamepads, and the short pulses of phones.</summary>
public sealed partial class InputManager
{
    /// <summary>Duration in seconds of the sample vibration that the player feels when he changes the vibration strength.</summary>
    private const float TrialSeconds = 0.3f;

    private readonly SafeAction<Vibration, float> onVibration = new();
    private readonly List<VibrationWrapper> vibrations = new(8);
    private ValueStore<float> vibrationConfig = null!;
    private Vibration? trial;

    /// <summary>Raised when a pulse is played, with its pattern and progress.</summary>
    public static event Action<Vibration, float> OnVibration
    {
        add => Ready.onVibration.Subscribe(value);
        remove => Single.Current?.onVibration.Unsubscribe(value);
    }

    /// <summary>Sets the motors of the current gamepad until the next call.</summary>
    public static void Vibrate(Vibration.VibrationValue value)
    {
        if (Single.Ensure() is not { inputDevice: { } device } manager) return;
        // If the player has switched vibration off, running motors are stopped, too.
        if (manager.lastBindingSourceType != BindingSourceType.Device || manager.vibrationConfig == 0f)
            value = Vibration.VibrationValue.CreateSilent();
        device.Vibrate(value.AmplitudeLow, value.AmplitudeHigh);
    }

    /// <summary>
    /// Plays a single pulse on phones, when the pattern is at its strongest. Has no effect on gamepads. <see cref="PlayDirection.Stop"/>
    /// cancels a request with the same pattern and duration.
    /// </summary>
    public static void Vibrate(Vibration? vibration, float duration, PlayDirection direction)
    {
        if (vibration is not { useMobileVibration: true }) return;
        var manager = Ready;
        var asked = new VibrationWrapper(vibration, duration, Time.UnscaledNow, direction);
        if (direction != PlayDirection.Stop)
        {
            manager.vibrations.Add(asked);
            return;
        }

        manager.vibrations.Remove(asked);
        Vibration.VibrationValue.VibrateSilent();
    }

    public static void ResetVibration()
    {
        Ready.vibrations.Clear();
        Vibration.VibrationValue.VibrateSilent();
    }

    /// <summary>Does nothing, because no supported gamepad has a light that games can control.</summary>
    public static void SetControllerLight(Color color)
    {
    }

    private void HandlePauseStateChanged(bool isPaused) => ResetVibration();

    private void UpdateVibrations()
    {
        for (var i = 0; i < vibrations.Count;)
        {
            var (vibration, duration, startTime, direction) = vibrations[i];
            var progress = duration > 0f ? Math.Clamp((Time.UnscaledNow - startTime) / duration, 0f, 1f) : 1f;
            if (progress >= 1f)
            {
                vibrations.RemoveAt(i);
                Vibration.VibrationValue.VibrateSilent();
                continue;
            }

            if (ReferenceEquals(vibration, trial)) vibration.GetValue(progress).Vibrate();
            if (lastBindingSourceType != BindingSourceType.Touch) return;
            var place = direction == PlayDirection.Reverse ? 1f - progress : progress;
            if (place <= vibration.MaxAmplitudeTime)
            {
                i++;
                continue;
            }

            vibrations.RemoveAt(i);
            onVibration.Invoke(vibration, place);
            if (vibrationConfig != 0f) Haptics.Pulse(vibration.MobileVibrationType);
        }
    }

    private void HandleVibrationLevelChange(float level)
    {
        if (level <= 0f) return;
        if (trial is null)
        {
            trial = Vibration.CreateVibration();
            trial.useMobileVibration = true;
            trial.amplitudeLow = new ExtendedCurve(Curve.EaseInOut(0f, 0f, 1f, 0f), ExtendedCurve.AnimationCurveSettings.StretchTime);
        }

        // While the player drags the slider, the test vibration is started again and again. The previous one is therefore removed first.
        vibrations.RemoveAll(queued => ReferenceEquals(queued.Vibration, trial));
        vibrations.Insert(0, new VibrationWrapper(trial, TrialSeconds, Time.UnscaledNow, PlayDirection.Forward));
    }

    /// <summary>A waiting pulse. Two pulses are equal if they have the same pattern and duration.</summary>
    private readonly record struct VibrationWrapper(Vibration Vibration, float Duration, float StartTime, PlayDirection Direction)
    {
        public bool Equals(VibrationWrapper other) => ReferenceEquals(Vibration, other.Vibration) && Duration == other.Duration;
        public override int GetHashCode() => HashCode.Combine(Vibration, Duration);
    }
}
