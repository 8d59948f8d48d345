using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Finds up to four points at which two solid colliders touch. All contacts of a physics step are collected before the first callback,
/// because a callback can move colliders of other contacts.
/// </summary>
internal static class ContactFinder
{
    private const int Most = 4;

    private static readonly List<ContactPoint> points = [];
    private static readonly ContactPoint[][] answers = [[], new ContactPoint[1], new ContactPoint[2], new ContactPoint[3],
        new ContactPoint[Most]];

    // Index of the first contact point of the two colliders that are being checked.
    private static int start;

    static ContactFinder() => CleanStart.Register(points.Clear);

    public static void Clear() => points.Clear();

    /// <summary>
    /// Finds the contact points of two colliders, with normals towards the receiver, and adds them to the list of this physics step.
    /// Returns the index of the first point and the number of points.
    /// </summary>
    public static (int Start, int Count) Find(Collider receiver, Collider other)
    {
        start = points.Count;
        // Loops over the parts of the collider that has fewer of them. The other collider can quickly find those of its own parts that are
        // near a given shape.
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

    /// <summary>Returns the points of a contact in an array that the next call reuses.</summary>
    public static ContactPoint[] Take((int Start, int Count) found)
    {
        var answer = answers[found.Count];
        points.CopyTo(found.Start, answer, 0, found.Count);
        return answer;
    }

    private static void Add(Vector3 point, Vector3 normal)
    {
        // Neighbouring triangles of a floor give nearly the same contact point, so only one of these points is added.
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
