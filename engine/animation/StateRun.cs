using System;

namespace Engine;

/// <summary>The playback of an animator state from its entry to its exit. Instances are reused, because states change often.</summary>
internal sealed class StateRun(int mostClips)
{
    /// <summary>Maximum normalized start time. A larger value can only come from a damaged save.</summary>
    private const double LongestTime = 1e9;

    /// <summary>Maximum number of loops in one step, however fast the state plays.</summary>
    private const double MostPasses = 1000.0;

    private readonly float[] weights = new float[mostClips];

    public PlannedState State { get; private set; } = null!;

    /// <summary>Normalized time; 1 is the end of the first loop.</summary>
    public double Time { get; private set; }

    /// <summary>The normalized time before the most recent step.</summary>
    public double PreviousTime { get; private set; }

    /// <summary>Whether the entry into the state has been reported.</summary>
    public bool IsEntered { get; set; }

    /// <summary>
    /// Whether this playback was replaced by a new playback of the same state. Its pose is still blended in, but it no longer raises
    /// events.
    /// </summary>
    public bool IsSilent { get; set; }

    /// <summary>False until the clip events of the state's first step have been reported.</summary>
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

    /// <summary>Recalculates the clip weights and returns the state's length in seconds at speed 1.</summary>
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

    /// <summary>Returns the clip with the highest weight. Only the events of this clip are reported.</summary>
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

    /// <summary>
    /// Adds the root motion of the most recent step to the given position and heading, with the same clip weights as the pose.
    /// </summary>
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
