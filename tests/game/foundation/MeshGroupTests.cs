/*
 * Checks components that control meshes: one keeps the weights of facial expressions in a saved
 * state, the other combines the visibility of several renderers into one value. MakeFace and
 * MakePole build the smallest meshes that the tests need. The first test writes the state of one
 * face and reads it into a new one, while the second moves two poles out of the camera's view and
 * records the events of their group.
 */
using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class MeshGroupTests
{
    [Fact]
    public void Facial_expression_is_restored_after_loading()
    {
        using var game = new SteppedGame();
        var face = MakeFace();
        Assert.Equal(["Smile", "Frown", "Blink"], face.BlendNames);
        face.SetBlendShapeWeight(0, 1f);
        face.SetBlendShapeWeight(1, 0.3f);
        var saved = new MemoryStreamStateWriter();
        // Of the 20 bytes, the first 5 are the byte of flags and the four bytes of the single
        // number, 0.3.
        face.GetState(saved);
        // Two flags for each of the three weights fit into one byte. Only the weight of 0.3 is saved as a number, because the flags already
        // store 0 and 1.
        Assert.Equal(5 + 6 + 9, saved.ToArray().Length);

        face = MakeFace();
        // The new face starts with a weight that the saved one didn't have. Loading must set it
        // back to 0, not just apply the weights above 0.
        face.SetBlendShapeWeight(2, 1f);
        face.SetState(new MemoryStreamStateReader(new MemoryStream(saved.ToArray())));
        Assert.Equal((1f, 0.3f, 0f), (face.GetBlendShapeWeight(0), face.GetBlendShapeWeight(1), face.GetBlendShapeWeight(2)));
    }

    [Fact]
    public void Mesh_group_is_invisible_only_if_all_its_meshes_are_invisible()
    {
        using var game = new SteppedGame(new SdlWindow("View", new Vector2Int(64, 36)));
        var heard = new List<bool>();
        var (wire, poles) = game.Build(() =>
        {
            new SceneObject("Camera").Add<Camera>().Transform.Position = new Vector3(0f, 0f, -10f);
            var line = new SceneObject("Power line").Transform;
            return (line, new[] { MakePole(line), MakePole(line) });
        });
        var collection = ControlledMeshRendererCollection.Create(wire);
        // A second call must return the component that the first one added, not add another.
        Assert.Same(ControlledMeshRenderer.GetOrAdd(poles[0]), ControlledMeshRenderer.GetOrAdd(poles[0]));
        collection.OnVisibilityChanged += (_, isVisible) => heard.Add(isVisible);
        game.StepFrames(2);
        // The camera stands at z = -10 and looks forward, so a pole at z = -50 is behind it. The
        // other pole is still in view, so the group must not report a change.
        poles[0].Transform.Position = new Vector3(0f, 0f, -50f);
        game.StepFrames(2);
        Assert.Equal([true], heard);
        poles[1].Transform.Position = new Vector3(0f, 0f, -50f);
        game.StepFrames(2);
        Assert.Equal([true, false], heard);
        Assert.False(collection.IsVisible);
    }

    private static ControlledSkinnedMeshRenderer MakeFace()
    {
        var mesh = new Mesh("Face");
        mesh.SetVertices([Vector3.Zero, Vector3.Up, Vector3.Right]);
        // The shapes move no vertices, because only their names and weights matter. Their arrays
        // have three entries to match the three vertices of the mesh.
        foreach (var name in new[] { "Smile", "Frown", "Blink" }) mesh.AddBlendShape(new BlendShape(name, new Vector3[3]));
        var face = new SceneObject("Face");
        face.Add<SkinnedRenderer>().SharedMesh = mesh;
        return face.Add<ControlledSkinnedMeshRenderer>();
    }

    private static MeshRenderer MakePole(Transform line)
    {
        var mesh = new Mesh("Pole");
        mesh.SetVertices([Vector3.Zero, Vector3.Up, Vector3.Right]);
        mesh.SetTriangles([0, 1, 2]);
        var pole = new SceneObject("Pole");
        // The collection is created from the power line, so a pole belongs to the group only as
        // its child.
        pole.Transform.SetParent(line);
        pole.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = pole.Add<MeshRenderer>();
        renderer.SharedMaterial = new Material("Level/Paper");
        return renderer;
    }
}
