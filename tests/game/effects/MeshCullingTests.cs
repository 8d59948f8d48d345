/*
 * Checks how MeshCulling splits one mesh by what a camera sees of it. All three cuts use the same
 * sheets: ToCutMesh keeps either the seen or the hidden triangles, and ToSurfaceMesh, after the
 * camera has been moved, keeps the ground.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Tests the removal of triangles that the camera can't see.</summary>
public sealed class MeshCullingTests
{
    [Fact]
    public void Triangles_hidden_from_the_camera_are_removed_from_a_mesh()
    {
        using var game = new SteppedGame();
        var camera = game.Build(static () =>
        {
            var camera = new SceneObject("Camera") { Transform = { Position = new Vector3(0f, 0f, -10f) } }.Add<Camera>();
            (camera.Orthographic, camera.OrthographicSize) = (true, 5f);
            // The square target makes the view 10 × 10 units, which the expected UVs below rely
            // on.
            camera.Target = new RenderTexture(256, 256, 0);
            return camera;
        });
        // A large square in front of a small one, and a floor that the camera sees edge-on.
        var mesh = new Mesh("Sheets")
        {
            Vertices =
            [
                new(-3f, -3f, 0f), new(-3f, 3f, 0f), new(3f, 3f, 0f), new(3f, -3f, 0f),
                new(-1f, -1f, 2f), new(-1f, 1f, 2f), new(1f, 1f, 2f), new(1f, -1f, 2f),
                new(-4f, -4f, 0f), new(-4f, -4f, 4f), new(4f, -4f, 4f), new(4f, -4f, 0f),
            ],
            Triangles = [0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7, 8, 9, 10, 8, 10, 11],
        };
        mesh.RecalculateNormals();
        var culling = new MeshCulling(60, 30);
        var seen = culling.ToCutMesh(mesh, Matrix4x4.Identity, camera, reversed: false);
        Assert.Equal((4, 6), (seen.VertexCount, seen.Triangles.Length));
        Assert.All(seen.Vertices, static corner => Assert.Equal(0f, corner.z));
        // UVs are places in the camera's picture: the corner at -3 lies at (-3 + 5) / 10 = 0.2 in
        // both directions.
        Assert.Contains(seen.Uvs, static place => (place - new Vector2(0.2f, 0.2f)).Length < 0.001f);
        var hidden = culling.ToCutMesh(mesh, Matrix4x4.Identity, camera, reversed: true);
        // The floor has corners at z = 0 and z = 4, so this also proves that a sheet seen edge-on
        // doesn't count as hidden.
        Assert.All(hidden.Vertices, static corner => Assert.Equal(2f, corner.z));

        camera.Transform.SetPlacement(new Vector3(0f, 10f, -10f), Quaternion.Euler(45f, 0f, 0f));
        // Seen from here, squares and floor are tilted by the same 45°, but only the floor's
        // normal points up.
        var ground = culling.ToSurfaceMesh(mesh, Matrix4x4.Identity, camera, 0.9f);
        Assert.All(ground.Vertices, static corner => Assert.Equal(-4f, corner.y));
        Assert.Equal(4, ground.VertexCount);
    }
}
