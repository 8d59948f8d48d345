using System;

namespace Engine;

/// <summary>
/// Takes the jitter out of frame times: a display shows frames a whole number of its periods apart, however unevenly the
/// program wakes up for them.
/// </summary>
internal sealed class DisplayRhythm
{
    /// <summary>A program wakes up to about this many seconds early or late.</summary>
    private const double MostJitter = 0.0025;

    /// <summary>On average the frames must keep the display's time this closely, else they do not follow it at all.</summary>
    private const double MostDrift = 0.04;

    /// <summary>How much one frame counts in the average.</summary>
    private const double Weight = 1.0 / 64.0;

    private double drift;

    /// <summary>The frame time as the display shows it, or as it was when frames do not follow the display.</summary>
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
