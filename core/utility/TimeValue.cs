/*
 * Pairs a clock reading with the clock it was taken from and compares it with that clock's present
 * time. Elapsed and remaining time are calculated on each access, so they change while Value stays
 * the same. GetState and Read form a pair that must use the same order of fields: first the clock,
 * then the remaining time.
 */
using System;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Utility;

/// <summary>
/// A point in time on a clock. Save games contain its distance from the current time, because clocks restart with the program.
/// </summary>
[Serializable]
public struct TimeValue(float value, Clock clock) : IState
{
    [field: Serialized] public float Value { readonly get; set; } = value;
    [field: Serialized] public Clock Clock { readonly get; set; } = clock;

    /// <summary>
    /// Already true at the exact moment, when TimeSince is 0.
    /// </summary>
    public readonly bool HasPassed => TimeSince >= 0f;
    public readonly float TimeUntil => Value - CurrentTimeValue;
    public readonly float ClampedTimeUntil => MathUtility.ClampPositiveOrZero(TimeUntil);
    public readonly float TimeSince => CurrentTimeValue - Value;
    public readonly float ClampedTimeSince => MathUtility.ClampPositiveOrZero(TimeSince);
    public readonly float CurrentTimeValue => Clock.GetTime();
    public readonly TimeValue CurrentTime => new(CurrentTimeValue, Clock);

    public static TimeValue Delay(float delay, Clock clock) => new(clock.GetTime() + delay, clock);

    public void Set() => Value = CurrentTimeValue;

    /// <summary>
    /// Replaces the clock as well as the value, whereas the overload without a parameter keeps the
    /// clock.
    /// </summary>
    public void Set(Clock clock) => this = new TimeValue(clock.GetTime(), clock);

    public static TimeValue Read(IReader reader)
    {
        var clock = (Clock)reader.ReadByte();
        // Adds the saved distance to the present time: 15 saved at clock time 12 is stored as 3,
        // and loading it at clock time 2 gives 5.
        return Delay(reader.ReadSingle(), clock);
    }

    public void SetState(IReader reader) => this = Read(reader);

    public readonly void GetState(IWriter writer)
    {
        writer.WriteByte((int)Clock);
        writer.Write(TimeUntil);
    }

    public static implicit operator float(TimeValue time) => time.Value;
    public static implicit operator TimeValue(float value) => new(value, Clock.Normal);
    public static TimeValue operator +(TimeValue a, TimeValue b) => new(a.Value + b.Value, CommonClock(a, b));
    public static TimeValue operator -(TimeValue a, TimeValue b) => new(a.Value - b.Value, CommonClock(a, b));
    public static TimeValue operator +(TimeValue time, float seconds) => new(time.Value + seconds, time.Clock);
    public static TimeValue operator +(float seconds, TimeValue time) => time + seconds;
    public static TimeValue operator -(TimeValue time, float seconds) => new(time.Value - seconds, time.Clock);

    /// <summary>
    /// Readings of different clocks have no common starting point, so combining them throws instead
    /// of returning a meaningless number.
    /// </summary>
    private static Clock CommonClock(TimeValue a, TimeValue b) =>
        a.Clock == b.Clock ? a.Clock : throw new IncompatibleClockException(a.Clock, b.Clock);
}
