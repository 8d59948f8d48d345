using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class StaticMeshTests
{
    [Fact]
    public void Static_meshes_with_the_same_material_are_merged()
    {
        using var game = new SteppedGame();
        var paper = new Material("Level/Paper") { Name = "Paper" };
        var lit = new Material("Level/Paper") { Name = "Lit" };
        var roots = new ContentBuilder().Bundle("street").AddScene("Street", () =>
        {
            for (var i = 0; i < 3; i++) House(new Vector3(i * 2f, 0f, 0f), paper, lit);
            House(new Vector3(1f, 0f, 2f), paper, lit).Object.Add<Turns>();
        });
        var shown = roots.Where(static root => !root.IsDestroyed).Select(static root => root.Get<MeshRenderer>()!).ToList();
        Assert.Equal([("Lit", 3, true), ("Paper", 6, true), ("Paper,Lit", 3, false)], shown
            .Select(static one => (string.Join(',', one.SharedMaterials.Select(static material => material!.Name)),
                one.Get<MeshFilter>()!.SharedMesh!.Triangles.Length / 3, one.NeverMoves))
            .Order());
        var windows = shown.Single(static one => one.SharedMaterials is [{ Name: "Lit" }]).Bounds;
        Assert.Equal((new Vector3(0f, 0f, 1f), new Vector3(5f, 1f, 1f)), (windows.Min, windows.Max));
    }

    /// <summary>Creates a house with two materials: a wall of two triangles and a window of one.</summary>
    private static MeshRenderer House(Vector3 at, params Material[] materials)
    {
        var mesh = new Mesh("House")
        {
            Vertices = [default, Vector3.Up, new(1f, 1f), Vector3.Right, new(0f, 0f, 1f), new(0f, 1f, 1f), new(1f, 0f, 1f)],
            Normals = [.. Enumerable.Repeat(Vector3.Back, 7)],
        };
        mesh.SetTriangles([0, 1, 2, 0, 2, 3, 4, 5, 6], [new SubMesh(0, 6), new SubMesh(6, 3)]);
        var house = new SceneObject("House");
        house.Transform.Position = at;
        house.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = house.Add<MeshRenderer>();
        renderer.SharedMaterials = materials;
        return renderer;
    }

    private sealed class Turns : Component;
}
