/*
 * Checks the shared-buffer physics casts and the debug teleport against real colliders. The first
 * test lines up walls and compares hit count and buffer size over four kinds of cast. The second
 * aims a camera straight down at a tilted slab and checks where the object lands and how it is
 * turned.
 */
using System;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class PhysicsHelperTests
{
    [Theory]
    [InlineData(0, 4)]
    [InlineData(3, 4)]
    [InlineData(4, 8)]
    [InlineData(9, 16)]
    public void Raycast_buffer_grows_until_all_hits_fit(int walls, int buffer)
    {
        using var game = new SteppedGame();
        for (var i = 0; i < walls; i++)
            new SceneObject("Wall") { Transform = { Position = new Vector3(0f, 0f, 2f + 2f * i) } }.Add<BoxCollider>();
        var hits = PhysicsUtility.RaycastVolatile(Vector3.Zero, Vector3.Forward, 100f, -1);
        // Length counts the hits and Array.Length is the buffer's capacity. Four walls already
        // need 8 slots, because a completely full buffer cannot be told from one that cut hits
        // off; nine walls go from 4 to 8 to 16.
        Assert.Equal((walls, buffer), (hits.Length, hits.Array.Length));
        Assert.Equal(walls, PhysicsUtility.SpherecastVolatile(Vector3.Zero, 0.2f, Vector3.Forward, 100f, -1, bufferId: 1).Length);
        Assert.Equal(walls, PhysicsUtility.BoxCastVolatile(Vector3.Zero, Vector3.One * 0.2f, Vector3.Forward, 100f, -1,
            bufferId: 1).Length);
        Assert.Equal(walls, PhysicsUtility.CapsuleCastVolatile(Vector3.Zero, Vector3.Up * 0.2f, 0.1f, Vector3.Forward, 100f, -1,
            bufferId: 1).Length);
        // Casts into other buffers must not change the first result.
        if (walls > 0) Assert.Equal("Wall", hits[walls - 1].Transform.Name);
    }

    [Fact]
    public void Debug_teleport_places_an_object_on_the_surface_under_the_mouse_cursor()
    {
        using var game = new SteppedGame();
        var slope = new SceneObject("Slope");
        slope.Add<BoxCollider>();
        slope.Transform.LocalScale = new Vector3(20f, 1f, 20f);
        slope.Transform.Rotation = Quaternion.Euler(0f, 0f, 30f);
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.Transform.SetPlacement(new Vector3(0f, 20f, 0f), Quaternion.Euler(90f, 0f, 0f));
        var thing = new SceneObject("Thing").Add<DebugTeleportable>();
        thing.Offset = Vector3.Up;
        game.StepFrames(1);

        var middle = new Vector2(camera.PixelWidth / 2f, camera.PixelHeight / 2f);
        // The null entry has to be skipped without making the call fail.
        Assert.True(Teleporter.Teleport(useNormals: true, camera, middle, [null, thing]));
        // The slab's top is 0.5 from its centre, measured along its normal. At a tilt of 30° the
        // vertical distance is 0.5 / cos 30° ≈ 0.577, and the offset adds 1 straight up, giving y
        // ≈ 1.577.
        Assert.True((thing.Transform.Position - new Vector3(0f, 0.5f / MathF.Cos(MathF.PI / 6f) + 1f, 0f)).Length < 0.02f,
            $"{thing.Transform.Position}");
        Assert.True(Vector3.Angle(thing.Transform.Up, slope.Transform.Up) < 0.1f);
        Assert.False(Teleporter.Teleport(false, camera, new Vector2(-1f, 5f), [thing]));
        Assert.False(Teleporter.Teleport(false, camera, middle, []));
    }
}
