using System;

namespace Engine;

/// <summary>Finds up to four points at which two solid colliders touch.</summary>
internal static class ContactFinder
{
    private const int Most = 4;

    private static readonly ContactPoint[] found = new ContactPoint[Most];
    private static readonly ContactPoint[][] answers = [[], new ContactPoint[1], new ContactPoint[2], new ContactPoint[3], new ContactPoint[Most]];
    private static int count;

    /// <summary>The points as the receiver sees them, in an array that the next call uses again.</summary>
    public static ContactPoint[] Find(Collider receiver, Collider other)
    {
        count = 0;
        // Part by part of the simpler one, against all of the other.
        var isReceiverSimpler = receiver.PartCount <= other.PartCount;
        var (simple, rich) = isReceiverSimpler ? (receiver, other) : (other, receiver);
        for (var i = 0; i < simple.PartCount && count < Most; i++)
        {
            simple.GetPart(i, out var part, out var at);
            var contacts = new Contacts(rich, part, at, isReceiverSimpler ? 1f : -1f);
            rich.VisitParts(part, at, ref contacts);
        }

        var answer = answers[count];
        found.AsSpan(0, count).CopyTo(answer);
        return answer;
    }

    private static void Add(Vector3 point, Vector3 normal)
    {
        // Neighbouring triangles of one floor tell the same thing.
        for (var i = 0; i < count; i++)
            if (Vector3.Dot(found[i].Normal, normal) > 0.999f && Vector3.Distance(found[i].Point, point) < 0.01f) return;
        found[count++] = new ContactPoint(point, normal);
    }

    private readonly struct Contacts(Collider rich, in Solid part, Vector3 at, float sign) : IBoxVisitor
    {
        private readonly Solid part = part;

        public float Visit(int item, float limit)
        {
            rich.GetPart(item, out var other, out var position);
            if (other.Depth(part, at - position, out var point, out var normal) < 0f) return limit;
            Add(position + point, normal * sign);
            return count < Most ? limit : -1f;
        }
    }
}
