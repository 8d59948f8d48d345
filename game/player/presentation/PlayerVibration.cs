/*
 * Plays timed vibration patterns and mixes them with the vibration of a charging sword. Vibrate
 * hands a pattern to InputManager and also adds it to the playing list. OnFrame reads each listed
 * pattern at its current point, merges the values through Add, and sends out the result.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>Vibrations of the player's input device. Phones receive a single pulse, gamepads a new strength in every frame.</summary>
public sealed class PlayerVibration : Component
{
    public Vibration? spinAttackVibration;
    public float spinAttackVibrationDuration = 0.6f;
    public Vibration? attackVibration;
    public float attackVibrationDuration = 0.2f;
    public Vibration? finalAttackVibration;
    public float finalAttackVibrationDuration = 0.2f;
    public Vibration? dodgeVibration;
    public float dodgeVibrationDuration = 0.76f;
    public Vibration? hurtVibration;
    public float hurtVibrationDuration = 0.76f;
    public Vibration? deathVibration;
    public float deathVibrationDuration = 0.76f;
    public Vibration? chargeVibration;

    /// <summary>Charge of the sword (0 to 1) above which the device vibrates.</summary>
    public float chargeStartThreshold = 0.5f;

    private readonly CurveKey[] dodgeVibrationSides = [new CurveKey(0f, 0f), new CurveKey(1f, 0f)];
    /// <summary>
    /// Begin is in unscaled time, so slow motion doesn't stretch a pattern. The same pattern may be
    /// listed more than once.
    /// </summary>
    private readonly List<(Vibration Pattern, float Duration, double Begin)> playing = new(4);
    private bool isVibrating;

    /// <param name="direction">Direction of the dodge on the screen, from -1 (right) to 1 (left).</param>
    public void VibrateDodge(float direction)
    {
        if (!dodgeVibration.Exists()) return;
        // The two keys always add up to 1: direction 1 gives 1 and 0, direction 0 gives 0.5 for
        // both, and -1 gives 0 and 1.
        dodgeVibrationSides[0].value = MathUtility.MapToRange(direction, -1f, 1f, 0f, 1f);
        dodgeVibrationSides[1].value = MathUtility.MapToRange(-direction, -1f, 1f, 0f, 1f);
        dodgeVibration.side.KeyFrames = dodgeVibrationSides;
        Vibrate(dodgeVibration, dodgeVibrationDuration);
    }

    public void VibrateDeath() => Vibrate(deathVibration, deathVibrationDuration);
    public void VibrateHurt() => Vibrate(hurtVibration, hurtVibrationDuration);
    public void VibrateSwordSpinAttack() => Vibrate(spinAttackVibration, spinAttackVibrationDuration);
    public void VibrateAttack() => Vibrate(attackVibration, attackVibrationDuration);
    public void VibrateFinalAttack() => Vibrate(finalAttackVibration, finalAttackVibrationDuration);

    public void Vibrate(Vibration? pattern, float duration)
    {
        if (!pattern.Exists()) return;
        InputManager.Vibrate(pattern, duration, PlayDirection.Forward);
        playing.Add((pattern, duration, Time.UnscaledNowPrecise));
    }

    /// <summary>Copies the shared vibration pattern for dodges, because each dodge changes on which side the pattern vibrates.</summary>
    protected override void OnCreated()
    {
        if (dodgeVibration.Exists()) dodgeVibration = dodgeVibration.Copy();
    }

    protected override void OnFrame()
    {
        var felt = Vibration.VibrationValue.CreateSilent();
        // Runs backwards because entries are removed inside the loop.
        for (var i = playing.Count - 1; i >= 0; i--)
        {
            var (pattern, duration, begin) = playing[i];
            // Share of the pattern that has elapsed: 0.05 s into a duration of 0.2 s gives 0.25.
            // The subtraction is done in double precision, and only the small result becomes a
            // float.
            var part = (float)((Time.UnscaledNowPrecise - begin) / duration);
            // A pause drops the running patterns for good, so they don't resume afterwards.
            if (part >= 1f || TimeManager.IsPaused) playing.RemoveAt(i);
            else Add(ref felt, pattern.GetValue(part));
        }

        var charge = PlayerManager.Fight?.SpecialCharge ?? 0f;
        var isCharging = charge > chargeStartThreshold && !TimeManager.IsPaused && chargeVibration.Exists();
        // This pattern has no clock: the charge itself is the point at which it is read, so a
        // charge of 0.75 reads it at 0.75.
        if (isCharging) Add(ref felt, chargeVibration!.GetValue(charge));

        var vibrates = isCharging || playing.Count > 0;
        // In the first frame without vibration, isVibrating is still true, so the silent value is
        // sent once to stop the motors. After that, nothing is sent until a new vibration begins.
        if (vibrates || isVibrating) felt.Vibrate();
        isVibrating = vibrates;
    }

    /// <summary>Combines two vibrations: for each motor, the stronger one is used.</summary>
    private static void Add(ref Vibration.VibrationValue felt, in Vibration.VibrationValue other)
    {
        // Amplitudes aren't added up, and each frequency comes from the same vibration as its
        // amplitude. For example, low 0.3 and high 0.8 merged with low 0.6 and high 0.2 gives low
        // 0.6 and high 0.8. The side follows the high motor.
        if (other.amplitudeLow > felt.amplitudeLow) (felt.amplitudeLow, felt.frequencyLow) = (other.amplitudeLow, other.frequencyLow);
        if (other.amplitudeHigh > felt.amplitudeHigh)
            (felt.amplitudeHigh, felt.frequencyHigh, felt.side) = (other.amplitudeHigh, other.frequencyHigh, other.side);
    }
}
