/*
 * Keeps optional replacement ends beside a BezierLine and passes them to its position and
 * direction queries, without changing the line. The route sets one end when a walk starts and
 * clears both on a reset.
 */
using Engine;
using QuenbyCore.State;

public partial class NpcBezierRoutePingable
{
    /// <summary>A line whose ends can be moved to a character's position.</summary>
    public sealed class EndPointOverwrittenBezierLine(BezierLine bezierLine) : IState
    {
        public BezierLine BezierLine { get; } = bezierLine;
        public Vector3? Start { get; set; }
        public Vector3? End { get; set; }
        /// <summary>
        /// No replaced ends are passed here, so this is the line's own length.
        /// </summary>
        public float BakedDistance => BezierLine.BakedDistance;

        public Vector3 GetDistanceNormalizedPosition(float t) => BezierLine.GetDistanceNormalizedPosition(t, Start, End);
        public Vector3 GetDistanceNormalizedDirection(float t) => BezierLine.GetDistanceNormalizedDirection(t, Start, End);
        public void Reset() => Start = End = null;

        public void GetState(IWriter writer)
        {
            // The flags come first because an end is written only if it is set.
            writer.WriteFlags(Start.HasValue, End.HasValue);
            if (Start is { } start) writer.Write(start);
            if (End is { } end) writer.Write(end);
        }

        public void SetState(IReader reader)
        {
            var (hasStart, hasEnd) = reader.ReadFlags();
            Start = hasStart ? reader.ReadVector3() : null;
            End = hasEnd ? reader.ReadVector3() : null;
        }
    }
}
