using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Finds up to four points at which two solid colliders touch. All of a step are found before anyone is told, since whoever hears of
/// one touch may move what takes part in the next.
/// </summary>
internal static class ContactFinder
{
    private const int Most = 4;

    private static readonly List<ContactPoint> points = [];
    private static readonly ContactPoint[][] answers = [[], new ContactPoint[1], new ContactPoint[2], new ContactPoint[3],
        new ContactPoint[Most]];

    // Where the points of the pair begin that is looked at now.
    private static int start;

    static ContactFinder() => CleanStart.Register(points.Clear);

    /// <summary>Forgets the points of the last step.</summary>
    public static void Clear() => points.Clear();

    /// <summary>Finds the points as the receiver sees them, and answers where they stand in the list of this step.</summary>
    public static (int Start, int Count) Find(Collider receiver, Collider other)
    {
        start = points.Count;
        // Part by part of the simpler one, against all of the other.
        var isReceiverSimpler = receiver.PartCount <= other.PartCount;
        var (simple, rich) = isReceiverSimpler ? (receiver, other) : (other, receiver);
        for (var i = 0; i < simple.PartCount && points.Count - start < Most; i++)
        {
            simple.GetPart(i, out var part, out var at);
            var contacts = new Contacts(rich, part, at, isReceiverSimpler ? 1f : -1f);
            rich.VisitParts(part, at, ref contacts);
        }

        return (start, points.Count - start);
    }

    /// <summary>Points that were found in this step, in an array that the next call uses again.</summary>
    public static ContactPoint[] Take((int Start, int Count) found)
    {
        var answer = answers[found.Count];
        points.CopyTo(found.Start, answer, 0, found.Count);
        return answer;
    }

    private static void Add(Vector3 point, Vector3 normal)
    {
        // Neighbouring triangles of one floor tell the same thing.
        foreach (var known in CollectionsMarshal.AsSpan(points)[start..])
            if (Vector3.Dot(known.Normal, normal) > 0.999f && Vector3.Distance(known.Point, point) < 0.01f) return;
        points.Add(new ContactPoint(point, normal));
    }

    private readonly struct Contacts(Collider rich, in Solid part, Vector3 at, float sign) : IBoxVisitor
    {
        private readonly Solid part = part;

        public float Visit(int item, float limit)
        {
            rich.GetPart(item, out var other, out var position);
            if (other.Depth(part, at - position, out var point, out var normal) < 0f) return limit;
            Add(position + point, normal * sign);
            return points.Count - start < Most ? limit : -1f;
        }
    }
}
