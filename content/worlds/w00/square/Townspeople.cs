using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W00;

/// <summary>Adds the characters who come to the square after each act.</summary>
internal static class Townspeople
{
    private static readonly Color Ink = new(0.16f, 0.12f, 0.26f), Wool = new(0.86f, 0.20f, 0.18f), Cream = new(1f, 0.95f, 0.82f);

    /// <summary>Adds the characters from the first act: two swans, a spider with its washing, and the worm's new home.</summary>
    public static (Order Come, Order Leave) FromTheMeadow(this Scenery town, float river)
    {
        var swans = new[] { town.SwimmingSwan("Swan", new Vector3(5.6f, river, 0.55f), -70f, 0.42f),
            town.SwimmingSwan("Young swan", new Vector3(6.7f, river, 0.2f), -84f, 0.28f) };
        return town.Later("From the meadow", [.. swans, Washing(town, new Vector3(-9.2f, river, 0.2f), 4f),
            Home(town, new(9.3f, 0f, -3.4f))]);
    }

    /// <summary>
    /// Adds the characters from the second act: five kettle people at a tea stall, and the wind-up man, who sleeps behind the houses.
    /// </summary>
    public static (Order Come, Order Leave) FromTheTown(this Scenery town, Vector3 stall, SceneObject giant)
    {
        var counter = TeaStall(town, stall);
        var guests = new SceneObject[7];
        (float X, float Z, float Degrees, float Size)[] seats = [(-1.35f, -0.1f, 20f, 0.5f), (-0.55f, 0.3f, 4f, 0.42f),
            (0.5f, 0.32f, -6f, 0.46f),
            (1.4f, 0f, -24f, 0.54f), (2.1f, -0.35f, -40f, 0.44f)];
        Color[] coats = [new(0.44f, 0.66f, 0.72f), new(0.92f, 0.78f, 0.52f), new(0.60f, 0.72f, 0.52f), new(0.84f, 0.56f, 0.46f),
            new(0.66f, 0.60f, 0.78f)];
        for (var i = 0; i < seats.Length; i++)
        {
            var (x, z, degrees, size) = seats[i];
            guests[i] = town.Place($"Kettle {i + 1}", KettleBody.Look(town.Palette, coats[i], steams: i == 2),
                stall + new Vector3(x, 0f, z), degrees);
            guests[i].Transform.LocalScale = Vector3.One * size;
            var nods = guests[i].Add<Swaying>();
            nods.degrees = new Vector3(0f, 5f, 4f);
            nods.seconds = 3f;
            nods.phase = i * 0.19f;
        }

        guests[5] = counter;
        guests[6] = giant;
        return town.Later("From the clockwork town", guests);
    }

    /// <summary>Adds two people who walk along the upper street at night.</summary>
    public static (Order[] Goes, (Order Come, Order Leave)[] People) EveningWalk(this Scenery town, float street)
    {
        var people = new (Order Come, Order Leave)[2];
        var orders = new Order[4];
        for (var i = 0; i < 2; i++)
        {
            var clothes = new Clothes(i == 0 ? "Stroller" : "Her company", town.Palette.Roofs[1 + i * 2], town.Palette.Cloth,
                town.Palette.Gold)
            {
                Hem = 0.26f, Gait = HeroGait.Walk with { Speed = 0.9f },
            };
            float from = i == 0 ? -6.8f : -7.6f, to = from + 13f, z = 3.35f + i * 0.3f;
            var person = new Person(clothes, clothes.Name, new Vector3(from, street, z), 90f);
            var way = Ways.Line($"{clothes.Name}'s way", (new(from, street, z), new(-3f, 0f, 0f)),
                (new(to, street, z), new(-3f, 0f, -0.4f)));
            people[i] = town.Later($"{clothes.Name} is out", person.Object);
            orders[i * 2] = people[i].Come;
            orders[i * 2 + 1] = person.Strolls(way, 6f + i).After(1.5f);
        }

        return (orders, people);
    }

    /// <summary>Adds the sleeping wind-up man, and the order that makes him stand up, lift his hat and sit down again.</summary>
    public static (SceneObject Man, Order Greets) SleepingGiant(this Scenery town, Vector3 bed)
    {
        var man = Friends.TrainMan();
        man.Object.Transform.SetPlacement(bed, Quaternion.Euler(0f, 180f, 0f));
        man.Object.Transform.LocalScale = Vector3.One * 1.5f;
        var moves = man.Object.Add<ControlledAnimator>();
        moves.animator = man.Animator;
        var greets = man.Object.Add<AnimatorStatePingable>();
        (greets.controlledAnimator, greets.state) = (moves, "StandUp");
        return (man.Object, Order.To(greets));
    }

