/*
 * Renders a small scene with a floor, two boxes and a projected shadow, and saves the picture
 * under the name "first". The picture is not compared with anything; the test fails only if an
 * exception occurs or the engine logs something. Box builds its cube mesh by hand instead of using
 * the shared stage helpers.
 */
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class FirstPicture
{
    [Fact]
    public void Try()
    {
        using var game = new SteppedGame(new SdlWindow("x", new Vector2Int(1280, 720)));
        game.Build(() =>
        {
            var camera = new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
            camera.Transform.Position = new Vector3(-10f, 14f, -10f);
            // The line of sight passes about 1.3 units above the origin, which keeps the boxes
            // near the centre of the picture.
            camera.Transform.Rotation = Quaternion.Euler(new Vector3(42f, 45f, 0f));
            camera.Orthographic = true;
            camera.OrthographicSize = 5f;
            camera.ClearColor = new Color(0.95f, 0.75f, 0.55f);
            // The centre lies half the thickness below zero, so the top of the floor is at y = 0,
            // where both boxes stand.
            var floor = Box(new Vector3(0, -0.25f, 0), new Vector3(12, 0.5f, 12), new Color(0.85f, 0.8f, 0.62f));
            Box(new Vector3(0, 0.5f, 0), Vector3.One, new Color(0.85f, 0.35f, 0.25f));
            Box(new Vector3(2, 1f, 1), new Vector3(1, 2, 1), new Color(0.25f, 0.55f, 0.55f));
            var shadow = new SceneObject("Shadow").Add<Projector>();
            shadow.Transform.Position = new Vector3(0, 2, -2);
            shadow.Transform.Rotation = Quaternion.Euler(new Vector3(90, 0, 0));
            shadow.Material = new Material("Level/Shadow");
            shadow.OrthographicSize = 1f;
            shadow.Far = 4;
            return floor;
        });
        game.StepFrames(2);
        Picture.OfScreen().Save("first");
        // The messages are printed before the assertion, which would otherwise end the test
        // without showing all of them.
        foreach (var l in game.Log) System.Console.WriteLine(l.ToString());
        Assert.Empty(game.Log);
    }

    private static SceneObject Box(Vector3 at, Vector3 size, Color color)
    {
        var box = new SceneObject("Box");
        box.Transform.Position = at;
        box.Transform.LocalScale = size;
        var mesh = new Mesh();
        var v = new System.Collections.Generic.List<Vector3>();
        var t = new System.Collections.Generic.List<int>();
        Vector3[] normals = [Vector3.Right, Vector3.Left, Vector3.Up, Vector3.Down, Vector3.Forward, Vector3.Back];
        // Each face gets four vertices of its own, 24 in all, so that RecalculateNormals gives
        // flat faces instead of normals averaged across edges.
        foreach (var n in normals)
        {
            // The helper axis must not be parallel to the normal, or the cross product would be
            // zero and the face would collapse.
            var a = System.MathF.Abs(n.y) > 0.5f ? Vector3.Right : Vector3.Up;
            var b = Vector3.Cross(n, a);
            var i = v.Count;
            // For the normal (1, 0, 0), a is up and b is (0, 0, 1), so the first corner is (0.5,
            // -0.5, -0.5).
            v.Add((n - a - b) * 0.5f);
            v.Add((n + a - b) * 0.5f);
            v.Add((n + a + b) * 0.5f);
            v.Add((n - a + b) * 0.5f);
            // Two triangles share the diagonal from the first to the third corner. The second face
            // starts at 4 and adds 4, 5, 6 and 4, 6, 7.
            t.AddRange([i, i + 1, i + 2, i, i + 2, i + 3]);
        }

        mesh.SetVertices(v.ToArray());
        mesh.SetTriangles(t.ToArray());
        mesh.RecalculateNormals();
        box.Add<MeshFilter>().SharedMesh = mesh;
        var r = box.Add<MeshRenderer>();
        r.SharedMaterial = new Material("Level/Paper") { Color = color };
        return box;
    }
}
