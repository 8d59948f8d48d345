using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W00;

/// <summary>
/// Builds the star in the middle of the square, the platform of a lift. When the hero knocks on it, an answer comes from below.
/// </summary>
internal static class StageLift
{
    private const float Deep = 2.7f, Ride = 1.9f;

    /// <summary>Adds the lift, which takes the hero down to the third act when the second one is over, and back up.</summary>
    /// <returns>The switch that determines whether the hero can knock on the star.</returns>
    public static UsePingable AddStageLift(this Scenery town, SceneObject star)
    {
        var middle = star.Transform.Position;
        var plate = new Card { Fineness = 0.4f }.Paint(town.Palette.PathAccent).Cone(24, 0.79f, 0.79f, -0.16f, 0.012f)
            .Paint(town.Palette.Gold)
            .Cone(24, 0.8f, 0.8f, -0.1f, -0.04f);
        town.Place("Plate", plate, default, 0f, star.Transform);
        Barriers.Shut(star.MadeOf(SubstanceType.Wood), Vector3.Down * 0.1f, new Vector3(1.6f, 0.2f, 1.6f));
        Shaft(town, middle);
        var lift = new Moving(star, Vector3.Down * Deep, there: Ride).Ease(Interpolation.QuadraticEaseInOut);
        var (runs, stops) = star.Voice("LiftRun");

        // Keeps the hero on the platform while the lift moves.
        var waits = Machine.Part<PlayerStatePingable>(null, "On the star");
        var rides = star.Add<TransformCopyPingable>();
        rides.autofillTarget = Tag.Player;
        rides.copyValues = TransformCopyPingable.TransformValues.Position;
        rides.usePhysicsStep = true;
        // While the inventory is open, everything except the hero turns grey. This component lets the star keep its colours, too.
        var colour = star.Add<StencilModifierPingable>();
        colour.stencil = 2;
        colour.stencilMask = 2;
        colour.targets = [star.Transform];
        Order[] holds = [Order.Switch(waits, true), Order.Switch(rides, true), Order.Switch(colour, true)],
            frees = [Order.Switch(rides, false), Order.Switch(waits, false), Order.Switch(colour, false)];

        var knocked = Knock(town, middle, out var use);
        var bars = Machine.Part<BlackBarsPingable>(null, "Star bars");
        var onto = Machine.Part<PlayerBezierRoutePingable>(null, "Onto the star");
        onto.bezierLine = Ways.Line("Way onto the star", (middle + Vector3.Back * 0.95f, Vector3.Back * 0.3f),
            (middle, Vector3.Back * 0.3f));
        var leads = Machine.Part<ChangeLevelPingable>(use.Transform, "Star leads down");
        leads.entryPoint = SceneEntryPoint.W03_L01_E01;
        var opens = Machine.Part<VariablePingableRelay>(null, "Star opens");
        opens.conditions.conditions = [Variable.PlagueDefeated.IsNot(0)];
        knocked.Then(Order.Switch(opens, true), Order.To(opens).After(1.8f));
        new Signal(opens.onPingSatisfied).Then(Order.Switch(use, false), Order.Switch(bars, true), Order.Play(onto, PlayDirection.Forward));
        new Signal(onto.onRefused).Then(Order.Switch(bars, false), Order.Switch(use, true));
        new Signal(onto.onTargetReached).Then(holds).Then(lift.Open.After(0.2f), runs.After(0.2f), Order.To(leads).After(Ride - 0.2f));

        // Enables the lift, except during the curtain call.
        var wakes = town.If("Somebody is below the star", [Variable.PhoneDefeatState.IsNot(1), Variable.PhoneDefeatState.IsNot(2)],
            Order.Switch(use, true));
        var up = Machine.Part<PingableRelay>(null, "He is up");
        up.transmit = false;
        var off = Ways.Route(null, "Off the star", middle + Vector3.Back * 1.15f);
        town.Entrance(SceneEntryPoint.W00_L00_E04, middle, middle).Then(lift.Jump(1f), Order.Switch(up, true)).Then(holds)
            .Then(lift.Close.After(1f), runs.After(1f));
        lift.Closed.Then(stops, Order.To(up));
        new Signal(up.targets).Then(frees).Then(Order.To(off), Order.Switch(up, false).After(0.1f), wakes.After(1f));

        // If the hero enters the square through another entrance, the lift is moved to the top immediately.
        var others = Machine.Part<LevelStartRelay>(null, "Star lies still");
        others.entryPoints = [SceneEntryPoint.W00_L00_E01, SceneEntryPoint.W00_L00_E02, SceneEntryPoint.W00_L00_E03];
        // If the hero knocked at the star and then went down into the attic, the star's answer must not take him away when he comes back.
        new Signal(others.onStart).Then(frees).Then(lift.Jump(0f), Order.Switch(opens, false), wakes);
        return use;
    }

    /// <summary>Adds the inner wall of the shaft, and warm light from below.</summary>
    private static void Shaft(Scenery town, Vector3 middle)
    {
        const int planks = 24;
        var card = new Card { Fineness = 0.4f };
        Vector3 On(int i, float height)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / planks);
            return new Vector3(sin * 0.8f, height, cos * 0.8f);
        }

        for (var i = 0; i < planks; i++)
            card.Paint(Color.Lerp(town.Palette.Wood, Color.Black, 0.25f + 0.2f * (i % 2)))
                .Side(On(i, -0.01f), On(i, -Deep - 0.2f), On(i + 1, -Deep - 0.2f), On(i + 1, -0.01f));
        // Hides everything below the bottom of the shaft.
        var shaft = town.Place("Shaft", card, middle).Add<ElevatorDiscardSetter>();
        shaft.discardHeight = Machine.Part<Bottom>(shaft.Transform, "Bottom", Vector3.Down * (Deep + 0.1f)).Transform;
        town.Light.Lamp(middle + Vector3.Down * 2f, 2.2f, town.Palette.Lamp, 1.4f);
    }

    private static Signal Knock(Scenery town, Vector3 middle, out UsePingable use)
    {
        var thing = new SceneObject("Star") { Transform = { Position = middle } };
        var used = thing.Add<UseableRelay>();
        used.useType = UseType.Interact;
        Starters.Reach(thing, new Vector3(0f, 0f, -0.9f), "OBJECT_STAR", "ACTION_KNOCK");
        use = thing.Add<UsePingable>();
        use.useable = used;
        // The answer from below comes one beat after the hero's knock.
        return new Signal(used.activations).Then(thing.Voice("DoorKnock").Play, thing.Voice("Knock").Play.After(0.9f));
    }

    /// <summary>Marks the bottom of the shaft.</summary>
    private sealed class Bottom : Component;
}
