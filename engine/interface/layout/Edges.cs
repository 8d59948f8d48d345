using System;

namespace Engine;

/// <summary>The widths of the four sides of a rectangle, for example for the padding of a layout group.</summary>
[Serializable]
public struct Edges(float left, float right, float top, float bottom)
{
    public float left = left;
    public float right = right;
    public float top = top;
    public float bottom = bottom;

    public readonly float Horizontal => left + right;
    public readonly float Vertical => top + bottom;

    public static Edges All(float width) => new(width, width, width, width);
}
