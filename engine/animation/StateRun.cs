using System;

namespace Engine;

/// <summary>One stay in a state, from its entry to its exit. Reused, since states change all the time.</summary>
internal sealed class StateRun(int mostClips)
{
    /// <summary>No stay lasts so many passes: a larger time comes from a damaged save.</summary>
    private const double LongestTime = 1e9;

    /// <summary>However fast a state plays, one advance goes no further.</summary>
    private const double MostPasses = 1000.0;

    private readonly float[] weights = new float[mostClips];

    public PlannedState State { get; private set; } = null!;

    /// <summary>Normalised, growing past 1.</summary>
    public double Time { get; private set; }

    /// <summary>The time before the last advance.</summary>
    public double PreviousTime { get; private set; }

    /// <summary>Whether the entry has been reported.</summary>
    public bool IsEntered { get; set; }

    /// <summary>Replaced by a new stay in the same state: it still shows in the blend, but reports nothing more.</summary>
    public bool IsSilent { get; set; }

    /// <summary>Whether the events of an advance have been reported.</summary>
    public bool HasAdvanced { get; set; }

    public PlayingState Playing => new(State, Time);

    public float[] Weights => weights;

    public void Begin(PlannedState state, double time, ParameterValues values)
    {
        State = state;
        Time = PreviousTime = Math.Abs(time) < LongestTime ? time : 0.0;
        IsEntered = IsSilent = HasAdvanced = false;
        Measure(values);
    }

    /// <summary>The length in seconds at speed 1 with the present parameters.</summary>
    public float Measure(ParameterValues values)
    {
        State.Motion.Weigh(values, weights);
        return State.Motion.Length(weights);
    }

    public void Advance(double seconds, ParameterValues values)
    {
        var length = Measure(values);
        var passes = seconds * State.Speed * (State.SpeedParameter < 0 ? 1f : values.Float(State.SpeedParameter)) / length;
        PreviousTime = Time;
        if (!double.IsNaN(passes)) Time += Math.Clamp(passes, -MostPasses, MostPasses);
    }

    /// <summary>The clip that counts most, which alone reports its events.</summary>
    public BoundClip? Heaviest()
    {
        var clips = State.Motion.Clips;
        if (clips.Length == 0) return null;
        var heaviest = 0;
        for (var i = 1; i < clips.Length; i++)
            if (weights[i] > weights[heaviest]) heaviest = i;
        return clips[heaviest];
    }

    public void AddTo(Pose pose, float weight)
    {
        var clips = State.Motion.Clips;
        for (var i = 0; i < clips.Length; i++) pose.Add(clips[i], Time, weights[i] * weight);
    }

    /// <summary>The travel since the last advance, blended like the pose.</summary>
    public void AddTravel(ref Vector3 position, ref float heading, float weight)
    {
        var clips = State.Motion.Clips;
        for (var i = 0; i < clips.Length; i++)
        {
            if (weights[i] <= 0f || clips[i].Clip.Root is not { } root) continue;
            var (way, turn) = root.Travel(PreviousTime, Time);
            position += way * (weights[i] * weight);
            heading += turn * (weights[i] * weight);
        }
    }
}
