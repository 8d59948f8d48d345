/*
 * Checks helpers that the rest of the game builds on: smoothing, plane geometry, object paths,
 * searches, sorting, byte conversion and a ribbon mesh. The tests are independent of each other
 * and mostly compare a direct call with a value worked out by hand. A SteppedGame is opened only
 * where scene objects or the log are involved. Many inputs are limits such as empty text, NaN, a
 * step of zero or too few bytes, where the result is a convention that callers may rely on.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class UtilityTests
{
    [Theory]
    [InlineData(1.0 / 60.0, 1f / 120f)]
    [InlineData(1.0 / 50.0, 1f / 120f)]
    [InlineData(2.0, 1f / 120f)]
    [InlineData(1.0 / 60.0, 0f)]
    public void Smoothed_movement_has_the_same_speed_at_every_frame_rate(double frame, float step)
    {
        var smoothing = new Vector3SmoothDamp(step);
        var place = Vector3.Zero;
        // Adding 1/60 repeatedly may end just below 2.0, and the margin of 1e-6 then prevents an
        // extra frame. The loop runs 120, 100 or 1 times for the three frame lengths.
        for (var passed = 0.0; passed < 2.0 - 1e-6; passed += frame)
            place = smoothing.SmoothDamp(place, Vector3.One, 1f, 100f, (float)frame);
        // A critically damped approach with a smoothing time of 1 s has covered 1 - (1 + 4)e^-4 =
        // 0.908 of the way after 2 s. With a step of 0 the value does not move at all.
        Assert.Equal(step == 0f ? 0f : 0.908f, place.x, 0.005f);
        // Dividing the time by a step of 0 would leave infinity or NaN behind.
        Assert.True(float.IsFinite(smoothing.UnresolvedTime));
    }

    [Fact]
    public void Smoothed_movement_continues_after_loading()
    {
        var smoothing = new FloatSmoothDamp(1f / 120f);
        // A damper at rest must take fewer bytes than one with a velocity.
        Assert.True(Save(smoothing).Length < Save(new FloatSmoothDamp(1f) { Velocity = 1f }).Length);
        // 0.001 s is less than one step of about 0.0083 s, so the time is only collected and no
        // movement is calculated yet.
        smoothing.SmoothDamp(0f, 1f, 0.3f, 10f, 0.001f);
        Assert.Equal(0b10, new MemoryStreamStateReader(Save(smoothing)).ReadByte());
        // Together with the earlier 0.001 s this makes three whole steps and a remainder, so both
        // velocity and unresolved time have something to restore.
        smoothing.SmoothDamp(0f, 1f, 0.3f, 10f, 0.03f);
        var loaded = new FloatSmoothDamp(1f / 120f);
        loaded.SetState(new MemoryStreamStateReader(Save(smoothing)));
        Assert.Equal((smoothing.Velocity, smoothing.UnresolvedTime), (loaded.Velocity, loaded.UnresolvedTime));

        static byte[] Save(FloatSmoothDamp state)
        {
            var writer = new MemoryStreamStateWriter();
            state.GetState(writer);
            return writer.ToArray();
        }
    }

    [Fact]
    public void Points_inside_a_triangle_are_recognised()
    {
        Vector2 a = new(0f, 0f), b = new(4f, 0f), c = new(0f, 4f);
        // Both corner orders are tried, since a test based on signed areas could depend on the
        // winding. A point on an edge, such as (2, 0), and a corner itself count as outside.
        Assert.All(new[] { (a, b, c), (a, c, b) }, corners => Assert.Equal(
            (true, false, false),
            (VectorUtility.PointInTriangle(new(1f, 1f), corners.Item1, corners.Item2, corners.Item3),
                VectorUtility.PointInTriangle(new(2f, 0f), corners.Item1, corners.Item2, corners.Item3),
                VectorUtility.PointInTriangle(a, corners.Item1, corners.Item2, corners.Item3))));
        // The segment runs from x = 0 to 4. A point beyond an end is limited to 1 or 0, and x = 2
        // gives 2 / 4 = 0.5.
        Assert.Equal((1f, 0f, 0.5f),
            (VectorUtility.GetClosestTOnLineSegment(new(9f, 1f), a, b), VectorUtility.GetClosestTOnLineSegment(new(-9f, 1f), a, b),
                VectorUtility.GetClosestTOnLineSegment(new(2f, 1f), a, b)));
        // The diagonal is equally near to right and up, and the tie goes to up.
        Assert.Equal(Vector2.Up, VectorUtility.GetNearestDirection(new Vector2(0.7f, 0.7f)));
        Assert.Equal(MathF.PI / 2f, VectorUtility.SignedAngle(Vector2.Right, Vector2.Up), 0.0001f);
        // Rotate takes degrees while SignedAngle above returns radians. Both count anticlockwise
        // as positive.
        Assert.Equal(1f, Vector2.Right.Rotate(90f).y, 0.0001f);
        for (var i = 0; i < 100; i++)
        {
            Assert.InRange(RandomUtility.InsideRing(1f, 2f).Length, 0.9999f, 2.0001f);
            var inside = RandomUtility.InsideTriangle(a, b, c);
            Assert.True(inside.x >= 0f && inside.y >= 0f && inside.x + inside.y <= 4.0001f);
        }
    }

    [Fact]
    public void Object_paths_are_normalised()
    {
        // Empty parts vanish, spaces around a part are trimmed, a backslash separates like a
        // slash, and each part starts with a capital.
        Assert.Equal("A b/C/D", SceneObjectPath.Normalize(@"  //a b / C\d  /"));
        Assert.Equal(("Zed", "X/Y", "", "Ab"),
            (SceneObjectPath.GetName("x/y/zED//"), SceneObjectPath.GetParent("x/y/z"), SceneObjectPath.GetParent("/z"),
                SceneObjectPath.GetRoot(@"\ab/cd")));
        // A root has exactly one part after normalising, so both a longer path and an empty one
        // are refused.
        Assert.Equal([true, true, false, false, false], new[] { "/a/", "a b", "a/b", "", "/" }.Select(SceneObjectPath.IsRoot));
        Assert.Null(SceneObjectPath.Normalize(null));
    }

    [Fact]
    public void Search_for_children_by_name_finds_the_nearest_first()
    {
        using var game = new SteppedGame();
        Transform root = new SceneObject("Root").Transform, first = new SceneObject("First").Transform,
            deep = new SceneObject("door").Transform, near = new SceneObject("Door").Transform;
        first.SetParent(root);
        deep.SetParent(first);
        // The nearer door is attached last. A search that finished the first branch before looking
        // at the next child would return the deeper one.
        near.SetParent(root);
        Assert.Same(near, root.FindChildWithName("DOOR"));
        Assert.Same(deep, root.FindChildWithName("door", StringComparison.Ordinal));
        Assert.Null(root.FindChildWithName("Root"));
        near.Object.Tag = nameof(Tag.JumpTarget);
        Assert.Equal([near.Object], TagUtility.FindSceneObjectsWithTag(Tag.JumpTarget));
        // Shifting an int uses only the lowest five bits of the count, so layer 33 acts as layer 1
        // and the mask is 1 + 2 = 3.
        Assert.Equal((3, false),
            (LayerUtility.CreateMask(0, 33), LayerUtility.Test(Layers.NonCollideable, LayerUtility.LayerToMask(Layers.Default))));
    }

    [Fact]
    public void Heap_returns_the_smallest_item_first()
    {
        // NaN is neither smaller nor larger under the comparison operators. The expected order
        // follows CompareTo, which puts it first.
        List<float> values = [3f, float.NaN, 2f, 1f, 2f];
        values.SelectionSort();
        Assert.Equal([float.NaN, 1f, 2f, 2f, 3f], values);
        // NaN == NaN is false, so the search has to compare with Equals to find it.
        Assert.True(values.AOTContains(float.NaN));
        var heap = new CompareHeap<string>((a, b) => a.Length.CompareTo(b.Length)) { "three", "on", "up" };
        // The fourth Pop meets an empty heap and returns null, which prints as nothing and leaves
        // the space at the end.
        Assert.Equal("on up three ", $"{heap.Pop()} {heap.Pop()} {heap.Pop()} {heap.Pop()}");
        Assert.Equal((50, 3, 0),
            (Levenshtein.Distance("flaw", "lawn"), Levenshtein.Distance("", "abc"), Levenshtein.Distance("same", "same")));
    }

    [Fact]
    public void Reading_a_value_from_too_few_bytes_is_reported()
    {
        using var game = new SteppedGame();
        Assert.Equal([1, 0, 0, 0], ByteHelper.GetBytes(1));
        // The offset of 1 skips the byte of the bool, and 12 bytes are three floats.
        Assert.Equal(new Vector3(1f, 2f, 3f),
            ByteHelper.ToVector3(ByteHelper.Join(ByteHelper.GetBytes(true), ByteHelper.GetBytes(new Vector3(1f, 2f, 3f))), 1, 12));
        Assert.Empty(game.Log);
        Assert.Equal(-1, ByteHelper.ToInt([1, 2, 3], 0, 3));
        // Six bytes do not divide into floats of four, so the result is null and not a shortened
        // array.
        Assert.Null(ByteHelper.ToFloatArray(new byte[6], 0, 6));
        Assert.Equal("[ByteHelper] Incorrect count (3) given for System.Int32", game.Log[0].Message);
    }

    [Fact]
    public void Ribbon_mesh_never_contains_invalid_vertices()
    {
        using var game = new SteppedGame();
        var ribbon = new SceneObject("Ribbon").Add<ExtendedLineRenderer>();
        var filter = ribbon.Object.Add<MeshFilter>();
        ribbon.CreateLine([Vector3.Zero], [0f]);
        Assert.Null(filter.SharedMesh);
        ribbon.useExtraRotation = true;
        // The line doubles back on itself, so the two directions at the middle point cancel out.
        // Normalising their sum would divide by zero.
        ribbon.CreateLine([Vector3.Zero, Vector3.Right, Vector3.Zero], [0f, 1f, 2f]);
        // Each of the three points has two vertices, and each of the two sections has two
        // triangles of three indices.
        Assert.Equal((6, 12), (filter.SharedMesh!.VertexCount, filter.SharedMesh.Triangles.Length));
        Assert.All(filter.SharedMesh.Vertices, vertex => Assert.True(vertex.IsFinite));
    }
}
