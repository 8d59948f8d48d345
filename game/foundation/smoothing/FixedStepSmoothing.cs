using System;

/// <summary>
/// Base class of smoothing in steps of fixed length, so that the motion is the same at every frame rate. Time too short for a step is
/// carried over to the next frame.
/// </summary>
public abstract class FixedStepSmoothing(float timeStep)
{
    public const float DEFAULT_TIMESTEP = 1f / 120f;

    /// <summary>The type of a smoothed value. Angles change in the shorter direction.</summary>
    public enum DampType
    {
        Regular = 0,
        Angle = 1,
    }

    public float TimeStep { get; set; } = timeStep;

    /// <summary>Seconds that haven't been used for a step yet.</summary>
    public float UnresolvedTime { get; set; }

    /// <summary>Returns the number of steps to take in a frame.</summary>
    protected int TakeSteps(float frameTime)
    {
        UnresolvedTime += frameTime;
        var steps = MathF.Floor(UnresolvedTime / TimeStep);
        if (!float.IsFinite(steps)) return 0;
        UnresolvedTime -= TimeStep * steps;
        return (int)steps;
    }
}
