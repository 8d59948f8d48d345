using System;

namespace Engine;

/// <summary>Draws a ribbon that faces the camera along a row of points.</summary>
public sealed class LineRenderer : Renderer
{
    [Serialized] private Vector3[] points = [];
    [Serialized] private int count;

    /// <summary>Whether the points are places in the world, or in the object's own space.</summary>
    [field: Serialized] public bool UseWorldSpace { get; set; } = true;

    [field: Serialized] public Color StartColor { get; set; } = Color.White;
    [field: Serialized] public Color EndColor { get; set; } = Color.White;
    [field: Serialized] public float StartWidth { get; set; } = 0.1f;
    [field: Serialized] public float EndWidth { get; set; } = 0.1f;

    public int PointCount
    {
        get => count;
        set => count = value;
    }

    public Vector3 GetPoint(int index) => points[index];
    public void SetPoint(int index, Vector3 point) => points[index] = point;

    /// <summary>Sets the first points from the caller's array, as many as the line has.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> values) => throw new NotImplementedException();

    public override Bounds Bounds => throw new NotImplementedException();
}
