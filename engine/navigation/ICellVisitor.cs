namespace Engine;

/// <summary>Receives the triangles of a <see cref="TriangleGrid"/>, ordered roughly from near to far.</summary>
internal interface ICellVisitor
{
    /// <summary>The squared distance beyond which triangles can be skipped.</summary>
    double SqrReach { get; }

    void Visit(int triangle);
}
