/*
 * Checks machines and moving objects of a level: a windmill, a shaken object, knockback, planetary
 * gears and a handle that can be repaired, as well as the curve class WrappedCurve. Apart from the
 * curve test, each test builds its objects in a SteppedGame, runs at least one frame and then
 * triggers them by levers, pings or changed transforms. Local functions repeat the checks or
 * signals that a test needs several times.
 */
using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Reflection;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class LevelMachineTests
{
    [Fact]
    public void Windmill_creates_wind_when_its_wings_turn_fast_enough()
    {
        using var game = new SteppedGame();
        var (wind, turn, mill, fields) = game.Build(static () =>
        {
            var level = new Level();
            var yard = new SceneObject("Yard").Transform;
            var mill = level.Place<Windmill>();
            var head = level.Place<WindmillRotation>();
            foreach (var part in (Component[])[mill, head]) part.Transform.SetParent(yard);
            var parent = mill.Transform;
            foreach (var name in (string[])["Model", "Windmill", "Wings"])
            {
                var part = new SceneObject(name).Transform;
                part.SetParent(parent);
                parent = part;
            }

            (mill.wingSpeed, mill.wingAccelerationTime, mill.snapFactor, mill.rotationSpeed) = (300f, 2f, 0.3f, 90f);
            // Four lamps show which side the wind blows on. Each is wrapped in a collection of its
            // own, so the windmill can switch the sides separately, and an enabled lamp means wind
            // on the side with its index.
            var fields = Array.ConvertAll(new int[4], _ => level.Place<Lamp>());
            mill.affectedObjects = Array.ConvertAll(fields, static field =>
            {
                var side = new BehaviourTriggerCollection();
                side.Add(field);
                return side;
            });
            var levers = (level.Place<Lever>(), level.Place<Lever>());
            levers.Item1.targets.Add(mill);
            levers.Item2.targets.Add(head);
            return (levers.Item1, levers.Item2, mill, fields);
        });
        game.StepFrames(3);
        wind.Pull();
        // The wings need 2 s to reach their speed. After 1.8 s there is no wind yet, after 2.1 s
        // it blows on side 0.
        game.Step(1.8);
        ShouldBlowOn(-1);
        game.Step(0.3);
        ShouldBlowOn(0);

        // The lever is switched on only briefly, so the windmill's head stops at the next side. Until it gets there, the wind blows on no
        // side.
        turn.Pull();
        game.Step(0.3);
        ShouldBlowOn(-1);
        turn.Pull();
        ShouldBlowOn(-1);
        // The save is taken while the head is on its way to the next side. At 90 degrees per
        // second it has turned by about 27 degrees, and the remaining 63 take 0.7 s, so it must
        // arrive within the 1 s below even though a load lies in between.
        Snapshot.Take().Load();
        game.StepFrames(1);
        ShouldBlowOn(-1);
        game.Step(1.0);
        ShouldBlowOn(1);

        // Once the windmill's head has rotated by more than a quarter turn, it may also rotate back to a side. Here it stops at 90 + 100 =
        // 190 degrees, just past the third side.
        turn.Pull();
        game.Step(100.0 / 90.0);
        turn.Pull();
        game.Step(0.5);
        ShouldBlowOn(2);
        Assert.Equal(180f, mill.Transform.Find("Model")!.EulerAngles.y, 0.01f);
        wind.Pull();
        ShouldBlowOn(-1);

        // Exactly the lamp with the given index must be enabled. No index equals -1, so that value
        // demands that all four are off.
        void ShouldBlowOn(int side) =>
            Assert.Equal(Enumerable.Range(0, 4).Select(index => index == side), fields.Select(static field => field.Enabled));
    }

    [Fact]
    public void Shaken_object_returns_to_its_original_position()
    {
        using var game = new SteppedGame();
        var shake = game.Build(static () =>
        {
            var thing = new Level().Place<ControlledTransform>(position: new Vector3(3f, 1f, 2f));
            var shake = thing.Object.Add<ObjectShakePingable>();
            (shake.target, shake.power) = (thing, 0.5f);
            return shake;
        });
        game.StepFrames(1);
        shake.Loop = true;
        Ping(0.1f);
        var farthest = 0f;
        for (var frame = 0; frame < 2000; frame++)
        {
            game.StepFrames(1);
            farthest = MathF.Max(farthest, Vector3.Distance(shake.Transform.Position, new Vector3(3f, 1f, 2f)));
            // Further pings arrive while the object is still shaking and away from its place. If
            // one of them took the current position as the original one, the object would drift
            // off over the 2000 frames.
            if (frame % 500 == 0) Ping(0.1f);
        }

        // The power of 0.5 limits the shift along x and z, which together give at most 0.5 * √2 =
        // 0.707. The lower bound makes sure that the object shakes at all, and its height must not
        // change.
        Assert.InRange(farthest, 0.3f, 0.71f);
        Assert.Equal(1f, shake.Transform.Position.y);
        shake.Loop = false;
        game.Step(0.2);
        Assert.Equal(new Vector3(3f, 1f, 2f), shake.Transform.Position);

        void Ping(float seconds) => shake.Ping(null, new PingParameter
        {
            parameterType = PingParameterType.Float, floatParameter = seconds
        }, 0f, 0);
    }

    [Fact]
    public void Knockback_does_not_push_an_object_off_the_walkable_ground()
    {
        using var game = new SteppedGame();
        var knock = game.Build(static () =>
        {
            Level.Hero(new Vector3(-1f, 0f, 0f));
            var floor = new NavigationMeshBuilder { Clearance = 0f };
            // The hero stands at x = -1 and the block at 0, so the block is pushed towards
            // positive x, where the floor ends at 3. It must come to rest near that edge.
            floor.Walk("Floor", 0, new(-5f, 0f, -5f), new(-5f, 0f, 5f), new(3f, 0f, 5f), new(3f, 0f, -5f));
            new SceneObject("Walkable").Add<NavigationMesh>().Triangles = floor.Build();
            var block = new Level().Place<ControlledTransform>();
            var knock = block.Object.Add<TargetKnockbackPingable>();
            knock.target = block;
            return knock;
        });
        game.StepFrames(2);
        knock.Ping(null, new PingParameter(), 0f, 0);
        game.Step(0.25);
        Assert.InRange(knock.Transform.Position.x, 1f, 2f);
        game.Step(0.5);
        Assert.Equal(3f, knock.Transform.Position.x, 0.21f);

        // When a save is loaded, the object must stay at its saved position.
        knock.target.WarpPosition(default);
        knock.Ping(null, new PingParameter(), 0f, 0);
        game.Step(0.1);
        // Invokes the event that precedes a load while the push is still under way. The push must
        // end with it, or it would carry the block away from the position set in the next line.
        SaveManager.Instance.GetValue<GuardedAction>("onPreLoad")!.Invoke();
        knock.target.WarpPosition(default);
        game.Step(0.5);
        Assert.Equal(default, knock.Transform.Position);
    }

    /// <summary>
    /// The ring turns by 10 degrees in total. The expected angles fit teeth in the ratio 7 : 3 : 2
    /// for ring, sun and planet. With the sun locked, the carrier turns by 10 * 7 / (7 + 3) = 7
    /// degrees, and the planet by (10 - 7) * 7 / 2 = 10.5 relative to it. With the carrier locked,
    /// the planet turns by 10 * 7 / 2 = 35 and the sun by -10 * 7 / 3 = -23.333.
    /// </summary>
    [Theory]
    [InlineData(PlanetaryGears.LockedGear.SunGear, 7f, 10.5f, 0f)]
    [InlineData(PlanetaryGears.LockedGear.PlanetCarrier, 0f, 35f, -23.333f)]
    public void Planetary_gears_turn_according_to_their_teeth(PlanetaryGears.LockedGear locked, float carrier, float planet, float sun)
    {
        using var game = new SteppedGame();
        var gears = game.Build(() =>
        {
            var level = new Level();
            var gears = level.Place<PlanetaryGears>();
            (gears.lockedGear, gears.localRotationAxis) = (locked, Vector3.Up);
            (gears.ringGear, gears.planetCarrier, gears.sunGear) =
                (level.Place<ControlledTransform>(), level.Place<ControlledTransform>(), level.Place<ControlledTransform>());
            gears.planetGears = [level.Place<ControlledTransform>()];
            return gears;
        });
        game.StepFrames(1);
        for (var i = 0; i < 10; i++)
        {
            gears.ringGear.Transform.Rotation = Quaternion.AngleAxis(i + 1f, Vector3.Up);
            game.StepFrames(1);
        }

        Assert.Equal(carrier, Turn(gears.planetCarrier), 0.01f);
        Assert.Equal(planet, Turn(gears.planetGears[0]), 0.01f);
        Assert.Equal(sun, Turn(gears.sunGear), 0.01f);
        // Euler angles may come back as 336.667 instead of -23.333, so they are brought into the
        // signed range before the comparison.
        static float Turn(ControlledTransform gear) => MathUtility.NormalizeSignedAngle(gear.Transform.EulerAngles.y);
    }

    [Fact]
    public void Broken_handle_is_repaired_when_its_missing_part_is_nearby()
    {
        using var game = new SteppedGame();
        var (handle, top, hand) = game.Build(static () =>
        {
            var handle = new SceneObject("Crank").Add<BrokenHandle>();
            foreach (var name in (string[])["Base", "Handle"]) new SceneObject(name).Transform.SetParent(handle.Transform);
            var top = new Level().Place<ControlledTransform>("Top", new Vector3(8f, 0f, 0f));
            handle.brokenHandleTop = top.Transform;
            return (handle, top, new SceneObject("Hand").Transform);
        });
        game.StepFrames(1);
        // Only the state of the top is saved here and below. The handle has no saved state of its
        // own in this test and must follow the top in both directions when that is loaded.
        var before = SavedState.Of(top);

        // The broken-off top repairs the handle only after it has been put down, not while the hero still carries it.
        top.Transform.SetParent(hand);
        top.Transform.Position = new Vector3(0.5f, 0f, 0f);
        ShouldBe(whole: false);
        top.Transform.SetParent(null);
        ShouldBe(whole: true);
        var after = SavedState.Of(top);

        // First loads the state that was saved before the object was repaired, then the state that was saved afterwards.
        before.LoadInto(top);
        ShouldBe(whole: false);
        after.LoadInto(top);
        ShouldBe(whole: true);

        // Runs a frame first, so that the handle can react to the change. Whole means that Handle
        // is visible while Base and the loose top are hidden; broken means the opposite for all
        // three.
        void ShouldBe(bool whole)
        {
            game.StepFrames(1);
            Assert.Equal((whole, !whole, !whole),
                (handle.Transform.Find("Handle")!.Object.ActiveSelf, handle.Transform.Find("Base")!.Object.ActiveSelf,
                    top.Object.ActiveSelf));
        }
    }

    [Fact]
    public void Animation_curve_can_stop_or_reverse_at_its_end()
    {
        var once = new WrappedCurve { duration = 2f };
        once.Start();
        // Steps of 0.5 s in a duration of 2 s advance T by 0.25. The fourth update reaches the end
        // and still returns true; the fifth returns false and leaves T at 1.
        var steps = Enumerable.Range(0, 5).Select(_ => (once.Update(0.5f), once.T)).ToArray();
        Assert.Equal([(true, 0.25f), (true, 0.5f), (true, 0.75f), (true, 1f), (false, 1f)], steps);

        var swing = new WrappedCurve { wrapMode = WrapMode.PingPong };
        swing.Start();
        swing.Update(0.5f);
        var out_ = swing.T;
        // The time is now 1.5 with a duration of 1, so the curve is on its way back and T is 2 -
        // 1.5 = 0.5.
        swing.Update(1f);
        Assert.Equal((0.5f, 0.5f), (out_, swing.T));
    }
}
