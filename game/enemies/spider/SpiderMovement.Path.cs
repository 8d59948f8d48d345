using System.Collections.Generic;
using Engine;

public sealed partial class SpiderMovement
{
    /// <summary>Points that the spider walks to one after another, relative to the hero.</summary>
    public struct Path()
    {
        public readonly List<Vector3> points = [];
        public int index;

        public readonly bool IsSet => points.Count > 0;
        public readonly Vector3 Current => points[index];
        public readonly bool IsLastPoint => index >= points.Count - 1;

        public bool MoveNext()
        {
            if (IsLastPoint) return false;
            index++;
            return true;
        }

        public void Clear()
        {
            points.Clear();
            index = 0;
        }
    }
}
