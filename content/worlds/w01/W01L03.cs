using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>Mill hill. Pinwheels blow gas away from the path or onto it, and the wind of one wheel can stop the wind of the mill.</summary>
public sealed class W01L03() : Level(Afternoon)
{
    private const float Middle = 1.6f, Top = 3.2f;

    private static readonly Color Lilac = new(0.78f, 0.58f, 0.90f), Orange = new(0.98f, 0.58f, 0.16f), Red = new(0.88f, 0.24f, 0.22f);

    /// <summary>Colours of an afternoon in summer. The cloth, of which the mill's sails are made, is blue here instead of red.</summary>
    private static readonly Palette Afternoon = Palette.Meadow with
    {
        Cloth = new Color(0.24f, 0.50f, 0.86f), Gold = new Color(0.99f, 0.80f, 0.30f),
        Sky = [new(0.99f, 0.96f, 0.84f), new(0.74f, 0.88f, 0.92f), new(0.44f, 0.74f, 0.90f), new(0.28f, 0.58f, 0.84f)],
    };

    private Scenery hill = null!;
    private Starter[] cranks = [];

    public override string Name => "W01_L03";

    protected override void Build(Scenery scenery)
    {
        hill = scenery;
        hill.Light.Shadows = new Vector3(0.9f, 0f, -0.5f);
        Steps();
        Growth();
        Winds();
        Slide();
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(4f, 0f, 2.8f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(3f, 0f, 3.6f);
        hill.Eye(hero, 9.2f, new Vector3(12.5f, 0f, 13.6f), margin: 0.74f);
        hill.CornerClouds();
        // Each crank that is turned adds an instrument to the music.
        var band = Sounds.Meadow.MakeMood("MillHill", Stem.Melody, Stem.Colour);
        cranks[0].Begins.Then(band.Joins(Stem.Drums));
        cranks[1].Begins.Then(band.Joins(Stem.Strings));
    }

    /// <summary>Adds the three steps of the hill, which look like a sliced cake.</summary>
    private void Steps()
    {
        var palette = hill.Palette;
        Color green = palette.Ground, yellow = Color.Lerp(palette.Ground, palette.Gold, 0.5f),
            gold = Color.Lerp(palette.Ground, palette.Gold, 0.85f);
        Step("Foot", green, 0f, -2.6f, 0f, 20f, 1f, 5f, 7f);
        Step("Middle", yellow, Middle, 7f, 3f, 24f, 7f, 10f, 12f);
        Step("Top", gold, Top, 12f, 0.6f, 14f, 12f, 15f, 19f);
        hill.Steps("Lower stairs", new Vector3(18f, 0f, 5f), new Vector3(18f, Middle, 7f), 2f, 8);
        hill.Steps("Upper stairs", new Vector3(6f, Middle, 10f), new Vector3(6f, Top, 12f), 2f, 8);

        // Only the middle part of each step is walkable; the rest is decoration.
        void Step(string name, Color color, float height, float front, float left, float right, float near, float far, float back)
        {
            const float foot = -2.4f, west = -14f, east = 40f;
            hill.Floor(name, new Vector3(left, foot, near), new Vector3(right, height, far), color);
            hill.Floor($"{name}, left", new Vector3(west, foot, near), new Vector3(left, height, far), color, walk: false);
            hill.Floor($"{name}, right", new Vector3(right, foot, near), new Vector3(east, height, far), color, walk: false);
            hill.Floor($"{name}, behind", new Vector3(west, foot, far), new Vector3(east, height, back), color, walk: false);
            if (front < near)
                hill.Floor($"{name}, in front", new Vector3(west, foot, front), new Vector3(east, height, near), color, walk: false);
        }
    }

    private void Growth()
    {
        var sky = hill.Palette.Sky;
        hill.Backdrop(new Vector3(12f, 0f, 40f));
        hill.Hills(new Vector3(12f, -4.6f, 27f), 80f, 5f, Color.Lerp(hill.Palette.Ground, sky[2], 0.55f), 51);
        hill.Hills(new Vector3(15f, -5f, 25f), 80f, 4.4f, Color.Lerp(hill.Palette.Ground, hill.Palette.Leaves, 0.35f), 52, firs: true);
        hill.RunningClouds(new Vector3(34f, -0.6f, 28f), new Vector3(34f, 0.5f, 28f));
        hill.Cake(-14f, 40f, 7f, 0f, Middle);
        hill.Cake(-14f, 40f, 12f, Middle, Top);
        foreach (var (x, y, z, size) in ((float, float, float, float)[])[(22f, 0f, 4f, 1f),
            (24.2f, 0f, 5.4f, 1.2f), (26.6f, 0f, 3.6f, 1.05f), (25f, Middle, 10.4f, 0.9f), (27f, Middle, 9f, 1.1f),
            (-1.6f, Middle, 10.2f, 1.1f), (-0.6f, 0f, 5.6f, 0.8f)])
            hill.WindsweptTree(new Vector3(x, y, z), size);
        // Corn grows where the hero can't walk.
        hill.Corn(new Vector3(-4f, Top, 16.6f), new Vector3(30f, Top, 18.8f), 620);
        hill.Corn(new Vector3(14.6f, Top, 12.5f), new Vector3(30f, Top, 16.6f), 620);
        hill.Corn(new Vector3(-4f, Top, 12.4f), new Vector3(0.2f, Top, 16.6f), 170);
        hill.Corn(new Vector3(8f, Middle, 10.5f), new Vector3(24f, Middle, 11.6f), 190);
        hill.Footpath(1.5f, petersOut: true, new Vector3(6f, Top, 12.1f), new Vector3(7.4f, Top, 13.5f), new Vector3(9.6f, Top, 13.8f),
            new Vector3(12.4f, Top, 13.5f));
        hill.Footpath(1.3f, petersOut: true, new Vector3(6f, Top, 12.2f), new Vector3(4.4f, Top, 13f), new Vector3(1.5f, Top, 12.9f));
        hill.Fork(new Vector3(23.6f, Top, 12.6f));
        hill.WheelSign(new Vector3(4.2f, Middle, 9.7f), Orange);
        hill.GasSign(new Vector3(9.1f, 0f, 5.5f), Orange, Red, Lilac);
        foreach (var x in (float[])[11f, 14.4f]) hill.Streamer(new Vector3(x, 0f, 5.5f), Red);
        hill.StageFront(-12f, 38f, -2.6f);
        hill.Verge(-8f, 33f, -0.5f);
        hill.Verge(-8f, 33f, -1.9f);
        hill.Grass(new Vector3(-6f, 0f, 1f), new Vector3(30f, 0f, 5.6f), 90);
        hill.Grass(new Vector3(-6f, Middle, 7.2f), new Vector3(30f, Middle, 10.8f), 80);
        hill.Grass(new Vector3(0f, Top, 12.2f), new Vector3(14f, Top, 16f), 50);
        hill.Trail(new Vector3(-14f, 0f, 2f), new Vector3(19.6f, 0f, 4.2f), petersOut: true);
        hill.Trail(new Vector3(4.4f, Middle, 7.4f), new Vector3(19f, Middle, 9.4f), petersOut: true);
        foreach (var at in (Vector3[])[new(7.5f, 0f, 1.6f), new(16.6f, 0f, 1.8f), new(19.6f, Middle, 9.3f), new(12.6f, Top, 12.8f),
            new(9f, Top, 14.2f)])
            hill.Flowers(at, 0.7f, 12);
        // The worm stands beside the stairs down which the mill blows, near the sign that shows how to stop its wind.
        hill.Worm(new Vector3(3.9f, Middle, 8.1f), "SPEAK_WORM_04");
        hill.Mill("Great mill", new Vector3(6f, Top, 15.9f), 0f, 1.5f, 0);
    }

    private void Winds()
    {
        cranks = [hill.Crank("Orange crank", new Vector3(4.5f, 0f, 3.9f)), hill.Crank("Red crank", new Vector3(15.6f, Middle, 9f))];
        var orange = new Pinwheel(hill, "Orange wheel", new Vector3(6.2f, 0f, 3.3f), Orange, 0, 7f, cranks[0]);
        var red = new Pinwheel(hill, "Red wheel", new Vector3(13.4f, Middle, 8.4f), Red, 3, 7f, cranks[1]);

        var (lowerClear, lowerBack) = hill.AnyOf("Wind on the lower path", orange.BlowsRight, red.BlowsNear);
        Gas("Lower gas", new Vector3(10f, 0f, 1f), new Vector3(14f, 0f, 5f), lowerClear, lowerBack);
        var (steam, noSteam) = hill.AnyOf("Steam on the upper path", red.BlowsLeft);
        var thistles = Gas("Steam", new Vector3(7.6f, Middle, 7f), new Vector3(11f, Middle, 10f), noSteam, steam);
        // The path closes as soon as the wheel starts to turn towards it. The steam itself only comes when the wheel has arrived, and the
        // hero could pass before that and be shut in behind it.
        var (_, turnsLeft) = hill.AnyOf("Wheel turns towards the upper path", red.BlowsNear);
        turnsLeft.Closes(thistles);
        // If the hero turns the wheel past the upper path without a stop, no steam comes, so the path must open again.
        foreach (var side in (Signal[])[red.BlowsAway, red.BlowsRight, red.BlowsNear]) side.Opens(thistles);
        thistles.Frees(new Vector3(2f, Middle - 0.5f, 6.5f), new Vector3(11f, Middle + 0.5f, 10f), new Vector3(12.4f, Middle, 8f));
        var (nookClear, nookBack) = hill.AnyOf("Wind on the nook", red.BlowsRight);
        Gas("Thistles", new Vector3(20.6f, Middle, 7f), new Vector3(22f, Middle, 10f), nookClear, nookBack, density: 0f);
        hill.Place("Kettle", new Card { Fineness = 0.5f }.Ball(new Vector3(0f, 0.4f, 0f), 0.42f, Lilac,
            Color.Lerp(Lilac, Color.Black, 0.3f)).Paint(hill.Palette.Gold)
                .Beam(new Vector3(-0.3f, 0.45f, 0f), new Vector3(-0.75f, 0.75f, 0f), 0.14f), new Vector3(11.6f, Middle, 9.6f));

        var wind = hill.Wind("Wind of the great mill", new Vector3(6f, Top - 0.9f, 11.4f), new Vector3(2.2f, 3.4f, 3.4f), 180f, 8f);
        var (calm, stormy) = hill.AnyOf("Wind against wind", orange.BlowsAway);
        calm.Then(wind.Rest);
        stormy.Then(wind.Blow);
        // While the orange pinwheel faces left, it blows the scarecrow's hat off.
        var hat = hill.Scarecrow(new Vector3(2.2f, 0f, 4.6f));
        var (blows, still) = hill.AnyOf("Wind on the scarecrow", orange.BlowsLeft);
        blows.Opens(hat);
        still.Closes(hat);
        // Seeds whirl where the wind of the pinwheel meets the wind of the mill.
        var whirl = hill.Whirl(new Vector3(6f, Middle, 10.6f));
        calm.Then(Order.Switch(whirl, true));
        stormy.Then(Order.Switch(whirl, false));
        Grass(calm, stormy);
        hill.Photograph(CollectibleType.Teddy, new Vector3(23f, Middle, 8.6f));
    }

    /// <summary>Makes the grass move faster while the great mill blows.</summary>
    private static void Grass(Signal calm, Signal stormy)
    {
        var wind = Machine.Part<TimerGlobalShaderVariablePingable>(null, "Wind in the grass");
        wind.shaderVariable = "_WINDTIME";
        wind.minSpeed = 0.4f;
        wind.maxSpeed = 3f;
        wind.durationIn = 1f;
        wind.durationOut = 2f;
        stormy.Then(Order.Switch(wind, true));
        calm.Then(Order.Switch(wind, false));
    }

    /// <summary>
    /// Adds gas and thistles that block the path. The thistles fold away when the wind removes the gas. The gas never hurts the hero,
    /// because he can't enter it.
    /// </summary>
    /// <returns>The thistles, which are open while the path is free.</returns>
    private Moving Gas(string name, Vector3 low, Vector3 high, Signal clears, Signal comes, float density = 1f)
    {
        Vector3 middle = (low + high) / 2f, size = high - low;
        var chance = Scenery.ChanceOf("Thistles", low);
        var card = new Card { Fineness = 0.5f };
        // Without gas, the thistles are denser, so that the path is clearly blocked.
        for (var i = 0; i < size.x * size.z * (density > 0f ? 1.2f : 7f); i++)
        {
            float x = chance.Range(-0.45f, 0.45f) * size.x, z = chance.Range(-0.45f, 0.45f) * size.z, height = chance.Range(0.5f, 0.95f);
            card.At(x, 0f, z, chance.Range(0f, 90f)).Paint(hill.Palette.Leaves).Cone(5, 0.09f, 0.03f, 0f, height).Paint(Lilac)
                .Cone(6, 0.06f, 0.2f, height, height + 0.2f);
        }

        var thistles = hill.Place(name, card.At(0f, 0f, 0f), middle);
        var rail = new SceneObject($"{name} rail") { Transform = { Position = middle } };
        Barriers.Shut(rail, new Vector3(0f, 1f, 0f), new Vector3(size.x, 2f, size.z));
        var folds = new Moving(thistles, Vector3.Down * 1.3f, there: 0.5f).Unbars(rail);
        clears.Opens(folds);
        comes.Closes(folds);
        if (density <= 0f) return folds;

        var gas = new SceneObject($"{name} cloud") { Transform = { Position = middle + Vector3.Up * 0.7f } }.Add<ParticleSystem>();
        gas.Shape = ParticleShape.Box(new Vector3(size.x, 0.9f, size.z));
        gas.StartSpeed = 0.12f;
        gas.StartLifetime = 3f;
        gas.EmissionRate = size.x * size.z * density * 1.6f;
        gas.MaxParticles = 160;
        gas.StartSize = new ParticleNumber(0.55f, 1.15f);
        (gas.StartRotation, gas.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-20f, 20f));
        gas.StartColor = new ParticleColor(Lilac, Color.Lerp(Lilac, Color.White, 0.4f));
        gas.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.25f, 1f), new CurveKey(0.7f, 1f), new CurveKey(1f, 0f));
        // Particles that look like crumpled tissue paper with a frayed edge.
        gas.Renderer.SharedMaterial = CutPaper.Material("Crêpe",
            static (x, y) => 0.92f - MathF.Sqrt(x * x + y * y) - 0.2f * MathF.Abs(MathF.Sin(3.5f * MathF.Atan2(y, x)))
                - 0.05f * MathF.Abs(MathF.Sin(11f * MathF.Atan2(y, x))));
        var shown = gas.Object.Add<ParticleSystemPingable>();
        clears.Then(Order.Switch(shown, false));
        comes.Then(Order.Switch(shown, true));
        return folds;
    }

    /// <summary>Adds a slide from the top of the hill to the start.</summary>
    private void Slide()
    {
        // The second of the three points lies at the edge of the hill's middle step.
        Vector3[] places = [new(1.5f, Top, 12.4f), new(1.5f, Middle + 0.12f, 6.9f), new(1.5f, 0f, 3.9f)];
        var card = new Card { Fineness = 0.6f };
        var line = new SceneObject("Slide way").Add<BezierLine>();
        for (var i = 0; i < places.Length; i++)
        {
            var point = new SceneObject($"{i}").Add<BezierPoint>();
            point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
            (point.Transform.LocalPosition, point.LocalControlPoint1) = (places[i], (places[0] - places[^1]) / 7f);
            if (i == 0) continue;
            Vector3 high = places[i - 1], low = places[i], left = new(-0.6f, 0.05f, 0f), right = new(0.6f, 0.05f, 0f);
            card.Paint(new Color(0.98f, 0.94f, 0.84f)).Side(low + left, high + left, high + right, low + right).Paint(Red)
                .Beam(low + left, high + left, 0.16f).Beam(low + right, high + right, 0.16f);
        }

        hill.Place("Slide", card, default);
        line.Initialize();
        var slide = Machine.Part<PlayerSplinePingable>(null, "Slides");
        slide.bezierLine = line;
        slide.duration = 2.5f;
        slide.interpolation = Interpolation.QuadraticEaseIn;
        slide.yOffsetCurve = Curve.Constant(0.08f);
        hill.Area("Onto the slide", new Vector3(0.8f, Top, 12f), new Vector3(2.2f, Top + 2f, 13.2f)).Begins.Then(Order.To(slide));
        var back = Machine.Part<PlayerJumpPingable>(null, "Back off the slide", new Vector3(3.2f, Top, 12.8f));
        (back.height, back.speed) = (0.8f, 4f);
        slide.LeapsBack(back);
    }

    private void Doors()
    {
        // The objective leads the hero up each time he comes in, until he has taken the acorn.
        var calls = Machine.Part<PingableRelay>(null, "An acorn is on the top");
        new Signal(calls.targets).Then(hill.Objective("OBJECTIVE_W01_04", 12));
        hill.Item("Acorn on the top", InventoryItemType.NUT, new Vector3(11.5f, Top, 13.6f))
            .Then(Order.Switch(calls, false)).Then(hill.Objective("OBJECTIVE_W01_03", 12));
        hill.Entrance(SceneEntryPoint.W01_L03_E01, new Vector3(1.8f, 0f, 2.8f), new Vector3(3.2f, 0f, 2.8f))
            .Then(Order.To(calls));
        hill.Exit("To the pond", new Vector3(-0.6f, 0f, 1f), new Vector3(0.7f, 2f, 4f), SceneEntryPoint.W01_L05_E02);
        hill.Checkpoint("Checkpoint at the entrance", new Vector3(3f, 0f, 2.8f), new Vector3(1.6f, 1.6f, 1.6f));
        hill.Checkpoint("Checkpoint in the middle", new Vector3(18f, Middle, 8f), new Vector3(3.6f, 1.6f, 1.6f));
    }
}
