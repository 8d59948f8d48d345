using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>Builds the props of the chimney: walls, gas and bellows, the sky, and the characters who arrive at the end.</summary>
internal static class ChimneyThings
{
    private static readonly Color Soot = new(0.17f, 0.14f, 0.20f);

    /// <summary>Adds the walls around the piston, with rivets along the edge and an opening on the left.</summary>
    public static void Shaft(this Scenery chimney)
    {
        var p = chimney.Palette;
        Color brick = Color.Lerp(p.Walls[0], Soot, 0.55f), brass = Color.Lerp(p.Gold, p.Wood, 0.2f);
        var walls = new Card { Fineness = 1f };
        foreach (var (left, right, near, far) in ((float, float, float, float)[])
            [(-12f, 0.7f, 4.5f, 11.4f), (-12f, 0.7f, -1.4f, 1.5f), (18.3f, 31f, 5.3f, 11.4f), (18.3f, 31f, -1.4f, 1.7f),
                (21.3f, 31f, 1.7f, 5.3f)])
        {
            // The walls at the front are low, so that they don't hide the exits.
            var high = near < 0f ? 0.3f : 1.5f;
            walls.Paint(Color.Lerp(brick, Soot, 0.25f)).Box(new Vector3(left, -0.4f, near), new Vector3(right, high, far));
            for (var row = 0; row * 0.5f < high - 0.4f; row++)
                for (var x = left + row % 2 * 0.5f + 0.05f; x < right - 0.5f; x += 1f)
                    walls.Paint(Color.Lerp(brick, Color.White, 0.05f * ((int)(x * 3f + row) % 3 + 1)))
                        .Box(new Vector3(x, row * 0.5f + 0.03f, near - 0.03f), new Vector3(Math.Min(x + 0.92f, right),
                            row * 0.5f + 0.45f, near));
            // The top of the wall, where it is cut, shows rows of bricks, too.
            for (var row = 0; near + 0.3f + row * 0.6f < far - 0.5f; row++)
            {
                var z = near + 0.3f + row * 0.6f;
                for (var x = left + row % 2 * 0.6f + 0.05f; x < right - 0.4f; x += 1.2f)
                    walls.Paint(Color.Lerp(brick, Soot, 0.2f + 0.08f * ((int)(x * 5f + z * 7f) & 3)))
                        .Box(new Vector3(x, high, z), new Vector3(Math.Min(x + 1.12f, right), high + 0.015f, z + 0.54f));
            }

            walls.Paint(p.Stone).Box(new Vector3(left, high, near - 0.08f), new Vector3(right + 0.08f, high + 0.1f, near + 0.3f))
                .Box(new Vector3(left, high, far - 0.3f), new Vector3(right + 0.08f, high + 0.1f, far));
            var edge = left < 0f ? right : left;
            walls.Box(new Vector3(edge - 0.12f, high, near), new Vector3(edge + 0.12f, high + 0.1f, far));
        }

        for (var x = 1.6f; x < 18f; x += 1.1f)
            foreach (var z in (float[])[1.15f, 9.75f])
                walls.Paint(brass).At(x, 0f, z).Cone(6, 0.11f, 0.07f, 0f, 0.05f).At(0f, 0f, 0f);
        walls.Paint(Color.Lerp(brass, Color.White, 0.15f)).Box(new Vector3(0.7f, -0.35f, 0.75f), new Vector3(18.3f, 0.03f, 1f));
        // The thread of a large screw, which is visible below the piston.
        for (var x = 1.4f; x < 18f; x += 0.9f)
            walls.Paint(Color.Lerp(brass, Soot, 0.45f)).Beam(new Vector3(x, -1.5f, 0.7f), new Vector3(x + 0.7f, -0.4f, 0.7f), 0.18f);
        chimney.Place("Shaft", walls, Vector3.Zero);

        var arch = new Card { Fineness = 0.5f }.Paint(p.Stone).Block(0.6f, 0f, 1.6f, 0.4f, 2.3f, 0.3f)
            .Block(0.6f, 0f, 4.4f, 0.4f, 2.3f, 0.3f)
            .Block(0.6f, 2.3f, 3f, 0.5f, 0.3f, 3.2f).Paint(Soot).Box(new Vector3(-12f, -1.2f, 1.6f), new Vector3(0.6f, -1f, 4.4f))
                .Paint(p.Gold);
        // The steps and the floor below them are solid, because the clerk comes up here.
        var stair = new SceneObject("Stair").SoundsLike(SubstanceType.HardStone);
        Barriers.Shut(stair, new Vector3(-5.7f, -1.1f, 3f), new Vector3(12.6f, 0.2f, 2.8f));
        for (var i = 0; i < 6; i++)
        {
            Vector3 low = new(-0.02f - i * 0.5f, -1f, 1.7f), high = new(0.48f - i * 0.5f, 0.01f - i * 0.17f, 4.3f);
            arch.Box(low, high - new Vector3(0.04f, 0f, 0f));
            Barriers.Shut(stair, Vector3.Lerp(low, high, 0.5f), high - low);
        }

        chimney.Place("Way down", arch, Vector3.Zero);
        chimney.Walk("Way down", -0.2f, 1.9f, 1.6f, 4.1f, 0f);
    }

