using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>A swan the size of a boat, which carries the hero across the water and back. It sleeps until an order wakes it.</summary>
public sealed class Swan : Machine
{
    /// <summary>Height of the hero above the water in metres, and duration of the ride in seconds.</summary>
    private const float Seat = 0.8f, Ride = 6f;

    private readonly BezierTravelPingable travel;
    private readonly BezierLine line;
    private readonly Order raisesHead, glides, dreamsNoMore;
    private readonly Starter near;

    internal Swan(Scenery scenery, string name, BezierLine line, Vector3 near, Vector3 far)
        : base(scenery.Place(name, Body(), line.GetPosition(0f)))
    {
        this.line = line;
        Transform.Rotation = Quaternion.LookRotation(line.GetPosition(0.05f) - line.GetPosition(0f));
        var neck = scenery.Place($"{name} neck", Neck(), new Vector3(0f, 0.55f, 0.75f), 0f, Transform);
        neck.Transform.LocalRotation = Quaternion.Euler(115f, 40f, 0f);
        raisesHead = new Moving(neck, default, new Vector3(-115f, 0f, 40f), 1.2f).Open;

        dreamsNoMore = Order.Switch(scenery.Dreams(name, line.GetPosition(0f) + Vector3.Up * 1.5f, fromTheBeginning: true), false);

        travel = Part<BezierTravelPingable>(null, $"{name} travels");
        travel.transformToMove = Object.Add<ControlledTransform>();
        travel.bezierLine = line;
        travel.duration = Ride;
        travel.facePath = true;
        var (there, back) = (new BezierLineActivationPoint { targetT = 1f, activationMode = BezierLineActivationMode.Forward },
            new BezierLineActivationPoint { targetT = 0f, activationMode = BezierLineActivationMode.Back });
        travel.activationPoints = [there, back];

        (glides, var rests) = Object.Voice("SwanGlide");
        (this.near, var ridesThere, var ontoFar) = Mount($"{name}, near side", near, line.GetPosition(0f), far, isWayThere: true);
        var (farSide, ridesBack, ontoNear) = Mount($"{name}, far side", far, line.GetPosition(1f), near, isWayThere: false);
        // If the swan can't carry the hero, he jumps back to the jetty from which he came, and the swan returns there, too.
        ridesThere.LeapsBack(ontoNear).Then(Travels(isWayThere: false));
        ridesBack.LeapsBack(ontoFar).Then(Travels(isWayThere: true));
        new Signal(there.triggers).Then(farSide.Wake, this.near.Rest, rests);
        new Signal(back.triggers).Then(this.near.Wake, farSide.Rest, rests);
        Fetches(scenery, $"{name} sees him, near side", near, isWayThere: false);
        Fetches(scenery, $"{name} sees him, far side", far, isWayThere: true);
    }

    public Order[] Wake => [raisesHead, dreamsNoMore, near.Wake.After(1f)];

    /// <summary>
    /// Calls the swan when the hero steps onto a jetty and the swan is at the opposite one, for example because the hero has come back
    /// through another door.
    /// </summary>
    private void Fetches(Scenery scenery, string name, Vector3 jetty, bool isWayThere)
    {
        var reach = new Vector3(1.3f, 0f, 1.3f);
        scenery.Area(name, jetty - reach, jetty + reach + Vector3.Up * 2f).Begins.Then(Travels(isWayThere));
    }

    private Order[] Travels(bool isWayThere) =>
        [Order.Switch(travel, !isWayThere), Order.Play(travel, isWayThere ? PlayDirection.Forward : PlayDirection.Reverse)];

