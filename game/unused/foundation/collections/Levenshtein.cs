using System;

public static class Levenshtein
{
    /// <summary>
    /// Returns the edit distance in percent of the longer text's length. If one text is empty, returns the length of the other.
    /// </summary>
    public static int Distance(string origin, string destination)
    {
        if (origin.Length == 0) return destination.Length;
        if (destination.Length == 0) return origin.Length;
        var previous = new int[origin.Length + 1];
        var current = new int[origin.Length + 1];
        for (var i = 0; i < previous.Length; i++) previous[i] = i;
        for (var row = 1; row <= destination.Length; row++)
        {
            current[0] = row;
            for (var i = 1; i < current.Length; i++)
            {
                var replaced = previous[i - 1] + (origin[i - 1] == destination[row - 1] ? 0 : 1);
                current[i] = Math.Min(replaced, Math.Min(current[i - 1], previous[i]) + 1);
            }

            (previous, current) = (current, previous);
        }

        return previous[^1] * 100 / Math.Max(origin.Length, destination.Length);
    }
}
