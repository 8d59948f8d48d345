/*
 * Derives its values from GetULong, which a subclass must supply along with SetState and GetState.
 * Floating-point values scale those bits, integer ranges take a remainder, and weighted choices
 * build on the float range. Some trivial cases, such as an empty integer range or an array of one
 * element, draw nothing, which affects the values that follow in a repeatable sequence.
 */
using System;
using QuenbyCore.State;

namespace QuenbyCore.Utility.Randomness;

/// <summary>Base class that derives all random values from 64 random bits. An empty range returns its lower end.</summary>
public abstract class Random : IRandom
{
    public abstract void SetState(IReader reader);
    public abstract void GetState(IWriter writer);
    public abstract ulong GetULong();

    /// <summary>Returns a number from 0 to 1, inclusive.</summary>
    public virtual double GetDouble() => GetULong() * (1.0 / 18446744073709551616.0);

    public virtual float GetFloat() => (float)GetDouble();
    public virtual bool GetBool() => (GetULong() & 1) == 0;
    /// <summary>
    /// With weights 3 and 1 the draw lies between 0 and 4, and up to 3 counts as true, about three
    /// times in four. Two zero weights give true.
    /// </summary>
    public virtual bool GetBool(float trueWeight, float falseWeight) => Range(trueWeight + falseWeight) <= trueWeight;

    public ulong Range(ulong min, ulong exclusiveMax) => min + Range(exclusiveMax - min);
    public ulong Range(ulong exclusiveMax) => exclusiveMax == 0 ? 0 : GetULong() % exclusiveMax;
    public double Range(double max) => GetDouble() * max;
    public double Range(double min, double max) => (max - min) * GetDouble() + min;
    public virtual float Range(float min, float max) => Range(max - min) + min;
    public virtual float Range(float max) => GetFloat() * max;
    /// <summary>
    /// The span is computed as long because it can exceed int: from -2000000000 to 2000000000 it is
    /// 4000000000. Equal bounds return early, as a remainder by 0 would throw. The minimum must not
    /// be above the maximum.
    /// </summary>
    public virtual int Range(int min, int exclusiveMax) =>
        min == exclusiveMax ? min : (int)(min + (long)(GetULong() % (ulong)((long)exclusiveMax - min)));
    public virtual int Range(int exclusiveMax) => exclusiveMax <= 0 ? 0 : (int)(GetULong() % (ulong)exclusiveMax);

    /// <summary>Returns a random index with a probability proportional to its weight. Negative weights count as 0.</summary>
    public virtual int GetWeightedIndex(float[] weights)
    {
        ArgumentNullException.ThrowIfNull(weights);
        if (weights.Length == 0) throw new IndexOutOfRangeException("Argument weights cannot be empty");
        var sum = 0f;
        var last = -1;
        for (var i = 0; i < weights.Length; i++)
        {
            // The negated comparison also skips NaN, for which a plain test for 0 or less would be
            // false.
            if (!(weights[i] > 0f)) continue;
            sum += weights[i];
            last = i;
        }

        if (last < 0) throw new ArgumentException("Argument weights must contain at least one positive weight", nameof(weights));
        var chosen = Range(sum);
        var total = 0f;
        // Stops before the last positive weight, which takes whatever remains, rounding errors
        // included. For weights 1, 0, 3 the sum is 4: a draw of 0.5 returns 0, while 2 exceeds the
        // total of 1 and returns index 2.
        for (var i = 0; i < last; i++)
        {
            if (!(weights[i] > 0f)) continue;
            total += weights[i];
            if (chosen <= total) return i;
        }

        return last;
    }

    public virtual T? GetElement<T>(T[]? array) => array switch
    {
        null or [] => default,
        [var only] => only,
        _ => array[Range(array.Length)],
    };

    public virtual T? GetElement<T>(T[]? array, float[] weights)
    {
        // Checked first, so the weights may be null if there is nothing to choose from. Otherwise
        // null weights fail the length comparison and throw.
        if (array is null or []) return default;
        if (weights?.Length != array.Length)
            throw new ArgumentOutOfRangeException(nameof(weights), "Argument weights must be same length as argument array");
        return array[GetWeightedIndex(weights)];
    }
}
