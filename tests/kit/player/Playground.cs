/*
 * Builds a complete test level in one constructor call: static scenery first, then the hero, then
 * the moving platform, the wind and three enemies, and finally the finishing and numbering calls,
 * which come after all objects exist. From then on, the two nested components act by themselves in
 * each physics step. The platform follows the clock, while each enemy reads the hero's current
 * position through PlayerManager.
 */
using System;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Content;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// A small level with everything that can affect the hero: ledges, corners, stairs, a moving platform, wind, enemies and usable objects.
/// </summary>
public sealed class Playground
{
    public Playground()
    {
        TimeManager.EnsureExistence();
        new SceneObject("Camera") { Tag = "MainCamera" }.Add<Camera>();
        var stage = new Scenery(Palette.Meadow);
        var card = stage.Palette.Ground;
        // South and Corner have their tops at height 0 and Terrace at 1. East of Corner, the gap
        // from z = 0 to z = 3 is bridged only by the steps, so their end points must match these
        // edges.
        stage.Floor("South", new Vector3(-6f, -1f, -6f), new Vector3(6f, 0f, 0f), card);
        stage.Floor("Corner", new Vector3(-6f, -1f, 0f), new Vector3(-3f, 0f, 4f), card);
        stage.Floor("Terrace", new Vector3(-3f, -1f, 3f), new Vector3(6f, 1f, 8f), card);
        stage.Steps("Steps", new Vector3(2f, 0f, 0f), new Vector3(2f, 1f, 3f), 1.6f, 5);
        foreach (var (x, z) in ((float, float)[])[(-2f, -2f), (0.4f, -2f), (3f, -4.4f), (4f, 5f)])
            stage.Lantern(new Vector3(x, z > 0f ? 1f : 0f, z));
        stage.Lever("Lever", new Vector3(-4.5f, 0f, 3.2f));
        stage.Crank("Crank", new Vector3(4.6f, 0f, -1.2f));

        Hero = Cast.Hero();
        Hero.Object.Transform.Position = new Vector3(0f, 0f, -4f);
        Disc();
        Wind();
        for (var i = 0; i < 3; i++) PracticeGround.Dummy.Stand(new Vector3(i * 2f - 2f, 0f, -5f)).Object.Add<Chaser>();
        stage.Finish();
        Numbering.Number();
    }

    public Figure Hero { get; }

    /// <summary>Adds a platform that moves back and forth and carries the hero.</summary>
    private static void Disc()
    {
        var disc = new SceneObject("Disc") { Layer = GameLayers.Surface, Transform = { Position = new Vector3(-4f, 0f, -4f) } };
        // The top lies at -0.03 + 0.05 = 0.02, just above the floor.
        var floor = disc.Add<BoxCollider>();
        (floor.Center, floor.Size) = (new Vector3(0f, -0.03f, 0f), new Vector3(1.6f, 0.1f, 1.6f));
        disc.Add<Shuttle>();
    }

    /// <summary>Adds wind that blows towards the ledge.</summary>
    private static void Wind()
    {
        var wind = new SceneObject("Wind") { Layer = GameLayers.PlayerCollidable, Transform = { Position = new Vector3(4.5f, 1f, -3f) } };
        var box = wind.Add<BoxCollider>();
        (box.IsTrigger, box.Size) = (true, new Vector3(2f, 2f, 3f));
        // The turn lays the box's 3 m side along x, so it covers x = 3 to 6 and ends at the
        // floor's edge.
        wind.Transform.Rotation = Quaternion.Euler(0f, 90f, 0f);
        var field = wind.Add<PushField>();
        (field.power, field.powerMultiplier, field.gravityMode) = (1f, 0.8f, PushZone.GravityMode.Push);
    }

    private sealed class Shuttle : Component
    {
        private readonly Vector3 reach = new(0.7f, 0f, 0.4f);

        /// <summary>
        /// Computed from the centre each time, so no error accumulates. The centre repeats the
        /// start position in Disc; change both together.
        /// </summary>
        protected internal override void OnPhysicsStep() => Transform.Position = new Vector3(-4f, 0f, -4f) + reach * MathF.Sin(Time.Now);
    }

    /// <summary>An enemy that approaches the hero, hurts him and then retreats for a while.</summary>
    private sealed class Chaser : Component
    {
        private float waits;

        protected internal override void OnPhysicsStep()
        {
            waits -= Time.Delta;
            var way = PlayerManager.Position - Transform.Position;
            way.y = 0f;
            // Height is ignored, so only the horizontal distance counts.
            if (way.Length < 0.8f && waits < 0f)
            {
                PlayerManager.Health?.Hit(1, DamageType.Physical);
                if (PlayerManager.CanBeKnockedBack && SharedRandom.Value < 0.3f)
                    PlayerManager.KnockBack?.Knockback(way.Normalized.xz() * 1.5f, 0.3f);
                waits = 1.5f;
            }

            // After a hit, 1.5 s at 0.8 m/s takes it about 1.2 m away.
            var next = Transform.Position + way.Normalized * ((waits > 0f ? -0.8f : 1.6f) * Time.Delta);
            // A step that would cross the navmesh's border is dropped entirely, so the enemy stops
            // at ledges instead of sliding along them.
            if (!Navigation.Trace(Transform.Position, next, out _)) Transform.Position = next;
        }
    }
}
