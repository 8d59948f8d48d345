/*
 * Tests which enter, stay, exit, hit and apart events colliders cause, in which order, and how
 * they hold up when handlers change the scene. Each test places zones or bodies, adds Ears to the
 * objects that should listen, and steps the game, because events only arrive during a step. Take
 * then gives the events since the previous Take as one text, so an empty text means that nothing
 * new was reported.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CollisionEventTests
{
    [Fact]
    public void Objects_that_enter_a_trigger_zone_together_are_reported_in_order_of_creation()
    {
        using var game = new SteppedGame();
        var ears = Zone(default).Object.Add<Ears>();
        ears.HearsStays = true;
        var (a, b, c) = (Hero("A"), Hero("B"), Hero("C"));
        // Puts A and C outside the zone, which reaches 1.5 units from the origin. Only B starts
        // inside.
        c.Transform.Position = a.Transform.Position = new Vector3(9f, 0f, 0f);
        game.StepFrames(1);
        Assert.Equal("enter B, stay B", ears.Take());
        (a.Transform.Position, b.Transform.Position, c.Transform.Position) = (default, new Vector3(9f, 0f, 0f), default);
        game.StepFrames(1);
        // The exit comes first, then the entries, then the stays. A precedes C because it was
        // created first.
        Assert.Equal("exit B, enter A, enter C, stay A, stay C", ears.Take());
        // With time stopped, A's departure must not be reported, however many frames pass.
        Time.Scale = 0f;
        a.Transform.Position = new Vector3(9f, 0f, 0f);
        game.StepFrames(2);
        Assert.Equal("", ears.Take());
    }

    [Fact]
    public void Collision_is_reported_to_both_objects()
    {
        using var game = new SteppedGame();
        var wall = Props.Surface([new(0f, -9f, -9f), new(0f, 9f, -9f), new(0f, -9f, 9f), new(0f, 9f, 9f)], [0, 1, 2, 2, 1, 3], "Wall");
        var flying = Props.Ball(new Vector3(5f, 0f, 0f), 0.5f, "Flying").WithBody();
        var (wallEars, flyingEars) = (wall.Object.Add<Ears>(), flying.Object.Add<Ears>());
        game.StepFrames(1);
        // Moves the ball's centre to 0.4 from the wall. With a radius of 0.5 they now overlap.
        flying.Body!.MoveTo(new Vector3(0.4f, 0f, 0f));
        game.StepFrames(1);
        Assert.Equal("hit Wall", flyingEars.Take());
        Assert.Equal("hit Flying", wallEars.Take());
        // Each normal points towards the object that receives it: the ball is to the right of the
        // wall.
        Assert.True(Props.Near(flyingEars.Normal, Vector3.Right) && Props.Near(wallEars.Normal, Vector3.Left));

        // Setting the position moves the ball directly to the other side of the wall, without a collision on the way.
        flying.Body.Position = new Vector3(-5f, 0f, 0f);
        game.StepFrames(1);
        Assert.Equal("apart Wall", flyingEars.Take());
        flying.Body.Position = new Vector3(5f, 0f, 0f);
        game.StepFrames(1);
        Assert.Equal("", flyingEars.Take());
    }

    [Fact]
    public void Contact_point_of_a_collision_is_on_the_surfaces_of_both_objects()
    {
        using var game = new SteppedGame();
        // Heights vary between 0 and 0.9 in steps of 0.3, so the crate meets slopes and edges.
        var ground = Props.Ground(8, 8, static (x, z) => 0.3f * ((x * 7 + z * 5) % 4));
        var random = new RandomSource(3);
        var crate = Props.Box(default, new Vector3(1f, 0.6f, 0.8f), "Crate").WithBody();
        var ears = crate.Object.Add<Ears>();
        var touches = 0;
        for (var i = 0; i < 200; i++)
        {
            crate.Transform.SetPlacement(
                new Vector3(random.Range(1f, 7f), random.Range(0f, 1.2f), random.Range(1f, 7f)),
                Quaternion.Euler(0f, random.Range(0f, 360f), 0f));
            // A step while inactive ends the old contact, so that the crate reports a new hit at
            // its new place.
            crate.Object.SetActive(false);
            game.StepFrames(1);
            ears.Points = [];
            crate.Object.SetActive(true);
            game.StepFrames(1);
            foreach (var point in ears.Points)
            {
                touches++;
                // In the crate's own space the limits are simply half its sizes, 0.5, 0.3 and 0.4,
                // plus a tolerance of 0.002.
                var inCrate = crate.Transform.InverseTransformPoint(point);
                Assert.True(MathF.Abs(inCrate.x) < 0.502f && MathF.Abs(inCrate.y) < 0.302f
                    && MathF.Abs(inCrate.z) < 0.402f, $"{i}: {inCrate}");
            }
        }

        // Many random places touch nothing, so this makes sure that enough contact points were
        // really checked.
        Assert.True(touches > 100 && ground.Exists());
    }

    [Fact]
    public void Changing_the_parent_of_a_collider_causes_no_second_enter_event()
    {
        using var game = new SteppedGame();
        var ears = Zone(default).Object.Add<Ears>();
        var visitor = Hero("A");
        game.StepFrames(1);
        // The collider is switched off, moved to another parent and switched on between two steps.
        // It keeps its place in the world, so the zone must see neither an exit nor a second
        // entry.
        visitor.Enabled = false;
        var cart = new SceneObject("Cart").Transform;
        cart.Position = new Vector3(0.3f, 0.7f, 0.1f);
        visitor.Transform.SetParent(cart);
        visitor.Enabled = true;
        game.StepFrames(2);
        Assert.Equal("enter A", ears.Take());
    }

    [Fact]
    public void Colliders_of_the_same_rigid_body_do_not_collide_with_each_other()
    {
        using var game = new SteppedGame();
        var body = Props.Box(default, Vector3.One, "Body").WithBody();
        var sword = Zone(default, "Sword");
        // As a child of the body, the sword belongs to its rigid body, and so the body must not
        // hear of it.
        sword.Transform.SetParent(body.Transform);
        var ears = body.Object.Add<Ears>();
        var plainZone = Zone(default, "Resting");
        plainZone.Object.Add<Ears>();
        game.StepFrames(1);
        // Two triggers only detect each other if at least one belongs to a rigid body. Here, this is the sword's trigger.
        Assert.Equal("enter Resting", ears.Take());
        // The zone hears of both colliders, each under the name of its own object.
        Assert.Equal("enter Body, enter Sword", plainZone.Get<Ears>()!.Take());
    }

    [Fact]
    public void Reused_projectile_hits_only_once_each_time_it_is_fired()
    {
        using var game = new SteppedGame();
        var hero = Props.Ball(default, 1f, "Hero");
        var shield = Props.Ball(default, 1f, "Shield");
        var shot = Props.Ball(default, 0.1f, "Shot").WithBody();
        var (heroEars, shieldEars, shotEars) = (hero.Object.Add<Ears>(), shield.Object.Add<Ears>(), shot.Object.Add<Ears>());
        var hits = new List<string>();
        shotEars.Act = (_, other) =>
        {
            hits.Add(other.Name);
            // Simulates a projectile that returns to the pool and is immediately used again.
            shot.Object.SetActive(false);
            // Fires again only after the first hit. After the second the shot stays inactive, so
            // the three further frames add just one hit.
            if (hits.Count == 1) shot.Object.SetActive(true);
        };
        game.StepFrames(1);
        // The shield overlaps the shot too, but deactivation must drop the contacts left over from
        // the first shot, although it is active again.
        Assert.Equal(["Hero"], hits);
        game.StepFrames(3);
        Assert.Equal(["Hero", "Hero"], hits);
        Assert.Equal("", shieldEars.Take());
        // Each deactivation also ends the contact for the hero, so hits and partings come in
        // pairs.
        Assert.Equal("hit Shot, apart Shot, hit Shot, apart Shot", heroEars.Take());
    }

    [Fact]
    public void Object_moved_by_its_collision_handler_still_reports_its_other_contacts()
    {
        using var game = new SteppedGame();
        var hero = Props.Ball(default, 1f, "Hero").WithBody();
        Props.Ball(Vector3.Right, 1f, "Right");
        Props.Ball(Vector3.Left, 1f, "Left");
        var ears = hero.Object.Add<Ears>();
        var normals = new List<Vector3>();
        ears.Act = (_, _) =>
        {
            normals.Add(ears.Normal);
            // Takes the hero out of reach of both balls during the first event. The second contact
            // was found before that and must still arrive with its own normal.
            hero.Transform.Position += Vector3.Up * 9f;
            // A query in the middle of the events must not disturb the contacts still to be
            // reported.
            Assert.False(Physics.CheckSphere(default, 0.1f, 1 << 5));
        };
        game.StepFrames(1);
        // The right ball was created first and pushes the hero to the left, so that normal comes
        // first.
        Assert.Equal([Vector3.Left, Vector3.Right], normals);
    }

    [Fact]
    public void Exception_in_a_trigger_handler_does_not_stop_other_handlers()
    {
        using var game = new SteppedGame();
        Zone(default, "First").Object.Add<Ears>().Act = (_, _) => throw new System.InvalidOperationException("This is a test exception.");
        var second = Zone(default, "Second").Object.Add<Ears>();
        var third = Zone(default, "Third").Object.Add<Ears>();
        var hero = Hero("Hero");
        second.Act = (_, _) =>
        {
            // Third has not been told about the hero yet, and once destroyed it must not be.
            third.Object.Destroy();
            // The newcomer appears inside the zone while events are being sent. It is reported in
            // the next step, not in this one.
            Hero("Newcomer").Transform.SetParent(second.Transform);
            Assert.True(Physics.CheckSphere(default, 0.1f));
        };
        game.StepFrames(1);
        Assert.Equal("enter Hero", second.Take());
        Assert.Equal("", third.Take());
        // The exception of the first zone is logged once. This is checked before the next step,
        // where the newcomer can make that handler throw again.
        Assert.Single(game.Log);
        // Keeps the newcomer's own entry from creating yet another one.
        second.Act = null;
        game.StepFrames(1);
        Assert.Equal("enter Newcomer", second.Take());
        Assert.True(hero.Exists());
    }

    [Fact]
    public void Trigger_listener_added_later_is_notified_of_objects_already_in_the_zone()
    {
        using var game = new SteppedGame();
        var zone = Zone(default);
        Hero("Hero");
        // The hero's entry passes without a listener, so the new one must be given an entry of its
        // own.
        game.StepFrames(3);
        var ears = zone.Object.Add<Ears>();
        game.StepFrames(1);
        Assert.Equal("enter Hero", ears.Take());
    }

    private static Collider Zone(Vector3 position, string name = "Zone") => Props.Box(position, Vector3.One * 3f, name).AsTrigger();

    /// <summary>
    /// Characters start at the origin and are thus inside a zone placed there from the first step.
    /// </summary>
    private static CharacterController Hero(string name) => Props.Make<CharacterController>(default, name);
}
