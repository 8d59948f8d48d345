namespace Engine;

/// <summary>Is shown the triangles of a <see cref="TriangleGrid"/> from near to far.</summary>
internal interface ICellVisitor
{
    /// <summary>The squared distance beyond which nothing matters any more.</summary>
    double SqrReach { get; }

    void Visit(int triangle);
}
