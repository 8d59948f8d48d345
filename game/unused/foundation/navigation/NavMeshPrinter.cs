/*
 * Creates one child object per outline vertex at the start, named after the vertex's index and
 * placed at its position, and leaves the drawing to the NavMeshVertexPrinter on it.
 */
using System.Globalization;
using Engine;

/// <summary>Debugging aid that marks each vertex of the navmesh's outline.</summary>
public sealed class NavMeshPrinter : Component
{
    protected override void OnStart()
    {
        for (var i = 0; i < NavMeshManager.VertexCount; i++)
        {
            var mark = new SceneObject(i.ToString(CultureInfo.InvariantCulture));
            mark.Transform.SetParent(Transform);
            mark.Transform.Position = NavMeshManager.GetVertex(i).Position;
            mark.Add<NavMeshVertexPrinter>().vertex = NavMeshManager.GetVertex(i);
        }
    }
}
