using System;
using System.Collections.Generic;

/// <summary>
/// Decides from the times of drawn frames how much work goes into a picture of the level. A room steps down at most once, where one can see
/// it; steps up are taken behind the curtain alone. The pace, which one sees less, follows the room both ways.
/// </summary>
internal sealed class PictureEffort
{
    /// <summary>From the full picture down, each with the time that a frame then takes beside the first one's.</summary>
    public static readonly Step[] Steps =
    [
        new(1f, SmoothsQuickly: false, 1.0),
        new(1f, SmoothsQuickly: true, 0.86),
        new(0.85f, SmoothsQuickly: true, 0.74),
        new(0.75f, SmoothsQuickly: true, 0.66),
        new(0.6f, SmoothsQuickly: true, 0.56),
        new(0.5f, SmoothsQuickly: true, 0.5),
    ];

    /// <summary>Where a driver begins that draws without a graphics card.</summary>
    public const int WithoutCard = 3;

    /// <summary>So many frames are looked at together, or fewer that take as long as a slow machine's patience.</summary>
    private const int Sample = 60, LeastSample = 15;

    private const double Patience = 2.0;

    /// <summary>Below so many pictures a second less work goes into them.</summary>
    private const double Fluent = 1.0 / 52.0;

    /// <summary>What a step aims at, so that a fight still finds time.</summary>
    private const double Comfortable = 1.0 / 56.0;

    /// <summary>Below so many an even pace feels better, where no smaller picture helps.</summary>
    private const double Bearable = 1.0 / 45.0;

    /// <summary>The same for pictures that come 30 times a second.</summary>
    private const double Even = 1.0 / 32.0;

    private readonly List<double> times = new(Sample);
    private double whole, slowest;
    private bool hasStepped;
    private int easyRooms, roomsToWait = 1, easySamples, samplesToWait = 2;

    public PictureEffort(int level) => Level = Math.Clamp(level, 0, Steps.Length - 1);

    /// <summary>The present one of <see cref="Steps"/>.</summary>
    public int Level { get; private set; }

    /// <summary>Pictures come in even steps of a 30th of a second: more can't be kept at present.</summary>
    public bool IsHalved { get; private set; }

    /// <summary>Whether the level may be drawn smaller than the player's size.</summary>
    public bool MayShrink { get; set; } = true;

    /// <summary>The shortest time that a frame can take because it waits for the display; 0 where it doesn't.</summary>
    public double DisplayTime { get; set; }

    private int Last => MayShrink ? Steps.Length - 1 : Array.FindLastIndex(Steps, static step => step.Share == 1f);

    /// <summary>Behind the curtain.</summary>
    public void BeginRoom()
    {
        // A room that was left at once has told nothing.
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

    /// <summary>Takes the time that a frame has worked; true when something is to change.</summary>
    public bool Note(double time)
    {
        times.Add(time);
        whole += time;
        if (times.Count < Sample && (whole < Patience || times.Count < LeastSample)) return false;
        // The slowest tenth are surprises, which no picture of whatever size would spare.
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
            // A pace that can't be kept after all is tried again ever more rarely.
            (IsHalved, easySamples, samplesToWait) = (false, 0, samplesToWait * 2);
            return true;
        }

        if (usual <= Fluent) return false;
        if (hasStepped || Level >= Last) return IsHalved = usual > Bearable;

        // Where not even the smallest picture is fluent, nobody wants a smaller one than an even pace asks for.
        IsHalved = TimeAt(Last, usual) > Bearable;
        var (next, goal) = IsHalved ? (Level, Even) : (Level + 1, Comfortable);
        while (next < Last && TimeAt(next, usual) > goal) next++;
        // Who has just come up and can't stay waits longer the next time.
        roomsToWait = Math.Min(roomsToWait * 2, 16);
        (Level, slowest, hasStepped) = (next, 0.0, true);
        return true;
    }

    private double TimeAt(int level, double time) => time * Steps[level].Time / Steps[Level].Time;

    /// <param name="Share">The level's size beside the interface's.</param>
    /// <param name="SmoothsQuickly">Whether edges are smoothed in one go.</param>
    /// <param name="Time">A frame's time beside the full picture's.</param>
    public readonly record struct Step(float Share, bool SmoothsQuickly, double Time);
}
