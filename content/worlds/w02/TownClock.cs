using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// The clock of a room in the town. In each bar of the music, its red minute hand tries to move on and falls back, until the hero has
/// completed the room.
/// </summary>
internal sealed class TownClock : Machine
{
    private const float Minute = 6f;

    private readonly RotationCurvePingable passes;
    private readonly Order[] light;

    /// <param name="radius">Radius of the clock in metres.</param>
    /// <param name="minute">The minute that the clock shows after five o'clock.</param>
    /// <param name="post">Height of the clock's post in metres; 0 if the clock hangs on a wall.</param>
    public TownClock(Scenery town, Vector3 at, float radius, int minute, float post = 0f)
        : base(town.Place("Clock", Look(town.Palette, radius, minute, post), at))
    {
        // The clock face leans back towards the camera, so the axis of the hand is tilted by the same angle.
        var axle = Object.Below("Axle");
        axle.Transform.LocalRotation = Views.Rotation;
        var stands = axle.Below("Minute");
        stands.Transform.LocalRotation = Quaternion.AngleAxis(minute * Minute, Vector3.Back);
        var hand = town.Place("Minute hand", new Card { Fineness = 0.5f }.At(0f, 0f, -0.15f).Paint(TownPaint.Signal)
            .Cutout(0.02f, new(-0.06f * radius, -0.14f * radius), new(-0.03f * radius, 0.74f * radius), new(0.03f * radius, 0.74f * radius),
                new(0.06f * radius, -0.14f * radius)).At(0f, 0f, 0f), default, 0f, stands.Transform);

        if (post > 0f) Pendulum(town, radius);

        // The clock hand moves forwards, stops for a moment and falls back.
        var tries = Turns(hand, 0.7f);
        tries.rotationCurve = new ExtendedCurve(new Curve(new CurveKey(0f, 0f), new CurveKey(0.35f, 1f), new CurveKey(0.55f, 1f),
            new CurveKey(0.75f, -0.35f), new CurveKey(1f, 0f)));
        town.OnOne("The clock tries").Then(Order.Control(tries, PlayControls.Play));
        passes = Turns(stands, 0.5f);
        passes.rotationCurve = new ExtendedCurve(Interpolation.BounceEaseOut);
        var now = town.Palette;
        light = town.Hour("A minute passes", now, now with
        {
            LightWash = Later(now.LightWash), MiddleWash = Later(now.MiddleWash), ShadeWash = Later(now.ShadeWash)
        });
    }

    /// <summary>Returns the orders that move the clock hand on by one minute, with a loud sound and a change of the light.</summary>
    /// <param name="after">Delay in seconds.</param>
    /// <param name="indoors">Whether the room has no daylight, so that the light doesn't change with the time.</param>
    public Order[] Tock(float after = 0f, bool indoors = false)
    {
        var sound = Object.Voice("TownMinute", Moment.Chime).Play;
        return [Order.Control(passes, PlayControls.Play).After(after), sound.After(after),
            .. Array.ConvertAll(indoors ? [] : light, order => order.After(after))];
    }

    private void Pendulum(Scenery town, float radius)
    {
        var pin = town.Place("Pendulum", new Card { Fineness = 0.5f }.Paint(town.Palette.Wood)
            .Block(0f, -radius * 1.5f, 0f, 0.05f, radius * 1.5f, 0.03f)
            .Paint(town.Palette.Gold).At(0f, -radius * 1.6f, 0f).Cutout(0.05f, RoundCards.Disc(14, 0.17f)).At(0f, 0f, 0f),
            new Vector3(0f, -radius * 0.9f, 0f), 0f, Transform);
        var farthest = Object.Below("Pendulum's farthest");
        farthest.Transform.LocalRotation = Quaternion.Euler(0f, 0f, 17f);
        var swings = pin.Add<RotateSine>();
        (swings.rotateTarget, swings.speed) = (farthest.Transform, MathF.PI / 0.8f);
    }

    private static Card Look(Palette palette, float radius, int minute, float post)
    {
        var card = new Card { Fineness = 0.6f };
        if (post > 0f)
            card.Paint(palette.Wood).Block(0f, -post, 0.12f, 0.16f, post, 0.16f).Paint(palette.Gold)
                .Block(0f, -post, 0.12f, 0.4f, 0.14f, 0.4f);
        return card.Clock(default, radius, 5f + minute / 60f, palette.Gold);
    }

    private static Color Later(Color wash) => Color.Lerp(wash, new Color(wash.r * 0.72f, wash.g * 0.76f, wash.b * 1.06f), 0.4f);

    private static RotationCurvePingable Turns(SceneObject thing, float seconds)
    {
        var turn = thing.Add<RotationCurvePingable>();
        turn.target = thing.Transform;
        turn.useLocalRotation = true;
        turn.rotationAxis = Axis.ZAxis;
        (turn.rotationDegrees, turn.rotationTime) = (-Minute, seconds);
        return turn;
    }
}