    /// <summary>Returns the order that starts the clock of the town hall, which has always shown six minutes to six.</summary>
    public static Order ClockGoes(this Scenery town, SceneObject hall)
    {
        const float radius = 0.42f;
        var at = new Vector3(0f, 2.9f, -1.16f);
        var stood = new Card { Fineness = 0.4f }.Clock(default, radius, 5.9f, town.Palette.Gold)
            .At(Views.Rotation * Vector3.Back * 0.12f, Views.Rotation * Quaternion.AngleAxis(324f, Vector3.Back)).Paint(Wool)
            .Cutout(0f, new(-0.03f, -0.05f), new(-0.015f, radius * 0.74f), new(0.015f, radius * 0.74f), new(0.03f, -0.05f))
            .At(0f, 0f, 0f);
        town.Place("Town clock", stood, at, 0f, hall.Transform);
        var face = new Card { Fineness = 0.4f }.At(default, Views.Rotation).Paint(Cream).Cutout(0.02f, RoundCards.Disc(24, radius * 0.84f));
        var goes = town.Place("Clock that goes", face.At(0f, 0f, 0f), at + new Vector3(0f, 0.08f, -0.2f), 0f, hall.Transform);
        foreach (var (name, length, speed) in ((string, float, float)[])[("Hour hand", 0.5f, -4f), ("Minute hand", 0.76f, -48f)])
        {
            var hand = new Card { Fineness = 0.4f }.Paint(Ink).Cutout(0f, new(-0.03f, -0.05f), new(-0.02f, radius * length),
                new(0.02f, radius * length), new(0.03f, -0.05f));
            var turns = town.Place(name, hand, Views.Rotation * Vector3.Back * 0.03f, 0f, goes.Transform);
            turns.Transform.LocalRotation = Views.Rotation;
            turns.Add<Turning>().degreesPerSecond = speed;
        }

        return town.Later("The clock goes", goes).Come;
    }

    /// <summary>Adds mist on the river: long sheets of tissue paper that drift past each other.</summary>
    public static SceneObject RiverMist(this Scenery town, float height)
    {
        var mist = new SceneObject("Mist on the river");
        var thin = new Material("Level/SeeThrough") { Name = "Mist", Color = Color.White.WithAlpha(0.5f) };
        for (var i = 0; i < 9; i++)
        {
            float wide = 2.4f + 0.7f * (i % 3), deep = 0.16f + 0.05f * (i % 2);
            var sheet = new Card { Fineness = 1f }.Paint(new Color(0.86f, 0.92f, 1f)).Side(new(-wide, 0f, 0f), new(-wide * 0.6f, 0f, deep),
                new(wide * 0.5f, 0f, deep), new(wide, 0f, 0f), new(wide * 0.6f, 0f, -deep), new(-wide * 0.4f, 0f, -deep));
            var at = new Vector3(-12f + i * 3f, height + 0.16f + 0.08f * (i % 3), -0.6f + 0.5f * (i % 4));
            var drifts = town.Place($"Sheet {i + 1}", sheet, at, 0f, mist.Transform);
            town.Keep(drifts, thin);
            var sway = drifts.Add<Swaying>();
            sway.way = new Vector3(1.1f, 0.03f, 0.08f);
            sway.seconds = 13f + i;
            sway.phase = i * 0.17f;
        }

        return mist;
    }

    /// <summary>Adds a washing line with eight socks, and the spider to whom they belong.</summary>
    private static SceneObject Washing(Scenery town, Vector3 foot, float length)
    {
        const float high = 1.9f;
        var card = new Card { Fineness = 0.5f }.Paint(town.Palette.Wood);
        foreach (var x in (float[])[0f, length]) card.Cone(6, 0.07f, 0.05f, -0.3f, high + 0.1f).At(length, 0f, 0f);
        card.At(0f, 0f, 0f).Paint(town.Palette.Path).Beam(new Vector3(0f, high, 0f), new Vector3(length, high, 0f), 0.025f);
        var line = town.Place("Washing line", card, foot);
        Color[] colors = [Wool, town.Palette.Gold, town.Palette.Foam, town.Palette.Blossom];
        for (var i = 0; i < 8; i++)
        {
            var sock = new Card { Fineness = 0.4f }.Paint(colors[i / 2]);
            sock.Cutout(0.03f, new(-0.08f, -0.34f), new(-0.08f, 0f), new(0.08f, 0f), new(0.08f, -0.34f))
                .Cutout(0.03f, new(-0.08f, -0.46f), new(-0.08f, -0.3f), new(0.2f, -0.34f), new(0.2f, -0.46f))
                .Paint(Cream).At(0f, 0f, -0.005f).Cutout(0.04f, new(-0.085f, -0.07f), new(-0.085f, 0f), new(0.085f, 0f),
                    new(0.085f, -0.07f));
            var hangs = town.Place($"Sock {i + 1}", sock, new Vector3(0.4f + i * 0.36f, high, 0f), 0f, line.Transform).Add<Swaying>();
            hangs.degrees = new Vector3(7f, 0f, 4f);
            hangs.seconds = 2.6f;
            hangs.phase = i * 0.11f;
        }

        // The spider hangs upside down from the washing line.
        var spider = town.Extra("Washing spider", Foes.Spider(), default, 150f, "Dance", holds: "DanceMove", size: 0.62f);
        spider.Transform.SetParent(line.Transform, keepWorldPlacement: false);
        spider.Transform.LocalPosition = new Vector3(length - 0.5f, high + 0.02f, -0.05f);
        return line;
    }

