/*
 * Compares the physics world with a plain loop over all colliders, which is slow but simple enough
 * to serve as the reference. Crowd builds the mix of shapes and Somewhere supplies positions,
 * sizes and directions. All chance comes from one seeded generator, so a failure repeats exactly,
 * but adding or reordering a draw changes everything after it.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>
/// Moves and changes many colliders of all kinds at random. Queries and events must give the same results as checking each collider
/// individually.
/// </summary>
public sealed class RandomColliderTests
{
    /// <summary>
    /// xUnit creates a new instance for each test, so every test starts from the same seed
    /// regardless of the order in which they run.
    /// </summary>
    private readonly Random random = new(11);

    [Fact]
    public void Physics_queries_find_every_collider_after_random_changes()
    {
        using var game = new SteppedGame();
        var crowd = Crowd(100);
        // The buffer is as large as the crowd, so the count can't be cut short.
        var found = new Collider[100];
        for (var i = 0; i < 1500; i++)
        {
            var changed = crowd[random.Next(crowd.Count)];
            changed.Transform.Position = Somewhere();
            if (i % 7 == 0) changed.Enabled = !changed.Enabled;

            var (from, way) = (Somewhere(), (Somewhere() - Somewhere()).Normalized);
            var ball = Solid.Sphere(0.4f);
            var count = Physics.OverlapSphere(from, 0.4f, found);
            Assert.Equal(crowd.Count(one => one.CanBeFound && one.Overlaps(ball, from)), count);
            // 99 stands for a miss. It lies beyond the limit of 20, so a miss on one side never
            // equals a hit on the other.
            var nearest = crowd.Min(one => one.RayCast(new Ray(from, way), out var hit, 20f) ? hit.Distance : 99f);
            Assert.Equal(nearest, Physics.RayCast(from, way, out var ray, 20f) ? ray.Distance : 99f, 0.001f);
            // Only colliders ahead count. One that the sphere already overlaps at its start is
            // left out, just as SphereCast leaves it out.
            nearest = crowd.Min(one => one.CanBeFound && one.MeetShape(ball, from, way, 20f, false, out var hit) == Meeting.Ahead
                ? hit.Distance : 99f);
            Assert.Equal(nearest, Physics.SphereCast(from, 0.4f, way, out var sweep, 20f) ? sweep.Distance : 99f, 0.001f);
        }
    }

    [Fact]
    public void Collision_events_are_raised_for_exactly_the_colliders_that_touch()
    {
        using var game = new SteppedGame();
        var crowd = Crowd(60);
        // Holds the pairs now in contact, as (receiver, other). Add and Remove return false for a
        // second start or for an end without a start, so the assertion below also catches repeated
        // and unmatched events.
        var told = new HashSet<(Collider, Collider)>();
        foreach (var one in crowd)
        {
            one.IsTrigger = random.Next(2) == 0;
            if (random.Next(2) == 0) one.Object.Add<RigidBody>();
            one.Object.Add<Ears>().Act = (what, other) =>
                Assert.True(what is "enter" or "hit" ? told.Add((one, other)) : told.Remove((one, other)));
        }

        for (var step = 0; step < 200; step++)
        {
            for (var i = 0; i < 8; i++)
            {
                var changed = crowd[random.Next(crowd.Count)];
                changed.Transform.Position = Somewhere();
                if (i == 0) changed.Object.Layer = random.Next(16);
                if (i == 1) changed.IsTrigger = !changed.IsTrigger;
            }

            game.StepFrames(1);
            Assert.Empty(game.Log);
            // Goes through all ordered pairs, because each side receives its own events. The query
            // runs only inside SetEquals, after the step has moved everything.
            var touching = from one in crowd from other in crowd where IsToldOf(one, other) select (one, other);
            Assert.True(told.SetEquals(touching), $"step {step}");
        }
    }

    [Fact]
    public void Character_moving_among_many_obstacles_never_gets_inside_one()
    {
        using var game = new SteppedGame();
        Crowd(40, withGround: false);
        Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(40f, 1f, 40f));
        // The hero starts at y = 9, above all obstacles, whose centres lie below 3.
        var hero = Props.Make<CharacterController>(new Vector3(0f, 9f, 0f), "Hero", GameLayers.Player);
        var way = default(Vector3);
        for (var i = 0; i < 5000; i++)
        {
            if (i % 50 == 0) way = Somewhere() * 0.02f;
            // A lift of 0.3 in every fourth round against 0.15 down in each round lets the hero
            // climb onto obstacles and still sink by 0.3 over four rounds.
            hero.Move(new Vector3(way.x, i % 4 == 0 ? 0.3f : 0f, way.z));
            hero.Move(new Vector3(0f, -0.15f, 0f));
            var middle = hero.Transform.Position;
            // The cast serves as an overlap test. One slot is enough since any hit is a failure,
            // and the mask keeps the hero from finding itself.
            Assert.Equal(0, Physics.CapsuleCastAll(middle + Vector3.Up * 0.5f, middle - Vector3.Up * 0.5f, 0.499f, default, new RayHit[1],
                layers: ~(1 << GameLayers.Player)));
        }
    }

    /// <summary>
    /// Tells whether the first collider should have an open contact with the second. The rule is
    /// one-sided: a trigger is told of solids and triggers, but a solid is told only of solids. At
    /// least one of the two must have an owner.
    /// </summary>
    private static bool IsToldOf(Collider one, Collider other) =>
        !ReferenceEquals(one, other)
        && (one.IsTrigger || !other.IsTrigger)
        && (one.Owner is not null || other.Owner is not null)
        && Pairs.CanMeet(one, other) && one.Touches(other);

    /// <summary>
    /// Gives x and z from -8 to 8 and y from 0 to 3, a space small enough for colliders to overlap
    /// often.
    /// </summary>
    private Vector3 Somewhere() => new(random.NextSingle() * 16f - 8f, random.NextSingle() * 3f, random.NextSingle() * 16f - 8f);

    private List<Collider> Crowd(int count, bool withGround = true)
    {
        var crowd = new List<Collider>();
        for (var i = 0; i < count; i++)
        {
            Collider one;
            switch (i % (withGround ? 4 : 3))
            {
                case 0:
                    // The size stays positive: x and z range from 1.5 - 1.2 = 0.3 to 2.7, and y
                    // from 1.5 to 1.95.
                    one = Props.Box(Somewhere(), Somewhere() * 0.15f + Vector3.One * 1.5f);
                    break;
                case 1:
                    one = Props.Ball(Somewhere(), 0.2f + random.NextSingle());
                    break;
                case 2:
                    // The height can be less than twice the radius, so capsules that are shorter
                    // than they are wide occur too.
                    var capsule = Props.Make<CapsuleCollider>(Somewhere(), "Capsule");
                    (capsule.Radius, capsule.Height, capsule.Direction) =
                        (0.2f + random.NextSingle() * 0.5f, random.NextSingle() * 3f, i % 3);
                    one = capsule;
                    break;
                default:
                    one = Props.Ground(3, 3, (_, _) => random.NextSingle() * 0.7f);
                    // Props.Ground takes no position, so the mesh is moved after it is built.
                    one.Transform.Position = Somewhere();
                    break;
            }

            one.Transform.Rotation = Quaternion.Euler(Somewhere() * 40f);
            crowd.Add(one);
        }

        return crowd;
    }
}
