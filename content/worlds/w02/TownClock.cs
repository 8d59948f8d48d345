using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>
/// A room's clock. For years its red hand has jumped back from the next minute with every "one", until somebody gives the minute back to
/// it.
/// </summary>
internal sealed class TownClock : Machine
{
    private const float Minute = 6f;

    private readonly RotationCurvePingable passes;
    private readonly Order[] light;

    /// <param name="town">The room.</param>
    /// <param name="at">The clock's middle.</param>
    /// <param name="radius">How large it is.</param>
    /// <param name="minute">What it shows after five.</param>
    /// <param name="post">How high above the ground it stands on a post of its own; 0 if it hangs on a wall.</param>
    public TownClock(Scenery town, Vector3 at, float radius, int minute, float post = 0f)
        : base(town.Place("Clock", Look(town.Palette, radius, minute, post), at))
    {
        // All that is round leans back towards the eye, and the hand turns on it.
        var axle = Object.Below("Axle");
        axle.Transform.LocalRotation = Views.Rotation;
        var stands = axle.Below("Minute");
        stands.Transform.LocalRotation = Quaternion.AngleAxis(minute * Minute, Vector3.Back);
        var hand = town.Place("Minute hand", new Card { Fineness = 0.5f }.At(0f, 0f, -0.15f).Paint(TownPaint.Signal)
            .Cutout(0.02f, new(-0.06f * radius, -0.14f * radius), new(-0.03f * radius, 0.74f * radius), new(0.03f * radius, 0.74f * radius),
                new(0.06f * radius, -0.14f * radius)).At(0f, 0f, 0f), default, 0f, stands.Transform);

        if (post > 0f) Pendulum(town, radius);

        // It tries, and is thrown back.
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

    /// <summary>Tock: heard everywhere, and the light moves on with it.</summary>
    /// <param name="after">Seconds until then.</param>
    /// <param name="indoors">Here the day is not seen.</param>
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
        (turn.target, turn.useLocalRotation, turn.rotationAxis) = (thing.Transform, true, Axis.ZAxis);
        (turn.rotationDegrees, turn.rotationTime) = (-Minute, seconds);
        return turn;
    }
}
