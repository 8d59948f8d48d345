using System;

/// <summary>Moves in whole steps of one length and keeps the rest of a frame for the next one, so that every
/// frame rate shows the same motion.</summary>
public abstract class FixedStepSmoothing(float timeStep)
{
    public const float DEFAULT_TIMESTEP = 1f / 120f;

    /// <summary>What a value measures: an angle takes the shorter way round.</summary>
    public enum DampType
    {
        Regular = 0,
        Angle = 1,
    }

    public float TimeStep { get; set; } = timeStep;

    /// <summary>Time that no step has used up yet.</summary>
    public float UnresolvedTime { get; set; }

    /// <summary>How many steps a frame makes.</summary>
    protected int TakeSteps(float frameTime)
    {
        UnresolvedTime += frameTime;
        var steps = MathF.Floor(UnresolvedTime / TimeStep);
        if (!float.IsFinite(steps)) return 0;
        UnresolvedTime -= TimeStep * steps;
        return (int)steps;
    }
}
