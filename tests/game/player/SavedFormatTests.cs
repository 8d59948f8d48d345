/*
 * Pins the saved bytes of several components by a round trip. Each row of Forms has a name, a
 * function that builds the component, and one that writes the expected state by hand. The test
 * loads that state into the component, saves the component again and compares both. A field that
 * is added, dropped, reordered or given another type on one side therefore shows up as a
 * difference.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

/// <summary>
/// Checks the exact bytes that the camera and moving characters save. A change of these formats requires a conversion of existing saves.
/// </summary>
public sealed class SavedFormatTests
{
    /// <summary>
    /// Three different coordinates, so that exchanged axes are noticed.
    /// </summary>
    private static readonly Vector3 Place = new(1f, 2f, 3f);
    private static readonly Quaternion Turned = new(0f, 1f, 0f, 0f);

    /// <summary>
    /// The order and the casts of the writes are the format: a short takes two bytes and an int
    /// four. The values must be ones that the component keeps after loading, because it is asked to
    /// save them again. Objects that a state refers to, such as a zone or a route, are built
    /// together with the component.
    /// </summary>
    public static TheoryData<string, Func<StateBehaviour>, Action<IWriter>> Forms => new()
    {
        {
            "camera on its way to a view", static () =>
            {
                var zone = new Level().Place<CameraBehaviourActivatable>();
                zone.cameraTarget = Filmed.View(Place);
                return new Filmed().Controller;
            },
            static w =>
            {
                w.Write((byte)1);
                w.Write((short)1);
                w.Write((byte)0b11);
                w.Write(Place);
                w.Write(-0.25f);
                w.Write(5f);
                w.Write(-0.25f);
                w.Write((byte)0);
                w.Write((byte)0);
            }
        },
        {
            "hero who is led", static () =>
            {
                new Level().Place<PlayerRoutePingable>();
                return Level.Hero().Object.Add<PlayerAutoMove>();
            },
            static w =>
            {
                w.Write((byte)0b11);
                w.Write(Place);
                w.Write(default(Vector3));
                w.Write(Place);
                w.Write((byte)1);
                w.Write((short)1);
                // Two pairs of position and rotation follow this 2, so change it together with the
                // loop's limit.
                w.Write((byte)2);
                for (var i = 0; i < 2; i++)
                {
                    w.Write(Place);
                    w.Write(Turned);
                }

                w.Write(1f);
                w.Write(0.8f);
                w.Write(200f);
                w.Write((short)1);
                w.Write((short)1);
            }
        },
        {
            "hero who has been told to leap", static () =>
            {
                new Level().Place<PlayerJumpPingable>();
                var hero = Level.Hero().Object;
                // This is the same PlayerAutoMove as in the row above, but its first byte is 0b100
                // instead of 0b11, and a different, shorter set of fields follows: eight bytes in
                // all.
                hero.Add<PlayerOrders>();
                return hero.Add<PlayerAutoMove>();
            },
            static w =>
            {
                w.Write((byte)0b100);
                w.Write((byte)1);
                w.Write((short)1);
                w.Write(0.5f);
            }
        },
        {
            "walker", static () => Stroller.Place(new Level(), default),
            static w =>
            {
                w.Write(Place);
                w.Write(Turned);
                w.Write((sbyte)0);
                // Written as an int, unlike the single byte before the led hero's list; a cast
                // here would change the format.
                w.Write(1);
                w.Write(Place);
                w.Write(1);
                w.Write(2);
                w.Write(Place);
                w.Write(Place);
                w.Write(true);
            }
        },
        {
            "smooth route", static () =>
            {
                var route = new Level().Place<NpcBezierRoutePingable>();
                (route.npcWalk, route.bezierLine) = (Stroller.Place(new Level(), default), Stroller.Line(default, Place));
                return route;
            },
            static w =>
            {
                w.Write((byte)0b01);
                w.Write(Place);
                w.Write((byte)2);
                w.Write(0.5f);
                w.Write(true);
            }
        },
        {
            "lift on a line", static () =>
            {
                var lift = new Level().Place<BezierTravelPingable>();
                lift.Object.Add<ControlledTransform>().Identifier = 9;
                lift.bezierLine = Stroller.Line(default, Place);
                return lift;
            },
            static w =>
            {
                w.Write((byte)0b1011);
                w.Write(0.5f);
                // These are arrays with one element and go through the writer's array overload,
                // unlike the plain bool after them.
                w.Write(new[] { true });
                w.Write(new[] { false });
                w.Write(true);
            }
        },
        {
            "wind-up man", static () => new Yard().Walker,
            static w =>
            {
                w.Write((byte)0b10);
                w.Write((byte)1);
                w.Write(2f);
                w.Write(0.5f);
                w.Write((short)2);
                w.Write((byte)1);
                w.Write((sbyte)1);
                w.Write(Place);
                w.Write(Turned);
            }
        },
        {
            "black bars", static () => new Level().Place<BlackBarsPingable>(),
            static w =>
            {
                w.Write((byte)0b101);
                w.Write(0.5f);
            }
        },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Saved_format_of_a_player_component_has_not_changed(string name, Func<StateBehaviour> make, Action<IWriter> form)
    {
        // The game must exist before the component is built, and the frame must run before
        // loading, because loading turns relative times into absolute ones.
        using var game = new SteppedGame();
        var part = game.Build(make);
        // Saved times are relative to the current time. After a frame of 0.25 s, the current time has no rounding errors, so the saved
        // values match exactly.
        game.StepFrames(1, 0.25);
        var saved = SavedState.Write(form);
        saved.LoadInto(part);
        // The message contains what the component really saved, so a failure shows the changed
        // format directly.
        Assert.True(saved.Tell() == SavedState.Of(part).Tell(), $"{name}: {SavedState.Of(part).Tell()}");
    }
}
