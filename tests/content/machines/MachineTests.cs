/*
 * Checks what happens when plates, levers, cranks and signals are connected to gates, bridges,
 * sounds and lighting. Each test passes a callback to Build, which sets up a floor, lets the
 * callback add machines and hands back the parts to watch. The test then moves the hero's
 * transform or calls a relay directly, steps the game for a fixed time and compares the result.
 * The tests that take snapshots first launch the game without a level and run a few frames.
 */
using System;
using Engine;
using Vimbrel.Content.W02;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests machines that a room connects with a single line of code.</summary>
public sealed class MachineTests
{
    [Fact]
    public void Pressure_plate_can_open_a_gate_permanently_or_temporarily()
    {
        using var game = new SteppedGame();
        var (hero, opened, held) = Build(game, static room =>
        {
            var plate = room.Plate("Plate", new Vector3(0f, 0f, 0f));
            var opened = room.LiftGate("Gate", new Vector3(-4f, 0f, 3f));
            var held = room.LiftGate("Other gate", new Vector3(4f, 0f, 3f));
            // The same plate drives both gates, so the only difference between them is the kind of
            // connection: Opens is permanent, Holds lasts while the hero stands there.
            plate.Opens(opened).Holds(held);
            return (Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f)), opened.Transform, held.Transform);
        });
        game.Step(0.5);
        Assert.Equal((0f, 0f), (opened.Position.y, held.Position.y));
        hero.Position = new Vector3(0.2f, 0f, 0.2f);
        game.Step(2.0);
        Assert.True(opened.Position.y > 2f && held.Position.y > 2f);
        hero.Position = new Vector3(0f, 0f, -4f);
        game.Step(2.0);
        Assert.True(opened.Position.y > 2f && held.Position.y < 0.01f);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Gate_stays_open_if_the_hero_quickly_returns_to_the_pressure_plate()
    {
        using var game = new SteppedGame();
        var (hero, gate) = Build(game, static room =>
        {
            var gate = room.LiftGate("Gate", new Vector3(0f, 0f, 3f));
            room.Plate("Plate", default).Holds(gate, lingers: 2f);
            return (Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f)), gate.Transform);
        });
        game.Step(0.5);
        // He is away for 1.5 seconds, less than the 2 seconds that the gate lingers. If his return
        // didn't cancel the pending closing, it would fall due 0.5 seconds into the second visit,
        // and the check after 3 seconds would find the gate down.
        for (var visit = 0; visit < 2; visit++)
        {
            hero.Position = new Vector3(0.2f, 0f, 0.2f);
            game.Step(3.0);
            Assert.True(gate.Position.y > 2f);
            hero.Position = new Vector3(0f, 0f, -4f);
            game.Step(1.5);
            Assert.True(gate.Position.y > 2f);
        }

        // Together with the 1.5 seconds above, he has now been away for 4.5 seconds, which leaves
        // 2.5 for the gate to sink after lingering.
        game.Step(3.0);
        Assert.True(gate.Position.y < 0.01f);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Gamepad_vibrates_when_a_drawbridge_falls()
    {
        using var game = new SteppedGame();
        var pad = game.Host.FakeInput.Attach();
        var starts = Build(game, static room =>
        {
            Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f)).Object.Add<PlayerVibration>();
            var bridge = room.Drawbridge("Bridge", default, 0f, 2f);
            // A bare relay takes the place of a lever or plate. The signal wraps its target list,
            // so pinging the relay lowers the bridge.
            var starts = Machine.Part<PingableRelay>(null, "Starts");
            new Signal(starts.targets).Opens(bridge);
            return starts;
        });
        game.Step(0.5);
        game.Host.FakeInput.Press(pad, DeviceControl.Action3);
        game.Step(0.1);
        starts.AppearPinged(null, new PingParameter());
        // The motor is read after every frame and the peak is kept, because the vibration is over
        // by the end of the 90 frames. The last check relies on that.
        var strongest = 0f;
        for (var frame = 0; frame < 90; frame++)
        {
            game.StepFrames(1);
            strongest = MathF.Max(strongest, game.Host.FakeInput.Motors[pad].Low);
        }

        Assert.True(strongest > 0.5f);
        Assert.Equal((0f, 0f), game.Host.FakeInput.Motors[pad]);
    }

    [Fact]
    public void Lid_raised_by_a_crank_sinks_if_the_crank_is_released_too_early()
    {
        using var game = new SteppedGame();
        var (_, lid, crank) = Build(game, static room =>
        {
            var lid = room.LiftGate("Lid", new Vector3(0f, 0f, 3f));
            var crank = room.Crank("Crank", default);
            crank.Raises(lid);
            return (Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f)), lid.Transform, crank.Object.Get<UseableRelay>()!);
        });
        game.Step(0.2);
        var lettingGo = 0;
        crank.SetBeingUsed(true, () => lettingGo++);
        game.Step(0.5);
        // The lid must be caught half way, otherwise the release below wouldn't test an unfinished
        // turn.
        Assert.InRange(lid.Position.y, 0.5f, 1.9f);
        crank.SetBeingUsed(false, null);
        game.Step(1.0);
        Assert.Equal(0f, lid.Position.y, 0.01f);

        // This time the crank is held until it lets go by itself, and the callback then releases
        // it as a player would.
        crank.SetBeingUsed(true, () =>
        {
            lettingGo++;
            crank.SetBeingUsed(false, null);
        });
        game.Step(3.0);
        // The counter covers both turns. A value of 1 means that the early release didn't call its
        // callback and that the finished turn called its own exactly once. The crank can't be used
        // again after that.
        Assert.True(lid.Position.y > 2f && !crank.CanBeUsed && lettingGo == 1, $"{lid.Position.y} {crank.CanBeUsed} {lettingGo}");
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Night_lighting_of_one_room_does_not_affect_the_next_room()
    {
        using var game = new SteppedGame();
        var night = Palette.Meadow with { SkyWash = new Color(0.25f, 0.5f, 0.75f) };
        var falls = Build(game, room =>
        {
            var lever = room.Lever("Lever", default);
            lever.Begins.Then(room.Hour("Night", Palette.Meadow, night, 0.1f));
            return lever.Object.Get<UseableRelay>()!;
        });
        game.Step(0.2);
        falls.SetBeingUsed(true, null);
        game.Step(0.5);
        // Confirms that the night colour really was set. Without this, the check for white below
        // could pass even if the lever did nothing.
        Assert.Equal(night.SkyWash, ShaderGlobals.GetColor("_SKYWASH"));
        // The shader colour is global and outlives the room, so building another room has to set
        // it back.
        Build(game, static _ => 0);
        Assert.Equal(Color.White, ShaderGlobals.GetColor("_SKYWASH"));
    }

    [Fact]
    public void Only_running_machines_are_heard_after_loading()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var lever = Build(game, static room =>
        {
            var lift = new Moving(new SceneObject("Lift"), Vector3.Up * 3f, there: 6f).Heard(runs: "LiftRun");
            var lever = room.Lever("Lever", default).Opens(lift);
            lever.Begins.Then(new SceneObject("Wheels").Voice("GearTurn").Play);
            Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f));
            return lever.Object.Get<UseableRelay>()!;
        });
        game.StepFrames(5);
        // The sources are found by the names "object: sound" and kept, so the same ones are
        // checked after every load.
        var loops = Array.ConvertAll((string[])["Wheels: GearTurn", "Lift: LiftRun"],
            static name => SceneObject.Find(name)!.Get<AudioSource>()!);
        var still = Snapshot.Take();
        lever.SetBeingUsed(true, null);
        game.Step(0.5);
        var turning = Snapshot.Take();
        // The loads alternate so that each contradicts what is playing: silence over running
        // loops, then running loops over silence, then silence again.
        still.Load();
        Assert.All(loops, static loop => Assert.False(loop.IsPlaying));
        turning.Load();
        game.Step(0.1);
        Assert.All(loops, static loop => Assert.True(loop is { IsPlaying: true, Volume: > 0.9f }));
        still.Load();
        Assert.All(loops, static loop => Assert.False(loop.IsPlaying));
    }

    [Fact]
    public void Machine_sound_saved_while_fading_out_is_silent_after_loading()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var (starts, ends) = Build(game, static room =>
        {
            var (turns, rests) = new SceneObject("Wheels").Voice("GearTurn");
            Starter starts = room.Lever("Starts", default), ends = room.Lever("Ends", new Vector3(-2f, 0f, 0f));
            starts.Begins.Then(turns);
            ends.Begins.Then(rests);
            Vimbrel.Tests.Kit.Level.Hero(new Vector3(0f, 0f, -4f));
            return (starts.Object.Get<UseableRelay>()!, ends.Object.Get<UseableRelay>()!);
        });
        game.StepFrames(5);
        var loop = SceneObject.Find("Wheels: GearTurn")!.Get<AudioSource>()!;
        starts.SetBeingUsed(true, null);
        game.Step(1.0);
        // The loop below runs single frames until the volume leaves 1, so the snapshot is taken at
        // the very start of the fade.
        ends.SetBeingUsed(true, null);
        while (loop.Volume == 1f) game.StepFrames(1);
        Assert.True(loop.IsPlaying);
        var fading = Snapshot.Take();
        // Lets the first fade finish, so the load has to bring back a sound that has already
        // ended.
        game.Step(1.0);
        fading.Load();
        game.Step(1.0);
        Assert.False(loop.IsPlaying);
    }

    [Fact]
    public void Rolling_lamp_is_heard_until_it_stops()
    {
        using var game = new SteppedGame();
        var (lamp, kick) = Build(game, static room =>
        {
            room.IronFloor("Iron", new Vector3(-3f, 0f, -1f), 3, 1);
            var lamp = room.RollingLamp("Lamp", new Vector3(-2f, 0f, 0f));
            Vimbrel.Tests.Kit.Level.Hero(new Vector3(-4f, 0f, 0f));
            return (lamp.Transform, lamp.Object.Get<UseableRelay>()!);
        });
        game.Step(0.5);
        var rolls = SceneObject.Find("Lamp: SliderRun")!.Get<AudioSource>()!;
        // Both kicks must be heard briefly, even the second, which leaves the lamp where it is.
        // Releasing the relay at the end of each round makes it ready for the next kick.
        for (var time = 0; time < 2; time++)
        {
            kick.SetBeingUsed(true, null);
            game.Step(0.04);
            Assert.True(rolls.IsPlaying);
            game.Step(2.0);
            Assert.False(rolls.IsPlaying);
            kick.SetBeingUsed(false, null);

            // The first kick rolls the lamp to the edge, so the second one can't move it.
            Assert.Equal(2f, lamp.Position.x, 0.05f);
        }
    }

    /// <summary>
    /// Finishing and numbering come after the callback, so that they include the parts it has
    /// added. The result is passed through unchanged, which lets a test return a single part, a
    /// tuple or a dummy value.
    /// </summary>
    private static T Build<T>(SteppedGame game, Func<Scenery, T> build) => game.Build(() =>
    {
        var room = new Scenery(Palette.Meadow);
        room.Floor("Floor", new Vector3(-10f, -1f, -6f), new Vector3(10f, 0f, 8f), room.Palette.Ground);
        var parts = build(room);
        room.Finish();
        Numbering.Number();
        return parts;
    });
}
