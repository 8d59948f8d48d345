using System;
using System.Globalization;
using Engine;
using QuenbyCore.State;

/// <summary>A sort key of two numbers. Lower values come first.</summary>
[Serializable]
public struct Priority(float time, float index) : IComparable<Priority>, IEquatable<Priority>
{
    /// <summary>The lowest priority, which comes after all others.</summary>
    public static readonly Priority NONE = new(float.MaxValue, float.MaxValue);

    /// <summary>The number that is compared first; lower ones come first. For signals, it is the game time at which they are due.</summary>
    public float primaryNiceness = time;

    /// <summary>Determines the order of elements whose <see cref="primaryNiceness"/> is equal.</summary>
    public float secondaryNiceness = index;

    public Priority(float time) : this(time, 0f)
    {
    }

    public static int Compare(Priority a, Priority b)
    {
        var order = a.primaryNiceness.CompareTo(b.primaryNiceness);
        return order != 0 ? order : a.secondaryNiceness.CompareTo(b.secondaryNiceness);
    }

    /// <summary>
    /// Compares the due times of signals. Rounding errors differ between games, so signals due in the same millisecond count as
    /// simultaneous and are sorted by the index of their wires.
    /// </summary>
    public static int CompareDue(Priority a, Priority b) =>
        Compare(new Priority(MathF.Round(a.primaryNiceness * 1000f), a.secondaryNiceness),
            new Priority(MathF.Round(b.primaryNiceness * 1000f), b.secondaryNiceness));

    public readonly int CompareTo(Priority other) => Compare(this, other);

    public static bool operator ==(Priority a, Priority b) => a.primaryNiceness == b.primaryNiceness
        && a.secondaryNiceness == b.secondaryNiceness;
    public static bool operator !=(Priority a, Priority b) => !(a == b);
    public static bool Equals(Priority a, Priority b) => a == b;
    public readonly bool Equals(Priority other) => this == other;
    public override readonly bool Equals(object? other) => other is Priority priority && this == priority;
    public override readonly int GetHashCode() => primaryNiceness.GetHashCode() ^ secondaryNiceness.GetHashCode();
    public override readonly string ToString() =>
        string.Format(CultureInfo.InvariantCulture, "{0}:{1}", primaryNiceness, secondaryNiceness);

    public readonly void Write(IWriter writer) => Write(this, writer, 0f);

    public static void Write(Priority priority, IWriter writer, float primaryOffset)
    {
        writer.Write(priority.primaryNiceness + primaryOffset);
        writer.Write(priority.secondaryNiceness);
    }

    /// <summary>Writes the remaining time instead of the due time.</summary>
    public readonly void WriteWithTimeOffset(IWriter writer) => Write(this, writer, -Time.Now);

    public static Priority Read(IReader reader) => Read(reader, 0f);
    public static Priority Read(IReader reader, float primaryOffset) => new(reader.ReadSingle() + primaryOffset, reader.ReadSingle());

    /// <summary>Reads a priority that was saved with the remaining time, and converts it to the due time in the current game.</summary>
    public static Priority ReadWithTimeOffset(IReader reader) => Read(reader, Time.Now);
}
