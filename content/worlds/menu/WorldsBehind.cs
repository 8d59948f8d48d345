/*
 * Paints small paper scenes, each a striped sky with or without a dark silhouette before it, and
 * hands them to the menu's background controller. Add registers the scenes with the workshop as
 * functions that build them, and keeps the references in Worlds and nobody. GiveTo then copies
 * these into the controller, so Add must have run first. Make paints the sky and calls the
 * silhouette method it was given, and both place their cards with Show.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Assets;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.Menu;

/// <summary>
/// Creates what is visible through the gap in the curtain: the sky colours of the world in which the saved game continues, and a moving
/// shadow.
/// </summary>
internal static class WorldsBehind
{
    /// <summary>
    /// Size in metres of the scene behind the curtain. It is as wide as the curtain, which opens when the player continues the game.
    /// </summary>
    private const float Width = 11f, Height = 11f;

    private static readonly List<MainMenuBackgroundController.WorldBackground> Worlds = [];
    private static BundleReference nobody = new();

    /// <summary>
    /// Add only appends to the static list. If Add ran again without this clearing, each world
    /// would be listed twice.
    /// </summary>
    static WorldsBehind() => CleanStart.Register(static () => Worlds.Clear());

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Bundle("worlds-behind");
        void World(World world, Palette colors, Action<Transform, Color> shadow) =>
            Worlds.Add(new MainMenuBackgroundController.WorldBackground
        {
            world = world,
            reference = workshop.Later(bundle, $"WorldsBehind/{world}", () => Make(colors.Sky, shadow)),
        });
        // The local function hides the type of the same name here, so the type needs the global::
        // prefix.
        World(global::World.Thehub, Palette.Dusk, Garland);
        World(global::World.ZevezozIziva, Palette.Meadow, Mill);
        World(global::World.ClockworkTown, Palette.Clockwork, Gear);
        World(global::World.TheHollow, Palette.Hollow, Sleeper);
        // The fallback has a pale sky of two colours and an empty silhouette function. It stays
        // out of Worlds because it belongs to no world.
        nobody = workshop.Later(bundle, "WorldsBehind/None", static () =>
            Make([new(0.8f, 0.82f, 0.9f), new(0.6f, 0.62f, 0.74f)], static (_, _) => { }));
    }

    /// <summary>
    /// Appends to what the controller already holds, so a second call with the same controller
    /// would duplicate the entries.
    /// </summary>
    public static void GiveTo(MainMenuBackgroundController controller)
    {
        (controller.useWorldBackgrounds, controller.fallback) = (true, nobody);
        controller.backgrounds.AddRange(Worlds);
    }

    private static SceneObject Make(Color[] sky, Action<Transform, Color> shadow)
    {
        const int bands = 48;
        var world = new SceneObject("World");
        var card = new Card { Fineness = 4f };
        for (var i = 0; i < bands; i++)
        {
            // Place of this band on the scale of sky colours, from the bottom up. With four
            // colours, band 24 gets 24 / 48 * 3 = 1.5, half way between sky[1] and sky[2]. Without
            // the cast the integer division would give 0 for each band.
            var at = i / (float)bands * (sky.Length - 1);
            // The Min matters for a sky of a single colour, where index 1 does not exist. An empty
            // sky fails here.
            var color = Color.Lerp(sky[(int)at], sky[Math.Min((int)at + 1, sky.Length - 1)], at - (int)at);
            card.Paint(Color.Lerp(color, Color.White, 0.18f))
                .Box(new Vector3(-Width / 2f, Height / bands * i, 0f), new Vector3(Width / 2f, Height / bands * (i + 1), 0.02f));
        }

        Show(world.Transform, "Light", card, new Vector3(0f, 0f, 2.7f));
        shadow(world.Transform, Color.Lerp(sky[^1], Color.Black, 0.45f));
        return world;
    }

    private static void Mill(Transform world, Color dark)
    {
        var sails = new Card().Paint(dark);
        // Each sail is the same outline turned by another 90 degrees about the origin. The hub
        // must stay at the origin, because the object turns about that point.
        for (var i = 0; i < 4; i++)
            sails.At(Vector3.Zero, Quaternion.Euler(0f, 0f, i * 90f))
                .Cutout(0.04f, new(-0.06f, 0f), new(-0.06f, 3.6f), new(0.7f, 3.6f), new(0.7f, 0.7f), new(0.06f, 0.7f), new(0.06f, 0f));
        Show(world, "Sails", sails, new Vector3(0.9f, 5.6f, 2.5f)).Add<Turning>().degreesPerSecond = 22f;
    }

    private static void Gear(Transform world, Color dark)
    {
        const int teeth = 12;
        const float rim = 2.1f;
        var gear = new Card().Paint(dark);
        Span<Vector2> disc = stackalloc Vector2[teeth * 2];
        for (var i = 0; i < disc.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / disc.Length);
            disc[i] = new Vector2(sin, cos) * rim;
        }

        gear.Cutout(0.04f, disc);
        // The teeth begin 0.2 inside the rim. The disc has only 24 corners, so its straight edges
        // lie slightly within the circle, and the overlap keeps gaps from showing.
        for (var i = 0; i < teeth; i++)
            gear.At(Vector3.Zero, Quaternion.Euler(0f, 0f, i * 360f / teeth))
                .Cutout(0.04f, new(-0.34f, rim - 0.2f), new(-0.2f, rim + 0.5f), new(0.2f, rim + 0.5f), new(0.34f, rim - 0.2f));
        // Adds lighter shapes to the gear, which look like the gaps between its spokes.
        for (var i = 0; i < 5; i++)
            gear.At(Vector3.Back * 0.01f, Quaternion.Euler(0f, 0f, i * 72f)).Paint(Color.Lerp(dark, Color.White, 0.6f))
                .Cutout(0f, new(-0.2f, 0.7f), new(-0.52f, 1.6f), new(0.52f, 1.6f), new(0.2f, 0.7f));
        Show(world, "Gear", gear, new Vector3(1.4f, 5f, 2.5f)).Add<Turning>().degreesPerSecond = 14f;
    }

    private static void Garland(Transform world, Color dark)
    {
        var lamps = new Card().Paint(dark);
        Color[] colors = [new(1f, 0.86f, 0.5f), new(0.96f, 0.4f, 0.34f), new(0.5f, 0.82f, 0.86f)];
        for (var i = 0; i < 9; i++)
        {
            // The cord hangs as a parabola with its lowest point at lamp 4: lamps 0 and 8 are at x
            // -1.44 and 1.44, both 1.12 higher.
            Vector3 At(int lamp) => new((lamp - 4) * 0.36f, (lamp - 4) * (lamp - 4) * 0.07f, 0f);
            lamps.Paint(dark).Beam(At(i), At(i + 1), 0.03f).Paint(colors[i % 3])
                .Box(At(i) + new Vector3(-0.1f, -0.3f, -0.02f), At(i) + new Vector3(0.1f, -0.04f, 0.02f));
        }

        var sway = Show(world, "Garland", lamps, new Vector3(0.1f, 6.3f, 2.5f)).Add<Swaying>();
        (sway.degrees, sway.seconds) = (new Vector3(0f, 0f, 3f), 5f);
    }

    private static void Sleeper(Transform world, Color dark)
    {
        Span<Vector2> back = stackalloc Vector2[14];
        for (var i = 0; i < back.Length; i++)
        {
            // Runs from -90 to 90 degrees, so the outline starts at (-2.4, 0), arches over the top
            // and ends at (2.4, 0). The 1f keeps the division from being done in integers.
            var angle = MathF.PI * (i / (back.Length - 1f) - 0.5f);
            back[i] = new Vector2(MathF.Sin(angle) * 2.4f, MathF.Cos(angle) * 3.4f);
        }

        var sway = Show(world, "Sleeper", new Card().Paint(dark).Cutout(0.04f, back), new Vector3(0.5f, 0f, 2.5f)).Add<Swaying>();
        (sway.way, sway.seconds) = (new Vector3(0f, 0.24f, 0f), 4.5f);
    }

    /// <summary>
    /// Returns the new object so that the silhouette methods can add their movement to it. The
    /// position is relative to the scene's root.
    /// </summary>
    private static SceneObject Show(Transform world, string name, Card card, Vector3 at)
    {
        var thing = new SceneObject(name);
        thing.Transform.SetParent(world, keepWorldPlacement: false);
        thing.Transform.LocalPosition = at;
        thing.Add<MeshFilter>().SharedMesh = card.Fold(name);
        thing.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "Paper" };
        return thing;
    }
}
