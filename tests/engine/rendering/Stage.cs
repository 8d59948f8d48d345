/*
 * Builds the simple things that the rendering tests look at: a cube mesh, a box with its own paper
 * material and an orthographic camera. Box falls back on Cube when no mesh is given and returns
 * the renderer, through which callers reach the object, its transform and its material.
 */
using System.Collections.Generic;

namespace Engine.Tests;

/// <summary>Things to look at.</summary>
internal static class Stage
{
    /// <summary>A cube of size 1 with its own corners on every side.</summary>
    public static Mesh Cube()
    {
        var places = new List<Vector3>();
        var uvs = new List<Vector2>();
        var triangles = new List<int>();
        foreach (var ahead in (Vector3[])[Vector3.Right, Vector3.Left, Vector3.Up, Vector3.Down, Vector3.Forward, Vector3.Back])
        {
            // This axis must not be parallel to ahead, or the cross product would be zero and the
            // face would collapse, so the top and bottom use Forward.
            var up = ahead.y == 0f ? Vector3.Up : Vector3.Forward;
            var right = Vector3.Cross(ahead, up);
            var first = places.Count;
            foreach (var (x, y) in ((float, float)[])[(-1f, -1f), (-1f, 1f), (1f, 1f), (1f, -1f)])
            {
                places.Add((ahead + right * x + up * y) * 0.5f);
                uvs.Add(new Vector2(x * 0.5f + 0.5f, y * 0.5f + 0.5f));
            }

            // Indices are offset by the corners already added: the second face starts at 4 and
            // gives 4, 5, 6 and 4, 6, 7.
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        var mesh = new Mesh("Cube");
        mesh.SetVertices(places.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetTriangles(triangles.ToArray());
        mesh.RecalculateNormals();
        return mesh;
    }

    public static MeshRenderer Box(Vector3 place, Vector3 size, Color color, Mesh? mesh = null)
    {
        var box = new SceneObject("Box");
        box.Transform.Position = place;
        box.Transform.LocalScale = size;
        box.Add<MeshFilter>().SharedMesh = mesh ?? Cube();
        var renderer = box.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material("Level/Paper") { Color = color };
        return renderer;
    }

    /// <summary>A camera on the z axis that looks ahead, with a view of 10 by its height.</summary>
    public static Camera Camera(Vector3 place, float size = 5f)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.Position = place;
        camera.Orthographic = true;
        // This is half the visible height, so 5 shows 10 units.
        camera.OrthographicSize = size;
        camera.ClearColor = Color.Black;
        return camera;
    }
}
