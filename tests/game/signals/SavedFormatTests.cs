/*
 * Guards the byte layout of saved components by a round trip. A case writes the expected bytes by
 * hand, loads them into a freshly placed component, saves that component again and requires
 * identical bytes. The generic Check builds the scene and hands over to the non-generic one, which
 * does the round trip; a case can then test the loaded state as well. Bytes alone would not show
 * that a value ended up in the right field, so most of the cases that carry numbers also look at
 * positions, angles or flags.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>
/// Checks the exact bytes that signal components and movers save. A change of these formats requires a conversion of existing saves.
/// </summary>
public sealed class SavedFormatTests
{
    /// <summary>
    /// A half turn about the y axis: it maps a forward direction of z = 1 to z = -1, which is what
    /// the copier and owl cases look for.
    /// </summary>
    private static readonly Quaternion Turned = new(0f, 1f, 0f, 0f);

    /// <summary>
    /// The cases are wrapped in lambdas so that nothing is placed or loaded until the test runs
    /// them inside its own game. The text is only the message shown when something was logged.
    /// </summary>
    public static TheoryData<string, Action> Forms => new()
    {
        { "gate", () => Check<ActivatableRelay>(null, static w => w.Write(true), static gate => gate.Enabled && gate.AppearEnabled) },
        { "relay", () => Check<PingableRelay>(null, static w => w.Write((byte)0b10), static relay => !relay.transmit) },
        {
            "cycle", () => Check<CycleRelayPingable>(
                static cycle => cycle.targets = [new(), new(), new()],
                static w =>
                {
                    // The index comes before the flag. Index 2 is the last of the three targets
                    // that the case sets up, so a list with fewer targets would not fit these
                    // bytes.
                    w.Write((byte)2);
                    w.Write(false);
                },
                static cycle => (cycle.Index, cycle.transmit) == (2, false))
        },
        { "level start", () => Check<LevelStartRelay>(null, static w => w.Write((byte)1)) },
        { "ping self", () => Check<PingSelf>(null, static w => w.Write(true)) },
        { "zone", () => Check<TargetTriggerPingable>(null, static w => w.Write((byte)0b10), static zone => !zone.transmit) },
        {
            "door", () => Check<TransformPingable>(
                static door => door.targetTransform = new SceneObject { Transform = { Position = new Vector3(4f, 0f, 0f) } }.Transform,
                static w =>
                {
                    w.Write((byte)0b001011);
                    // A quarter of the way to the target at x = 4 gives the x = 1 that the check
                    // expects, so the position itself isn't part of the saved bytes.
                    w.Write(0.25f);
                },
                static door => (door.Enabled, door.Transform.Position.x) == (true, 1f))
        },
        {
            "lift", () => Check<StepMoverPingable>(
                GiveStops,
                static w =>
                {
                    // The movement starts at height 1 and leads to stop 1, which is at height 5.
                    // With half of the way done, the lift must be at 1 + 0.5 * (5 - 1) = 3.
                    w.Write(new Vector3(0f, 1f, 0f));
                    w.Write((byte)1);
                    w.Write((byte)0b01110);
                    w.Write(0.5f);
                },
                static lift => (lift.transmit, lift.Transform.Position.y) == (true, 3f))
        },
        { "stencil", () => Check<StencilModifierPingable>(null, static w => w.Write(true)) },
        {
            "bridge", () => Check<StepRotatorPingable>(
                static bridge =>
                {
                    bridge.target = bridge.Object.Add<ControlledTransform>();
                    bridge.smoothTime = 1f;
                    bridge.steps = [new() { angle = 0f }, new() { angle = 90f }];
                },
                static w =>
                {
                    // Both step numbers are signed bytes, because the wheel below stores -1 in the
                    // same place.
                    w.Write((sbyte)0);
                    w.Write((sbyte)1);
                    w.Write(20f);
                    // The last number is the current angle. The check rounds it to two decimals,
                    // since reading it back as an Euler angle can bring small float errors.
                    w.Write(45f);
                },
                static bridge => bridge.IsRotating && MathF.Round(bridge.Transform.EulerAngles.y, 2) == 45f)
        },
        {
            "wheel", () => Check<StepRotatorActivatable>(
                null,
                static w =>
                {
                    w.Write(true);
                    w.Write((sbyte)-1);
                    w.Write((sbyte)0);
                    w.Write(20f);
                    w.Write(45f);
                },
                static wheel => wheel.AppearEnabled && MathF.Round(wheel.Transform.EulerAngles.y, 2) == 45f)
        },
        {
            "fan", () => Check<SustainedRotationAroundAxisPingable>(
                null,
                static w =>
                {
                    // Only the 30 is checked as rotationSpeed. The 20 is covered by the comparison
                    // of the bytes, which fails if it isn't saved again unchanged.
                    w.Write((byte)0);
                    w.Write(30f);
                    w.Write(20f);
                },
                static fan => fan.rotationSpeed == 30f)
        },
        {
            "windmill", () => Check<SustainedRotationPingable>(
                static mill =>
                {
                    mill.target = mill.Transform;
                    mill.rotationAxis = Axis.YAxis;
                },
                static w =>
                {
                    // After loading, this byte must give running = true and transmit = false. The
                    // angle of 45 follows before the speed of 30, the reverse of what a reader may
                    // expect from the fan.
                    w.Write((byte)0b000001);
                    w.Write(45f);
                    w.Write(30f);
                    w.Write(20f);
                },
                static mill => (mill.running, mill.transmit, mill.rotationSpeed, MathF.Round(mill.Transform.EulerAngles.y, 2)) == (true,
                    false, 30f, 45f))
        },
        {
            "dial", () => Check<RotationCurvePingable>(
                static dial =>
                {
                    dial.target = dial.Transform;
                    dial.rotationAxis = Axis.YAxis;
                },
                static w =>
                {
                    w.Write((byte)0b110);
                    w.Write(0.5f);
                    // The expected 135 degrees are not among the bytes. The component has to work
                    // them out from 0.5 and 90, so this case also fails if that calculation
                    // changes.
                    w.Write(90f);
                },
                static dial => dial.IsRotating && MathF.Round(dial.Transform.EulerAngles.y, 2) == 135f)
        },
        {
            "copier", () => Check<TransformCopyPingable>(
                static copier =>
                {
                    // The target is a separate object, and the check reads its transform instead
                    // of the copier's. Loading therefore has to apply the saved position and
                    // rotation to the target.
                    copier.target = new SceneObject().Transform;
                    copier.copyValues = TransformCopyPingable.TransformValues.Position | TransformCopyPingable.TransformValues.Rotation;
                },
                static w =>
                {
                    w.Write(false);
                    w.Write(new Vector3(1f, 2f, 3f));
                    w.Write(Turned);
                },
                static copier => (copier.target!.Position.z, copier.target.Forward.z) == (3f, -1f))
        },
        {
            "frog", () => Check<TransformJumpPingable>(
                static jump => jump.rotateToTarget = true,
                static w =>
                {
                    w.Write((byte)0b11);
                    // The saved number is negative, yet T must be 0.5 after loading. A change that
                    // copies the number straight into T would break this.
                    w.Write(-0.5f);
                    w.Write(new Vector3(1f, 2f, 3f));
                    w.Write(Turned);
                },
                static jump => jump.IsJumping && jump.T == 0.5f)
        },
        {
            "owl", () => Check<FaceTargetPingable>(
                null,
                static w =>
                {
                    w.Write(true);
                    w.Write(Turned);
                },
                static owl => owl.active && owl.Transform.Forward.z == -1f)
        },
    };

    /// <summary>
    /// A new game for each case keeps log entries and scene objects of one case away from the next.
    /// </summary>
    [Theory]
    [MemberData(nameof(Forms))]
    public void Saved_format_of_a_signal_component_has_not_changed(string name, Action check)
    {
        using var game = new SteppedGame();
        check();
        // The bytes can match even though loading has logged a complaint, so the log must be empty
        // too.
        Assert.True(game.Log.Count == 0, name);
    }

    [Fact]
    public void Saved_format_of_delayed_signals_has_not_changed()
    {
        using var game = new SteppedGame();
        game.Build(static () =>
        {
            // The order of placing matters: the lever, lamp and bell are the identifiers 1, 2 and
            // 3 in the bytes below.
            var level = new Level();
            level.Place<Lever>();
            level.Place<Lamp>();
            return level.Place<Bell>();
        });
        // Saved times are relative to the current time. After a frame of 0.25 s, the current time has no rounding errors, so the saved
        // values match exactly.
        game.StepFrames(1, 0.25);
        Check(TriggerManager.Instance, static w =>
        {
            // One delayed activation follows, from the lever (1) to the lamp (2). The count has to
            // match the number of entries, or the rest would be read at the wrong place.
            w.Write((byte)1);
            w.Write((short)1);
            w.Write((short)2);
            w.Write(true);
            w.Write(2.5f);
            w.Write(0f);
            // Two delayed pings follow, both to the bell (3). This count takes two bytes, the one
            // for activations only one.
            w.Write((ushort)2);
            w.Write((short)1);
            w.Write((short)3);
            // Entries differ in length: after a 3 comes an additional integer, here 7, and after a
            // 4 there is none. The reader needs this byte before it can find the next entry.
            w.Write((byte)3);
            w.Write(7);
            w.Write(0.5f);
            w.Write(1f);
            // None of the placed parts has the identifier -1, so a ping without one of them as its
            // sender must survive the round trip.
            w.Write((short)-1);
            w.Write((short)3);
            w.Write((byte)4);
            w.Write(0.5f);
            w.Write(2f);
        });
    }

    /// <summary>Loads a component from the expected bytes, checks it, and compares the bytes that it saves again.</summary>
    private static void Check<T>(Action<T>? equip, Action<IWriter> form, Func<T, bool>? isAsSaved = null) where T : StateBehaviour
    {
        // Assigned in the callback, which has to run before Scenes.Build returns, because the part
        // is used right after it.
        T part = null!;
        Scenes.Build("Test", () =>
        {
            part = new Level().Place<T>();
            equip?.Invoke(part);
        });
        // The round trip comes first, so isAsSaved sees a component that has been loaded and then
        // saved once. A case without such a check passes on its bytes alone.
        Check(part, form);
        Assert.True(isAsSaved?.Invoke(part) ?? true);
    }

    /// <summary>
    /// Takes an existing component, so that one which isn't placed by a case, such as the
    /// TriggerManager, can be checked the same way.
    /// </summary>
    private static void Check(StateBehaviour part, Action<IWriter> form)
    {
        var writer = new MemoryStreamStateWriter();
        form(writer);
        var saved = writer.ToArray();
        Snapshot.Read(part, saved);
        var again = Snapshot.Write(part);
        // The analysis as text is compared before the raw bytes, because its difference is easier
        // to read in a failed test. The bytes still catch what the text may not show.
        Assert.Equal(Tell(saved), Tell(again));
        Assert.Equal(saved, again);
    }

    private static string Tell(byte[] block) => new MemoryStreamStateReader(block).Analyze();

    /// <summary>
    /// The stops are children of stateParent, and their order gives their numbers: 0 is at height
    /// 0, and 1 at height 5.
    /// </summary>
    private static void GiveStops(StepMoverPingable lift)
    {
        lift.stateParent = new SceneObject("Stops").Transform;
        foreach (var height in (float[])[0f, 5f])
            new SceneObject("Stop") { Transform = { Position = new Vector3(0f, height, 0f) } }.Transform.SetParent(lift.stateParent);
    }
}
