/*
 * Compares the picture made with cached scenery to a plain one through KeptScenery. Open builds a
 * scene of objects marked NeverMoves plus one moving box, starts KeptScenery and runs enough
 * frames for the cache to exist. One test then applies a change from Table and checks the frames
 * after it; the other moves and zooms the camera. Both also require that the cache is really in
 * use at certain points, since an unused cache could never be outdated, and that the log stays
 * empty.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests that the cached image of static scenery never shows outdated content.</summary>
public sealed class CachedSceneryTests
{
    /// <summary>
    /// Maximum accepted colour difference of a square. Edges and anti-aliasing cause differences up to this value, outdated content causes
    /// far larger ones.
    /// </summary>
    private const double Alike = 4.0;

    /// <summary>
    /// Each entry changes what is visible by another route. Some never touch the renderer itself
    /// but its parent, material, texture, mesh or a global shader value, so watching the renderer
    /// alone would miss them. A new entry becomes a test case by itself through Changes.
    /// </summary>
    private static readonly Dictionary<string, Action<MeshRenderer>> Table = new()
    {
        ["goes"] = static box => box.Object.Destroy(),
        ["sleeps"] = static box => box.Object.SetActive(false),
        ["is switched off"] = static box => box.Enabled = false,
        ["moves"] = static box => box.Transform.Position += new Vector3(1.5f, 0f, 0f),
        ["is carried"] = static box => box.Transform.Parent!.Position += new Vector3(0f, 1.5f, 0f),
        ["is painted"] = static box => box.SharedMaterial!.Color = Color.Green,
        ["gets other card"] = static box => box.SharedMaterial = new Material("Level/Paper") { Color = Color.Blue },
        ["flashes"] = static box =>
        {
            // A property block changes the colour for this renderer while its material stays as it
            // is.
            var block = new PropertyBlock();
            block.SetColor("_Color", Color.White);
            box.SetPropertyBlock(block);
        },
        ["shows a film"] = static box => ((Texture2D)box.SharedMaterial!.MainTexture!).SetPixels([new Color32(0, 0, 255)]),
        ["gets another shape"] = static box =>
        {
            // The corners are rewritten in the same mesh object, so the renderer's mesh reference
            // does not reveal the change.
            var mesh = box.Get<MeshFilter>()!.SharedMesh!;
            mesh.SetVertices(Array.ConvertAll(mesh.Vertices, static corner => corner * 0.5f));
        },
        ["leaves the camera's layers"] = static box => box.Object.Layer = 5,
        ["is lit otherwise"] = static _ => ShaderGlobals.SetColor("_WASHLIGHT", new Color(0.2f, 0.3f, 0.9f)),
    };

    public static TheoryData<string> Changes => [.. Table.Keys];

    [Theory]
    [MemberData(nameof(Changes))]
    public void Cached_scenery_is_updated_when_an_object_changes(string change)
    {
        using var game = Open(out var box, out _);
        var before = KeptScenery.Compare();
        // Without a cached image here, the comparisons after the change would prove nothing.
        Assert.True(before.IsKept);
        before.ShouldBeAlike(Alike, "still-before");
        Table[change](box);
        for (var frame = 0; frame < 30; frame++)
        {
            game.StepFrames(1);
            // Frames 0 and 1 follow directly on the change, when an outdated image would show.
            // Frame 29 leaves time to build the cache again, so only there is it required.
            if (frame is not (0 or 1 or 29)) continue;
            var now = KeptScenery.Compare();
            now.ShouldBeAlike(Alike, "still-ghost");
            Assert.True(now.Plain.Difference(before.Plain) > 0.01, "The change isn't visible.");
            Assert.True(now.IsKept || frame < 29, "The scenery isn't cached again.");
        }

        Assert.Empty(game.Log);
    }

    [Fact]
    public void Cached_scenery_looks_the_same_as_uncached_scenery_while_the_camera_moves()
    {
        using var game = Open(out _, out var eye);
        foreach (var way in (Vector3[])[new(1f, 0f, 0f), new(0f, 1f, 0f), new(-1f, -1f, 0f), new(0f, 0f, 3f), new(0.4f, -0.7f, -9f)])
        {
            for (var frame = 0; frame < 40; frame++)
            {
                // The offsets add up: 40 steps of 0.13 move the camera 5.2 units per unit of
                // direction. Along z it goes from -20 to -4.4 and then back to -51.2.
                eye.Transform.Position += way * 0.13f;
                game.StepFrames(1);
                // Frames 0, 13, 26 and 39 are compared, four for each direction.
                if (frame % 13 != 0) continue;
                var now = KeptScenery.Compare();
                Assert.True(now.IsKept);
                now.ShouldBeAlike(Alike, "still-slid");
            }
        }

        // The cached image can't be used during a zoom. After the zoom, an equally sharp new image must be cached.
        eye.OrthographicSize = 4f;
        game.StepFrames(1);
        Assert.False(KeptScenery.Compare().IsKept);
        game.StepFrames(12);
        var after = KeptScenery.Compare();
        Assert.True(after.IsKept);
        after.ShouldBeAlike(Alike, "still-zoomed");
        Assert.Empty(game.Log);
    }

    /// <summary>
    /// Creates boxes in front of a wall. The one in the centre has a parent that can move, and a white one hops in front of the others.
    /// </summary>
    private static SteppedGame Open(out MeshRenderer box, out Camera eye)
    {
        var game = new SteppedGame(new SdlWindow("Still", new Vector2Int(330, 185)));
        (box, eye) = game.Build(static () =>
        {
            Stage.Box(new Vector3(0f, 0f, 6f), new Vector3(90f, 90f, 1f), new Color(0.5f, 0.6f, 0.4f)).NeverMoves = true;
            // Ten columns and eight rows: integer division gives the row, the remainder the
            // column. Box 37 is in column 7 and row 3, at x = 7 * 3.1 - 15 = 6.7 and y = 3 * 3.7 -
            // 13 = -1.9.
            for (var i = 0; i < 80; i++)
                Stage.Box(new Vector3(i % 10 * 3.1f - 15f, i / 10 * 3.7f - 13f, 2f + i % 3), new Vector3(1f + i % 4 * 0.4f, 1.4f, 1f),
                    new Color(0.2f + i % 5 * 0.15f, 0.5f, 0.9f - i % 7 * 0.1f)).NeverMoves = true;
            var middle = Stage.Box(Vector3.Zero, new Vector3(2.5f, 2.5f, 1f), Color.Red);
            // The box gets a texture of its own because one of the changes rewrites its pixels.
            middle.SharedMaterial!.MainTexture = new Texture2D(1, 1);
            ((Texture2D)middle.SharedMaterial.MainTexture).SetPixels([new Color32(255, 255, 255)]);
            middle.NeverMoves = true;
            // The change that moves the parent relies on this object; without it Parent would be
            // null.
            middle.Transform.SetParent(new SceneObject("Cart").Transform);
            // Not marked NeverMoves, so a live object has to be combined correctly with the cached
            // image behind it.
            Stage.Box(new Vector3(-3f, 0f, -1f), Vector3.One, Color.White).Object.Add<Hopper>();
            var camera = Stage.Camera(new Vector3(0f, 0f, -20f));
            camera.Object.Tag = "MainCamera";
            // Every layer except 5, so a box put on layer 5 disappears from view.
            camera.LayerMask = ~(1 << 5);
            camera.Object.Add<PostLayer>().AntiAliasing = AntiAliasing.Smaa;
            return (middle, camera);
        });
        KeptScenery.Begin();
        game.StepFrames(12);
        return game;
    }

    private sealed class Hopper : Component
    {
        /// <summary>
        /// The height swings between 0 and 3; the absolute value turns each downward half of the
        /// sine into another hop.
        /// </summary>
        protected internal override void OnFrame() => Transform.Position = new Vector3(-3f, MathF.Abs(MathF.Sin(Time.Now * 4f)) * 3f, -1f);
    }
}