    /// <summary>Adds a floor of riveted copper plates, which are worn in the middle.</summary>
    public static void PistonPlates(this Scenery chimney, Vector3 low, Vector3 high, Color brass)
    {
        const int across = 6, along = 3;
        var chance = Scenery.ChanceOf("Plates", low);
        var (wide, deep) = ((high.x - low.x) / across, (high.z - low.z) / along);
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < across * along; i++)
        {
            var corner = low + new Vector3(i % across * wide, 0f, i / across * deep);
            card.Paint(Color.Lerp(brass, new Color(0.44f, 0.34f, 0.32f), chance.Range(0.5f, 0.95f)))
                .Box(corner + new Vector3(0.03f, 0f, 0.03f), corner + new Vector3(wide - 0.03f, 0.014f, deep - 0.03f))
                .Paint(Color.Lerp(brass, Soot, 0.35f));
            foreach (var x in (float[])[0.14f, wide / 2f, wide - 0.2f])
                foreach (var z in (float[])[0.14f, deep - 0.2f])
                    card.Box(corner + new Vector3(x, 0.014f, z), corner + new Vector3(x + 0.07f, 0.022f, z + 0.07f));
        }

        chimney.Place("Piston's plates", card, Vector3.Zero);
    }

    /// <summary>Adds stars, which appear after sunset.</summary>
    public static RendererPingable Stars(this Scenery chimney)
    {
        var chance = new RandomSource(6);
        var card = new Card { Fineness = 1f };
        for (var i = 0; i < 70; i++)
        {
            var size = chance.Range(0.04f, 0.13f);
            card.At(new Vector3(chance.Range(-8f, 28f), chance.Range(3.9f, 6.3f), 13f), Quaternion.Identity)
                .Shine(Color.Lerp(TownPaint.Cream, chimney.Palette.Lamp, chance.Value * 0.6f))
                .Cutout(0f, new(-size, 0f), new(0f, size * 1.5f), new(size, 0f), new(0f, -size * 1.5f));
        }

        return chimney.Place("Stars", card.At(0f, 0f, 0f), Vector3.Zero).Add<RendererPingable>();
    }

    /// <summary>Adds an arrow on the floor that points to the wind-up man's hat.</summary>
    public static RendererPingable LightToTheHat(this Scenery chimney, int place)
    {
        var card = new Card { Fineness = 0.4f }.Shine(chimney.Palette.Window)
            .Beam(new Vector3(-0.28f, 0.04f, 0.42f), new Vector3(0f, 0.04f, 0f), 0.1f)
            .Beam(new Vector3(-0.28f, 0.04f, -0.42f), new Vector3(0f, 0.04f, 0f), 0.1f);
        return chimney.Place($"Light to the hat {place + 1}", card, new Vector3(12.6f + place * 1.15f, 0f, 3.5f)).Add<RendererPingable>();
    }

    /// <summary>Adds the evening sky, and the town far below, which are visible when the wall has sunk.</summary>
    public static void EveningSky(this Scenery chimney)
    {
        const float low = 2.6f, high = 6.4f;
        var colors = chimney.Palette.Sky;
        var sky = new Card { Fineness = 2f };
        const int bands = 12;
        for (var i = 0; i < bands; i++)
        {
            var share = i * (colors.Length - 1f) / bands;
            sky.Paint(Color.Lerp(colors[(int)share], colors[(int)share + 1], share % 1f) * 1.1f)
                .Box(new Vector3(-14f, low + i * (high - low) / bands, 13.2f), new Vector3(34f, low + (i + 1) * (high - low) / bands,
                    13.3f));
        }

        foreach (var (x, y, wide) in ((float, float, float)[])[(8f, 4.6f, 3.4f), (13.5f, 5.2f, 2.6f), (0.5f, 5.0f, 2.2f), (17f, 4.2f, 3f)])
            sky.At(0f, 0f, 13.1f).Paint(Color.Lerp(colors[0], Color.White, 0.35f)).Cutout(0.04f, new(x - wide / 2f, y),
                new(x - wide * 0.2f, y + 0.24f),
                new(x + wide * 0.15f, y + 0.14f), new(x + wide * 0.3f, y + 0.3f), new(x + wide / 2f, y));
        chimney.Place("Evening sky", sky.At(0f, 0f, 0f), Vector3.Zero);

        var town = new Card { Fineness = 0.8f };
        for (var i = 0; i < 34; i++)
            town.TinyHouse(chimney.Palette, new Vector3(-8f + i * 1.05f, 2.5f - i * 0.31f % 0.3f, 12.6f),
                new Vector3(0.8f, 0.75f + i * 0.43f % 0.4f, 0.4f), i);
        chimney.Place("Town far below", town, Vector3.Zero);
    }

    /// <summary>Adds tally marks on the wall, which count the days on which the clock has stood still.</summary>
    public static void Tallies(this Scenery chimney, Transform wall, float height)
    {
        var chalk = new Card { Fineness = 0.5f }.Paint(TownPaint.Cream);
        for (var group = 0; group < 14; group++)
        {
            float x = 5.0f + group % 7 * 0.42f + (group % 7 > 3 ? 4.2f : 0f), y = height - group / 7 * 0.6f;
            for (var i = 0; i < 4; i++) chalk.Box(new Vector3(x + i * 0.07f, y, -0.02f),
                new Vector3(x + i * 0.07f + 0.03f, y + 0.4f, -0.01f));
            chalk.Beam(new Vector3(x - 0.05f, y + 0.06f, -0.02f), new Vector3(x + 0.3f, y + 0.34f, -0.02f), 0.03f);
        }

        chimney.Place("Tallies", chalk, Vector3.Zero, 0f, wall);
    }

    /// <summary>
    /// Adds gas that rises from the floor, and a bellows on each side. Hitting a bellows blows the gas out of its half of the room for a
    /// few seconds.
    /// </summary>
    /// <param name="begins">The signal that starts the gas.</param>
    /// <param name="ends">The signal that ends the gas for good.</param>
    public static void GratesAndBellows(this Scenery chimney, Signal begins, Signal ends)
    {
        const float clear = 4f;
        foreach (var (side, x, clouds) in ((string, float, float[])[])[("Left", 1.9f, [3.4f, 6.6f]), ("Right", 17.1f, [12.4f, 15.6f])])
        {
            var at = new Vector3(x, 0f, 6f);
            var bellows = chimney.Place($"{side} bellows", new Card { Fineness = 0.4f }.Paint(chimney.Palette.Wood)
                .Cone(10, 0.62f, 0.62f, 0f, 0.1f)
                .Paint(chimney.Palette.Gold).Cone(8, 0.1f, 0.14f, 0.1f, 0.16f).Beam(new Vector3(0f, 0.1f, -0.5f),
                    new Vector3(0f, 0.16f, -1f), 0.14f), at);
            var folds = new Card { Fineness = 0.4f };
            for (var i = 0; i < 4; i++)
                folds.Paint(Color.Lerp(chimney.Palette.Cloth, Color.White, 0.12f * (i % 2)))
                    .Cone(10, i % 2 == 0 ? 0.44f : 0.56f, i % 2 == 0 ? 0.56f : 0.44f, i * 0.2f, i * 0.2f + 0.2f);
            folds.Paint(chimney.Palette.Wood).Cone(10, 0.6f, 0.6f, 0.8f, 0.9f).Paint(TownPaint.Signal).Cone(8, 0.12f, 0.1f, 0.9f, 1.1f);
            var top = chimney.Place($"{side} folds", folds, Vector3.Up * 0.1f, 0f, bellows.Transform);
            chimney.Solid(bellows, new Vector3(-0.5f, 0f, -0.5f), new Vector3(0.5f, 1f, 0.5f));
            var sighs = new Moving(top, Vector3.Down * 0.5f, there: 0.15f, back: 1.4f);
            sighs.Opened.Then(sighs.Close);

            // Creates the relay that fills one half of the room with gas or clears it. It is placed at the bellows, because the wind that
            // blows the gas away comes from there.
            var air = Machine.Part<CycleRelayPingable>(null, $"{side} air", at);
            // The relay's current output stores whether this half of the room is clear (0) or full of gas (1).
            (air.targets, air.mode) = ([new(), new()], SequenceMode.Stay);
            Order[] isFull = [Order.Number(air, 1), Order.To(air)], isClear = [Order.Number(air, 0), Order.To(air)];
            foreach (var place in clouds)
            {
                var cloud = chimney.Gas($"Gas at {place:0}", new Vector3(place, 0f, 2.4f), 1.7f);
                cloud.enabledByDefault = false;
                // When the bellows blow, the remaining gas drifts away from them.
                var rest = cloud.Transform.Find("Puffs")!.Object.Add<GasWindShadow>();
                (rest.windOrigin, rest.windSpeed) = (bellows.Transform, 2.5f);
                new Signal(air.targets[1]).Then(Order.Follow(cloud));
            }

            var blow = chimney.Strikeable(bellows.Below($"{side} bellows body"), new Vector3(0f, 0.6f, 0f), new Vector3(1.5f, 1.4f, 1.5f),
                StrikeEffect2.ParticleDust);
            PingableRelay back = Machine.Part<PingableRelay>(null, $"{side} gas comes back"),
                lasts = Machine.Part<PingableRelay>(null, $"{side} air stays clear");
            back.transmit = false;
            new Signal(back.targets).Then(isFull);
            new Signal(lasts.targets).Then(Order.To(back).After(clear));
            var steam = bellows.Voice("Steam").Play;
            // Each hit on the bellows restarts the time for which the air stays clear.
            blow.Struck.Opens(sighs).Then(isClear).Then(steam, Order.Reset(lasts), Order.To(lasts));
            if (side == "Left")
            {
                // The left bellows puffs a little when the hero comes near, to show what it does.
                var near = chimney.Area("Near the left bellows", at - new Vector3(1.6f, 0f, 1.9f), at + new Vector3(2f, 2f, 1.9f));
                var puffs = Machine.Part<PingableRelay>(null, $"{side} bellows puff");
                near.Begins.Then(Order.To(puffs));
                new Signal(puffs.targets).Opens(sighs).Then(isClear).Then(steam, Order.To(back).After(1.6f));
                // After a hit on the bellows, its small puffs are disabled for a while, because they would end the effect of the hit too
                // early.
                blow.Struck.Then(Order.Switch(puffs, false), Order.Reset(puffs));
                new Signal(back.targets).Then(Order.Switch(puffs, true));
            }

            begins.Then(Order.Switch(back, true), Order.To(back).After(0.1f));
            ends.Then(isClear).Then(Order.Switch(back, false));
        }
    }

    /// <summary>Adds sparks along the wall, which start with the signal.</summary>
    public static void Sparks(this Scenery chimney, Signal begins)
    {
        var thing = new SceneObject("Sparks along the wall") { Transform = { Position = new Vector3(9.5f, 0.1f, 10.4f) } };
        var sparks = thing.Add<ParticleSystem>();
        sparks.Shape = ParticleShape.Box(new Vector3(15f, 0.1f, 0.6f));
        sparks.Space = ParticleSpace.World;
        sparks.MaxParticles = 30;
        sparks.EmissionRate = 7f;
        sparks.Gravity = -0.06f;
        sparks.StartLifetime = new ParticleNumber(2f, 4f);
        sparks.StartSpeed = new ParticleNumber(0.1f, 0.4f);
        sparks.StartSize = new ParticleNumber(0.07f, 0.16f);
        sparks.StartColor = new ParticleColor(new Color(1f, 0.56f, 0.2f), new Color(1f, 0.86f, 0.5f));
        sparks.Renderer.SharedMaterial = CutPaper.Material("Spark", static (x, y) => 0.20f - MathF.Abs(x * y) * 3f - 0.2f * (x * x
            + y * y));
        sparks.PlayOnCreation = false;
        sparks.Crackles("Spark", 0.2f);
        thing.Add<ControlledParticleSystem>().particleSystem = sparks;
        begins.Then(Order.Follow(thing.Add<ParticleSystemActivatable>()));
        chimney.Specks("Soot", new Vector3(9.5f, 3f, 6f), new Vector3(17f, 3f, 8f), Soot)
            .Add<PlatformDependentDisabler>().disableForPlatforms = TownParts.Phones;
    }

    /// <summary>Adds five kettle people with cups on the wind-up man's hat.</summary>
    public static void KettlesOnTheHat(this Scenery chimney, SceneObject hat)
    {
        for (var i = 0; i < 5; i++)
        {
            var copper = new Color(0.72f, 0.44f, 0.30f);
            var place = Quaternion.Euler(0f, 60f + i * 52f, 0f) * Vector3.Forward * 1.1f;
            var kettle = chimney.Place($"Kettle on the hat {i + 1}", new Card { Fineness = 0.3f }.Paint(copper)
                .Cone(10, 0.16f, 0.24f, 0.04f, 0.16f)
                .Cone(10, 0.24f, 0.13f, 0.16f, 0.38f).Paint(chimney.Palette.Gold).Cone(8, 0.14f, 0.1f, 0.38f, 0.42f)
                .Beam(new Vector3(0.2f, 0.2f, 0f), new Vector3(0.34f, 0.36f, 0f), 0.07f).Paint(TownPaint.Cream)
                .Block(-0.07f, 0.24f, -0.22f, 0.05f, 0.06f, 0.02f).Block(0.07f, 0.24f, -0.22f, 0.05f, 0.06f, 0.02f)
                .At(-0.3f, 0f, -0.1f).Cone(8, 0.06f, 0.08f, 0f, 0.1f).At(0f, 0f, 0f), place + Vector3.Up * 0.12f, 0f, hat.Transform)
                    .Add<MoveSine>();
            kettle.moveAmount = Vector3.Up * 0.1f;
            kettle.speed = MathF.Tau / 0.8f;
            kettle.timeOffset = i * 0.16f;
        }

        // Lights around the brim of the wind-up man's hat.
        var lights = new Card { Fineness = 0.4f };
        for (var i = 0; i < 14; i++)
            lights.At(Quaternion.Euler(0f, i * 360f / 14f, 0f) * Vector3.Forward * 1.46f, Quaternion.Identity)
                .Shine(i % 2 == 0 ? chimney.Palette.Window : chimney.Palette.Lamp).Cone(8, 0.06f, 0.12f, 0.06f, 0.18f)
                .Cone(8, 0.12f, 0.05f, 0.18f, 0.3f);
        chimney.Place("Lights on the hat", lights, default, 0f, hat.Transform);
    }

    /// <summary>Adds the clerk, who arrives on time for once. The returned orders start his way up.</summary>
    public static Order[] ClerkOnTime(this Scenery chimney)
    {
        var clerk = chimney.Clerk(new Vector3(-5f, 0f, 3f), 90f);
        var (runs, arrives) = clerk.Way("up all the stairs", new(0.4f, 0f, 3f), new(6.4f, 0f, 3.4f));
        arrives.Then(clerk.Says("SPEAK_CLERK_06", 0.4f));
        return runs;
    }
}
