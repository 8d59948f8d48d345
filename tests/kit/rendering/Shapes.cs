using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Creates simple meshes for rendering tests.</summary>
public static class Shapes
{
    /// <summary>Creates a cube whose sides don't share vertices.</summary>
    public static Mesh Cube(float size = 1f)
    {
        var places = new List<Vector3>();
        var uvs = new List<Vector2>();
        var triangles = new List<int>();
        foreach (var ahead in (Vector3[])[Vector3.Right, Vector3.Left, Vector3.Up, Vector3.Down, Vector3.Forward, Vector3.Back])
        {
            var up = ahead.y == 0f ? Vector3.Up : Vector3.Forward;
            var right = Vector3.Cross(ahead, up);
            var first = places.Count;
            foreach (var (x, y) in ((float, float)[])[(-1f, -1f), (-1f, 1f), (1f, 1f), (1f, -1f)])
            {
                places.Add((ahead + right * x + up * y) * (size * 0.5f));
                uvs.Add(new Vector2(x * 0.5f + 0.5f, y * 0.5f + 0.5f));
            }

            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        var mesh = new Mesh("Cube");
        mesh.SetVertices(places.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        mesh.RecalculateNormals();
        return mesh;
    }
}
