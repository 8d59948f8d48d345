using System;

namespace Engine;

/// <summary>
/// Removes jitter from frame times. A display shows frames at multiples of its refresh interval, even if the program starts them at
/// irregular times.
/// </summary>
internal sealed class DisplayRhythm
{
    /// <summary>Maximum deviation of a frame time in seconds that counts as jitter.</summary>
    private const double MostJitter = 0.0025;

    /// <summary>
    /// Maximum average difference between the frame times and multiples of the refresh interval, as a fraction of this interval. Above it,
    /// the frames don't count as synchronized with the display.
    /// </summary>
    private const double MostDrift = 0.04;

    /// <summary>Weight of a single frame in the moving average.</summary>
    private const double Weight = 1.0 / 64.0;

    private double drift;

    /// <summary>
    /// Returns the frame time rounded to the refresh interval, or unchanged if the frames aren't synchronized with the display.
    /// </summary>
    public double Even(double seconds, double refreshRate)
    {
        if (refreshRate <= 0.0) return seconds;
        var periods = Math.Max(1.0, Math.Round(seconds * refreshRate));
        var even = periods / refreshRate;
        var error = seconds - even;
        if (Math.Abs(error) > Math.Max(MostJitter, even * MostDrift)) return seconds;
        drift += (error - drift) * Weight;
        return Math.Abs(drift) * refreshRate > MostDrift ? seconds : even;
    }

    public void Reset() => drift = 0.0;
}
