using Engine;

/// <summary>Draws a vertex of the navmesh's outline and the lines to its neighbours while debug lines are enabled.</summary>
public sealed class NavMeshVertexPrinter : Component
{
    private static readonly Color BorderColor = new(1f, 0f, 0f);
    private static readonly Color InnerColor = new(0f, 1f, 0f);
    private static readonly Color NeighborColor = new(1f, 0.92156863f, 0.015686275f);

    internal NavMeshVertex? vertex;

    protected override void OnFrame()
    {
        if (vertex is null || !DebugLines.Enabled) return;
        DebugUtility.DrawSphere(vertex.Position, 0.1f, Quaternion.Identity, vertex.IsBorderVertex ? BorderColor : InnerColor, 0f);
        for (var i = 0; i < vertex.Count; i++) DebugLines.Draw(vertex.Position, vertex[i].Position, NeighborColor);
    }
}
