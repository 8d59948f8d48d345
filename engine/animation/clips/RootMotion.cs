using System;

namespace Engine;

/// <summary>The root motion of a baked clip. Calculates the movement between two times, including several loops.</summary>
internal sealed class RootMotion(Vector3[] positions, float[] headings, bool loops)
{
    private readonly Vector3 wholePosition = positions[^1] - positions[0];
    private readonly float wholeHeading = headings[^1] - headings[0];

    /// <summary>
    /// Returns the character's movement and rotation in degrees between two normalized times. The movement is relative to the character's
    /// orientation at the first time.
    /// </summary>
    public (Vector3 Position, float Heading) Travel(double from, double to)
    {
        if (to < from)
        {
            var (back, turn) = Travel(to, from);
            return (Quaternion.AngleAxis(-turn, Vector3.Up) * -back, -turn);
        }

        if (!loops) return Between(At(Math.Clamp(from, 0.0, 1.0)), At(Math.Clamp(to, 0.0, 1.0)));
        double firstPass = Math.Floor(from), lastPass = Math.Floor(to);
        if (firstPass == lastPass) return Between(At(from - firstPass), At(to - lastPass));

        var travel = Between(At(from - firstPass), (positions[^1], headings[^1]));
        var whole = (Quaternion.AngleAxis(-headings[0], Vector3.Up) * wholePosition, wholeHeading);
        for (var pass = firstPass + 1.0; pass < lastPass; pass++) travel = Then(travel, whole);
        return Then(travel, Between((positions[0], headings[0]), At(to - lastPass)));
    }

    private (Vector3 Position, float Heading) At(double time)
    {
        // Takes the length of the longer track, because a constant track has only one value.
        var last = Math.Max(positions.Length, headings.Length) - 1;
        var place = time * last;
        var frame = Math.Min((int)place, last - 1);
        var beyond = (float)(place - frame);
        return (positions.Length == 1 ? positions[0] : Vector3.LerpUnclamped(positions[frame], positions[frame + 1], beyond),
            headings.Length == 1 ? headings[0] : headings[frame] + (headings[frame + 1] - headings[frame]) * beyond);
    }

    private static (Vector3 Position, float Heading) Between((Vector3 Position, float Heading) from, (Vector3 Position, float Heading) to)
    {
        var way = to.Position - from.Position;
        return (from.Heading == 0f ? way : Quaternion.AngleAxis(-from.Heading, Vector3.Up) * way, to.Heading - from.Heading);
    }

    private static (Vector3 Position, float Heading) Then((Vector3 Position, float Heading) first,
        (Vector3 Position, float Heading) second) =>
        (first.Position + (first.Heading == 0f ? second.Position : Quaternion.AngleAxis(first.Heading, Vector3.Up) * second.Position),
            first.Heading + second.Heading);
}