    /// <summary>Adds the worm's home: a ball of wool with a small door, and a suitcase in front of it.</summary>
    private static SceneObject Home(Scenery town, Vector3 at)
    {
        const float size = 0.62f;
        var card = new Card { Fineness = 0.4f }.Ball(new Vector3(0f, size * 0.92f, 0f), size, Wool, Color.Lerp(Wool, Ink, 0.3f), 0.92f);
        for (var turn = 0; turn < 5; turn++)
        {
            var tilt = Quaternion.Euler(20f + turn * 34f, turn * 50f, 0f);
            for (var i = 0; i < 16; i++)
            {
                Vector3 On(int k)
                {
                    var (sin, cos) = MathF.SinCos(k * MathF.Tau / 16f);
                    return tilt * new Vector3(sin, 0f, cos) * (size * 1.0f) + Vector3.Up * (size * 0.92f);
                }

                card.Paint(Color.Lerp(Wool, Cream, 0.22f)).Beam(On(i), On(i + 1), 0.04f);
            }
        }

        card.Paint(town.Palette.Gold).At(0f, 0f, -size - 0.02f)
            .Cutout(0.1f, new(-0.2f, 0f), new(-0.2f, 0.42f), new(0f, 0.56f), new(0.2f, 0.42f), new(0.2f, 0f));
        card.Shine(town.Palette.Window).At(0f, 0f, -size - 0.05f)
            .Cutout(0.02f, new(-0.15f, 0.02f), new(-0.15f, 0.38f), new(0f, 0.49f), new(0.15f, 0.38f), new(0.15f, 0.02f));
        card.Paint(town.Palette.Wood).At(0.56f, 0f, -size).Block(0f, 0f, 0f, 0.34f, 0.22f, 0.12f).Paint(town.Palette.Gold)
            .Block(0f, 0.22f, 0f, 0.12f, 0.04f, 0.04f);
        var home = town.Place("Home of wool", card.At(0f, 0f, 0f), at, 16f);
        // Not baked into the ground, where it would already be visible before the home is there.
        Cast.Shade(home, 1f);
        var used = home.Add<UseableRelay>();
        used.useType = UseType.Knock;
        Starters.Reach(home, new Vector3(-0.5f, 0f, -size - 0.5f), "EMPTY", "ACTION_KNOCK");
        new Signal(used.activations).Then(home.Says("SPEAK_WORM_06").After(0.8f));
        return home;
    }

    private static SceneObject TeaStall(Scenery town, Vector3 at)
    {
        var palette = town.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Wood);
        foreach (var x in (float[])[-1.1f, 1.1f]) card.Block(x, 0f, 0.1f, 0.09f, 1.75f, 0.09f);
        for (var i = 0; i < 8; i++)
        {
            float left = -1.24f + i * 0.31f, right = left + 0.31f;
            card.Paint(i % 2 == 0 ? palette.Roofs[3] : Cream)
                .Side(new(left, 1.5f, -0.42f), new(left, 1.92f, 0.32f), new(right, 1.92f, 0.32f), new(right, 1.5f, -0.42f))
                .Side(new(left, 1.36f, -0.44f), new(left, 1.5f, -0.42f), new(right, 1.5f, -0.42f), new(right, 1.36f, -0.44f));
        }

        card.Paint(palette.Path).Box(new Vector3(-1.1f, 0.52f, -0.3f), new Vector3(1.1f, 0.6f, 0.12f)).Paint(palette.Cloth)
            .Box(new Vector3(-1.05f, 0f, -0.24f), new Vector3(1.05f, 0.52f, 0.08f));
        for (var i = 0; i < 5; i++)
            card.At(-0.8f + i * 0.4f, 0.6f, -0.12f).Paint(i % 2 == 0 ? Cream : palette.Foam).Cone(8, 0.07f, 0.1f, 0f, 0.13f)
                .Paint(palette.Wood)
                .Cone(8, 0.08f, 0.08f, 0.12f, 0.125f);
        var stall = town.Place("Tea stall", card.At(0f, 0f, 0f), at);
        Barriers.Shut(stall, new Vector3(0.4f, 0.7f, 0f), new Vector3(4f, 1.4f, 0.9f));
        return stall;
    }
}
