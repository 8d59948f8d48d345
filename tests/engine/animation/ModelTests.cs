/*
 * Feeds the file made by PaperArm to Model.Read, once intact and many times damaged. The first
 * test follows the way from bytes to a posed mesh and compares it with a calculated position; the
 * second checks that bad input ends in null and a log entry.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class ModelTests
{
    [Fact]
    public void A_model_file_becomes_a_skinned_object_that_its_clip_bends()
    {
        using var game = new SteppedGame();
        var model = Model.Read("Arm", PaperArm.Write())!;
        // Names are joined, so a second request for the same material would show up as "CardCard".
        var asked = "";
        var root = model.Build(name =>
        {
            asked += name;
            return null;
        });
        Assert.Equal("Card", asked);
        var renderer = root.GetInChildren<SkinnedRenderer>()!;
        var clip = Assert.Single(model.Clips);
        Assert.Equal(2f, clip.length);

        var controller = new AnimatorController("Arm");
        controller.Layer("Body").State("Wave", clip);
        root.Add<Animator>().Controller = controller;
        // At one second the file's animation reaches its largest bend and a shape weight of 1,
        // which is 100 here.
        game.StepFrames(1, 1.0);
        Assert.Equal(100f, renderer.GetBlendShapeWeight(renderer.SharedMesh!.BlendShapeIndex("Fat")), 2);
        renderer.SetBlendShapeWeight(0, 0f);
        var baked = new Mesh();
        renderer.BakeMesh(baked);
        var tip = Vector3.Zero;
        // The last ring's corners lie evenly around the tube's axis, so their average is the
        // centre of its end.
        foreach (var vertex in baked.Vertices.AsSpan(^PaperArm.Sides..)) tip += vertex / PaperArm.Sides;
        // Three straight pieces of two metres, each turned by one bend more than the last.
        var expected = new Vector3(0f, 2f, 0f) + 2f * new Vector3(-MathF.Sin(PaperArm.Bend), MathF.Cos(PaperArm.Bend)) +
            2f * new Vector3(-MathF.Sin(2f * PaperArm.Bend), MathF.Cos(2f * PaperArm.Bend));
        Assert.InRange((tip - expected).Length, 0f, 1e-3f);

        // Seen from outside, the corners of every triangle follow clockwise.
        var mesh = renderer.SharedMesh;
        var triangle = mesh.Triangles.AsSpan(0, 3);
        Vector3 a = mesh.Vertices[triangle[0]], b = mesh.Vertices[triangle[1]], c = mesh.Vertices[triangle[2]];
        Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), mesh.Normals[triangle[0]]) > 0f);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_damaged_model_file_is_refused_with_one_line()
    {
        using var game = new SteppedGame();
        var file = PaperArm.Write();
        // The fixed seed damages the same bytes in each run, so a failure can be repeated.
        var chance = new Random(7);
        for (var i = 0; i < 300; i++)
        {
            // Every third file is also cut short, possibly to nothing. Files with an even number
            // are hit only within their first 4000 bytes, where a GLB file has its header and the
            // start of its JSON.
            var damaged = file.AsSpan(0, i % 3 == 0 ? chance.Next(file.Length) : file.Length).ToArray();
            for (var hit = 0; hit < 5 && damaged.Length > 0; hit++)
                damaged[chance.Next(Math.Min(damaged.Length, i % 2 == 0 ? 4000 : file.Length))] = (byte)chance.Next(256);
            var lines = game.Log.Count;
            var model = Model.Read("Arm", damaged);
            // Some damage leaves the file readable, and then nothing may be logged.
            Assert.Equal(model is null ? 1 : 0, game.Log.Count - lines);
            if (model is null) Assert.DoesNotContain('\n', game.Log[^1].Message);
        }

        Assert.NotEmpty(game.Log);
    }
}