    /// <summary>
    /// Wires one direction of the ride: the hero grabs the swan at one jetty, jumps onto its back, rides, and jumps off at the other.
    /// </summary>
    private (Starter Seat, PlayerSplinePingable Ride, PlayerJumpPingable Down) Mount(string name, Vector3 jetty, Vector3 water,
        Vector3 other, bool isWayThere)
    {
        var way = (water - jetty) with { y = 0f };
        var holder = new SceneObject(name) { Transform =
        {
            Position = jetty + way.Normalized * 0.6f, Rotation = Quaternion.LookRotation(way)
        } };
        var used = holder.Add<UseableRelay>();
        (used.useType, used.CanBeUsed) = (UseType.Interact, false);
        Starters.Reach(holder, new Vector3(0f, 0f, -0.6f), "OBJECT_SWAN", "ACTION_RIDE");
        var seat = Starters.Use(holder, used, used.deactivations);

        var up = Jump($"{name}: up", (water with { y = 0f }) + Vector3.Up * (line.GetPosition(0f).y + Seat));
        var down = Jump($"{name}: down", other);
        var ride = Part<PlayerSplinePingable>(holder.Transform, $"{name}: ride");
        ride.bezierLine = line;
        ride.duration = Ride;
        ride.yOffsetCurve = Curve.Constant(Seat);
        (ride.entryPoint, ride.exitPoint) = isWayThere ? (0f, 1f) : (1f, 0f);
        seat.Begins.Then(seat.Rest, Order.To(Part<PlayerCancelInteractPingable>(holder.Transform, $"{name}: let go")).After(0.15f),
            Order.To(up).After(0.3f));
        new Signal(up.onRefused).Then(seat.Wake);
        new Signal(up.onJumpCompleted).Then(Order.To(ride), glides).Then(Travels(isWayThere));
        new Signal(ride.onCompleted).Then(Order.To(down));
        return (seat, ride, down);
    }

    private static PlayerJumpPingable Jump(string name, Vector3 to)
    {
        var jump = Part<PlayerJumpPingable>(null, name, to);
        (jump.height, jump.speed) = (1f, 4f);
        return jump;
    }

    /// <summary>Builds the swan's body: a folded hull, and two wings that lean away from the rider.</summary>
    internal static Card Body()
    {
        Color white = new(0.99f, 0.98f, 0.94f), shade = new(0.76f, 0.82f, 0.90f);
        var card = new Card { Fineness = 0.5f };
        Vector3 bow = new(0f, 0.72f, 1.3f), stern = new(0f, 1.05f, -1.6f);
        foreach (var side in (float[])[-1f, 1f])
        {
            Vector3 front = new(side * 0.62f, 0.62f, 0.5f), back = new(side * 0.62f, 0.62f, -0.8f), low = new(side * 0.34f, -0.1f, 0.7f),
                end = new(side * 0.34f, -0.1f, -0.9f);
            Both(shade, bow, front, low);
            Both(shade, front, back, end);
            Both(shade, front, end, low);
            Both(shade, back, stern, end);
            Both(white, bow, front, new Vector3(0f, 0.66f, 0f));
            Both(white, front, back, new Vector3(0f, 0.66f, 0f));
            Both(white, back, stern, new Vector3(0f, 0.66f, 0f));
            for (var feather = 0; feather < 3; feather++)
                Both(Color.Lerp(white, shade, feather * 0.35f), new Vector3(side * 0.6f, 0.6f, 0.45f - feather * 0.3f),
                    new Vector3(side * (1f + feather * 0.06f), 1.25f - feather * 0.2f, -0.75f - feather * 0.2f),
                    new Vector3(side * 0.62f, 0.6f, -0.35f - feather * 0.25f));
        }

        return card;

        void Both(Color color, Vector3 a, Vector3 b, Vector3 c) => card.Paint(color).Side(a, b, c).Side(a, c, b);
    }

    internal static Card Neck()
    {
        Color white = new(0.98f, 0.97f, 0.93f);
        var card = new Card { Fineness = 0.5f }.Paint(white).Beam(default, new Vector3(0f, 0.7f, 0.3f), 0.24f)
            .Beam(new Vector3(0f, 0.7f, 0.3f), new Vector3(0f, 1.35f, 0.12f), 0.2f);
        card.Ball(new Vector3(0f, 1.45f, 0.24f), 0.22f, white, white).Paint(new Color(0.96f, 0.55f, 0.2f))
            .Beam(new Vector3(0f, 1.43f, 0.4f), new Vector3(0f, 1.34f, 0.72f), 0.12f);
        return card.Paint(new Color(0.15f, 0.15f, 0.2f)).Block(-0.17f, 1.48f, 0.34f, 0.06f, 0.06f, 0.06f)
            .Block(0.17f, 1.48f, 0.34f, 0.06f, 0.06f, 0.06f);
    }
}
