using System;
using System.Globalization;
using Engine;
using QuenbyCore.State;

/// <summary>A key of two numbers by which things wait or compete; the lower one comes first.</summary>
[Serializable]
public struct Priority(float time, float index) : IComparable<Priority>, IEquatable<Priority>
{
    /// <summary>Comes after everything.</summary>
    public static readonly Priority NONE = new(float.MaxValue, float.MaxValue);

    /// <summary>For signals the game time at which they are due.</summary>
    public float primaryNiceness = time;

    /// <summary>Decides between equals.</summary>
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
    /// The order of signals. Their times are rounded, differently in every game: what is due in the same thousandth of a
    /// second goes by its wires.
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

    /// <summary>Writes how long it still has to wait.</summary>
    public readonly void WriteWithTimeOffset(IWriter writer) => Write(this, writer, -Time.Now);

    public static Priority Read(IReader reader) => Read(reader, 0f);
    public static Priority Read(IReader reader, float primaryOffset) => new(reader.ReadSingle() + primaryOffset, reader.ReadSingle());

    /// <summary>Turns a remaining time into a due time on the clock of this game.</summary>
    public static Priority ReadWithTimeOffset(IReader reader) => Read(reader, Time.Now);
}
