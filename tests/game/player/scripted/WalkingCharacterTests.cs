/*
 * Checks characters that are moved by their animation: walking along routes, reporting arrival,
 * joining a curved line and turning on the spot. Each test builds a small level, runs a few frames
 * before giving an order, and then steps the game until the result is due. Several tests repeat
 * the same walk at different frame rates, because a step per frame that is too long or too short
 * could miss a point or cause a jump.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class WalkingCharacterTests
{
    [Theory]
    [InlineData(12)]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Walking_character_reaches_every_point_of_its_route(int rate)
    {
        using var game = new SteppedGame();
        var walker = game.Build(static () => Stroller.Place(new Level(), Vector3.Zero));
        game.StepFrames(2);
        // The fixed seed gives the same angles and leg lengths at every frame rate; the start of
        // each route follows from where the walker stopped.
        var random = new Random(4);
        for (var way = 0; way < 40; way++)
        {
            // A random route with sharp corners, some of them close together.
            var route = new Vector3[5];
            for (var i = 0; i < route.Length; i++)
            {
                var angle = random.NextSingle() * MathF.Tau;
                // Each leg is 0.3 to 3.3 units long and starts at the previous point, the first
                // one at the walker.
                route[i] = (i == 0 ? walker.Position : route[i - 1]) +
                    new Vector3(MathF.Cos(angle), 0f, MathF.Sin(angle)) * (0.3f + 3f * random.NextSingle());
            }

            var hasArrived = false;
            walker.EnqueueTarget(route, () => hasArrived = true);
            // Five legs measure at most 16.5 units, which take 5.5 seconds at 3 units per second.
            // The limit of 14 seconds leaves time for turning and still ends the loop if the
            // character gets stuck.
            for (var frames = 14 * rate; frames > 0 && !hasArrived; frames--) game.StepFrames(1, 1.0 / rate);
            Assert.True(hasArrived, $"Way {way}: the character is at {walker.Position}, its target is {walker.Target}.");
            Assert.InRange(Vector3.Distance(walker.Position, route[^1]), 0f, 0.3f);
        }
    }

    [Fact]
    public void Arrival_of_a_character_is_reported_even_after_loading()
    {
        using var game = new SteppedGame();
        var (walker, route, bell) = game.Build(Room);
        game.StepFrames(3);
        route.Ping(null, new PingParameter(), 0f, 0);
        // After one second the walker has covered about 3 units, so the snapshot catches him
        // before the first point at z = 4.
        game.Step(1.0);
        var saved = Snapshot.Take();
        game.Step(4.0);
        Assert.Equal((1, false), (bell.Rings.Count, walker.HasTarget));

        (walker, _, bell) = game.Build(Room);
        game.StepFrames(3);
        saved.Load();
        // The new walker never got a ping, so his target must come from the snapshot.
        Assert.True(walker.HasTarget);
        game.Step(4.0);
        Assert.Equal((1, false), (bell.Rings.Count, walker.HasTarget));

        // Serves both the first build and the rebuild, so that the snapshot is loaded into a room
        // of the same make-up.
        static (NpcAnimationWalk, NpcRoutePingable, Bell) Room()
        {
            var level = new Level();
            Level.Hero(new Vector3(-9f, 0f, 0f));
            var walker = Stroller.Place(level, Vector3.Zero);
            var (route, bell) = (level.Place<NpcRoutePingable>("Route"), level.Place<Bell>());
            // Adds "2" at z = 7 before "1" at z = 4, so the order of the children differs from the
            // order of their names.
            foreach (var (name, z) in ((string, float)[])[("2", 7f), ("1", 4f)])
                new SceneObject(name) { Transform = { Position = new Vector3(0f, 0f, z) } }.Transform.SetParent(route.Transform);
            route.walker = walker;
            route.onPathReached.Add(bell);
            // The lamp receives activations, so the route counts as a sender that must be saved.
            route.onPathReached.Add(level.Place<Lamp>());
            return (walker, route, bell);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void Character_walks_to_the_start_of_a_curved_route_instead_of_teleporting(int rate)
    {
        using var game = new SteppedGame();
        var (walker, route) = game.Build(static () =>
        {
            var level = new Level();
            var route = level.Place<NpcBezierRoutePingable>();
            (route.npcWalk, route.rotationCatchUpSpeed, route.groundedMode) =
                (Stroller.Place(level, new Vector3(-1f, 0f, 0f)), 400f, NpcBezierRoutePingable.GroundedMode.Ungrounded);
            // The line starts one unit away from the walker at x = -1, and its middle point lies
            // off the straight way.
            route.bezierLine = Stroller.Line(Vector3.Zero, new Vector3(4f, 0f, 4f), new Vector3(8f, 0f, 0f));
            return (route.npcWalk, route);
        });
        game.StepFrames(2);
        route.StartForward();
        // Taken before the first step, so that the frame in which the character sets off is
        // checked as well.
        var last = walker.Position;
        while (route.State == NpcBezierRoutePingable.RouteState.MovingForward)
        {
            game.StepFrames(1, 1.0 / rate);
            // Distance times rate is the speed in units per second. The limit is 1.5 times the
            // walking speed of 3; a jump over the one unit to the line would count as 30 at 30
            // frames per second.
            Assert.InRange(Vector3.Distance(last, walker.Position) * rate, 0f, 4.5f);
            last = walker.Position;
        }

        Assert.InRange(Vector3.Distance(walker.Position, new Vector3(8f, 0f, 0f)), 0f, 0.01f);
    }

    [Theory]
    [InlineData(100f)]
    [InlineData(-170f)]
    public void Character_turns_on_the_spot_towards_its_target(float degrees)
    {
        using var game = new SteppedGame();
        var (turn, bell) = game.Build(() =>
        {
            var level = new Level();
            var turn = level.Place<NpcTurnPingable>("Turner");
            var controller = new AnimatorController("Turner").Float("TurnOnSpot");
            // The blend parameter steers the turn: -1 plays 90 degrees per second to one side, 1
            // the same to the other, and 0 stands still.
            controller.Layer("Body")
                .State("Standing", StateMotion.Blend("TurnOnSpot", (-1f, Turning(-90f)), (0f, Turning(0f)), (1f, Turning(90f))));
            turn.Object.Add<Animator>().Controller = controller;
            (turn.animator, turn.controlledTransform) = (level.AddTo<ControlledAnimator>(turn), level.AddTo<ControlledTransform>(turn));
            turn.animator.animator = turn.Object.Get<Animator>();
            // Rotating the forward vector puts the target 5 units from the origin, in the
            // direction to which the character has to turn.
            turn.faceTarget = new SceneObject("Bell tower") { Transform =
                { Position = Quaternion.Euler(0f, degrees, 0f) * Vector3.Forward * 5f } }.Transform;
            var bell = level.Place<Bell>();
            turn.onReached.Add(bell);
            return (turn, bell);
        });
        game.StepFrames(3);
        turn.Ping(null, new PingParameter(true), 0f, 0);
        // At 90 degrees per second, even 170 degrees take about two seconds, so five leave room
        // for slowing down.
        game.Step(5.0);
        Assert.Equal((1, false), (bell.Rings.Count, turn.Active));
        Assert.InRange(turn.TargetAngleDistance, 0f, 12f);
        // Once the target is reached, the rotation must stay exactly the same, without drifting or
        // correcting itself.
        var rest = turn.Transform.Rotation;
        game.Step(1.0);
        Assert.Equal(rest, turn.Transform.Rotation);

        static AnimationClip Turning(float degrees)
        {
            var clip = new AnimationClip($"Turn {degrees}", 1f, loops: true).Travel(Vector3.Zero);
            // The heading rises evenly from 0 to the given angle during the one-second loop, so
            // the angle is also the speed in degrees per second.
            clip.root.heading = Curve.Linear(0f, 0f, 1f, degrees);
            return clip;
        }
    }

    [Fact]
    public void Ten_walking_characters_allocate_no_memory()
    {
        using var game = new SteppedGame();
        var walkers = game.Build(static () =>
        {
            var level = new Level();
            return Enumerable.Range(0, 10).Select(i => Stroller.Place(level, new Vector3(i, 0f, 0f))).ToArray();
        });
        game.StepFrames(2);
        // At 3 units per second, 100 units take over half a minute, so all ten are still walking
        // while memory is measured.
        foreach (var walker in walkers) walker.EnqueueTarget([new Vector3(0f, 0f, 100f)], null);
        // The first second takes up one-time allocations, such as those of the first steps, before
        // the count begins.
        game.Step(1.0);
        // The counter covers this thread only, so the test sees what the game allocates while
        // stepping here.
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(1.0);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
