using System;
using System.Collections.Generic;

/// <summary>
/// Chooses the rendering quality and frame rate according to measured frame times. Because players notice a change of the quality, it
/// decreases at most once in a room and only increases while the screen is covered. The frame rate can change in both directions.
/// </summary>
internal sealed class PictureEffort
{
    /// <summary>
    /// The quality levels, starting with the highest. The last value of each level is its frame time, relative to that of the highest
    /// level.
    /// </summary>
    public static readonly Step[] Steps =
    [
        new(1f, SmoothsQuickly: false, 1.0),
        new(1f, SmoothsQuickly: true, 0.86),
        new(0.85f, SmoothsQuickly: true, 0.74),
        new(0.75f, SmoothsQuickly: true, 0.66),
        new(0.6f, SmoothsQuickly: true, 0.56),
        new(0.5f, SmoothsQuickly: true, 0.5),
    ];

    /// <summary>The initial quality level for drivers that render without a graphics card.</summary>
    public const int WithoutCard = 3;

    /// <summary>
    /// Number of frames that are evaluated together, and the smaller number that is sufficient on slow machines, where the full number
    /// would take too long.
    /// </summary>
    private const int Sample = 60, LeastSample = 15;

    private const double Patience = 2.0;

    /// <summary>Frame time in seconds above which the quality is reduced.</summary>
    private const double Fluent = 1.0 / 52.0;

    /// <summary>
    /// The frame time in seconds that the game should reach after the quality has been reduced. Short enough to leave some time for fights.
    /// </summary>
    private const double Comfortable = 1.0 / 56.0;

    /// <summary>
    /// Maximum frame time in seconds after the quality has been reduced. If frames still take longer, the game changes to a steady 30
    /// frames per second.
    /// </summary>
    private const double Bearable = 1.0 / 45.0;

    /// <summary>
    /// Target frame time in seconds for the automatic choice of the quality, while the frame rate is limited to 30 frames per second.
    /// </summary>
    private const double Even = 1.0 / 32.0;

    private readonly List<double> times = new(Sample);
    private double whole, slowest;
    private bool hasStepped;
    private int easyRooms, roomsToWait = 1, easySamples, samplesToWait = 2;

    public PictureEffort(int level) => Level = Math.Clamp(level, 0, Steps.Length - 1);

    /// <summary>Index of the current quality level in <see cref="Steps"/>.</summary>
    public int Level { get; private set; }

    /// <summary>Whether the frame rate is limited to a steady 30 frames per second, because more isn't possible at present.</summary>
    public bool IsHalved { get; private set; }

    /// <summary>Whether the level's resolution may be reduced below the player's setting to make drawing faster.</summary>
    public bool MayShrink { get; set; } = true;

    /// <summary>Minimum frame time in seconds while the game waits for the display after each frame; 0 if it doesn't wait.</summary>
    public double DisplayTime { get; set; }

    private int Last => MayShrink ? Steps.Length - 1 : Array.FindLastIndex(Steps, static step => step.Share == 1f);

    /// <summary>Called while the screen is covered, so that the quality can increase unnoticed.</summary>
    public void BeginRoom()
    {
        // If the last room was left immediately, there are no measurements.
        if (slowest > 0.0)
        {
            var wasEasy = Level > 0 && !hasStepped && (slowest <= DisplayTime || TimeAt(Level - 1, slowest) < Comfortable);
            easyRooms = wasEasy ? easyRooms + 1 : 0;
            if (easyRooms >= roomsToWait)
            {
                Level--;
                easyRooms = 0;
            }
        }

        Level = Math.Min(Level, Last);
        (whole, slowest, hasStepped, IsHalved) = (0.0, 0.0, false, false);
        (easySamples, samplesToWait) = (0, 2);
        times.Clear();
    }

    /// <summary>Evaluates the time of a frame. Returns whether the rendering settings must change.</summary>
    public bool Note(double time)
    {
        times.Add(time);
        whole += time;
        if (times.Count < Sample && (whole < Patience || times.Count < LeastSample)) return false;
        // The slowest tenth of the frames is ignored, because a lower quality wouldn't make these frames faster.
        times.Sort();
        var count = times.Count * 9 / 10;
        var usual = 0.0;
        for (var i = 0; i < count; i++) usual += times[i] / count;
        times.Clear();
        whole = 0.0;
        slowest = Math.Max(slowest, usual);
        if (IsHalved)
        {
            easySamples = usual < Comfortable ? easySamples + 1 : 0;
            if (easySamples < samplesToWait) return false;
            // Tries the full frame rate again. If it turns out to be too high, the wait before the next attempt is twice as long.
            (IsHalved, easySamples, samplesToWait) = (false, 0, samplesToWait * 2);
            return true;
        }

        if (usual <= Fluent) return false;
        if (hasStepped || Level >= Last) return IsHalved = usual > Bearable;

        // If even the lowest quality would be too slow, the frame rate is limited to 30 frames per second, and the quality is reduced only
        // as far as this limit requires.
        IsHalved = TimeAt(Last, usual) > Bearable;
        var (next, goal) = IsHalved ? (Level, Even) : (Level + 1, Comfortable);
        while (next < Last && TimeAt(next, usual) > goal) next++;
        // The quality is reduced here. In case it was increased too early before, the wait until the next increase is doubled.
        roomsToWait = Math.Min(roomsToWait * 2, 16);
        (Level, slowest, hasStepped) = (next, 0.0, true);
        return true;
    }

    private double TimeAt(int level, double time) => time * Steps[level].Time / Steps[Level].Time;

    /// <param name="Share">Resolution of the level relative to that of the interface.</param>
    /// <param name="SmoothsQuickly">Whether anti-aliasing is done in a single pass.</param>
    /// <param name="Time">Frame time relative to the highest quality.</param>
    public readonly record struct Step(float Share, bool SmoothsQuickly, double Time);
}
