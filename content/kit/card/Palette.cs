using Engine;

namespace Vimbrel.Content;

/// <summary>The colours of one world: paint for all materials, the sky, and the three tints for baked light.</summary>
public sealed record Palette
{
    public required Color Ground { get; init; }
    public required Color Path { get; init; }
    public required Color PathAccent { get; init; }
    public required Color Stone { get; init; }
    public required Color Wood { get; init; }
    public required Color Leaves { get; init; }
    public required Color LeavesAccent { get; init; }
    public required Color Blossom { get; init; }
    public required Color Water { get; init; }
    public required Color Foam { get; init; }
    public required Color Cloth { get; init; }
    public required Color Gold { get; init; }

    /// <summary>Colours of house walls. Each house uses the next colour.</summary>
    public required Color[] Walls { get; init; }

    public required Color[] Roofs { get; init; }

    /// <summary>Colour of lamplight.</summary>
    public required Color Lamp { get; init; }

    public required Color Window { get; init; }

    /// <summary>Colours of the sky, from the lower to the upper edge.</summary>
    public required Color[] Sky { get; init; }

    /// <summary>Brightness of surfaces that no lamp lights, 0 to 1.</summary>
    public float Daylight { get; init; } = 1f;

    public Color LightWash { get; init; } = new(1.10f, 1.04f, 0.93f);
    public Color MiddleWash { get; init; } = new(0.84f, 0.81f, 0.84f);
    public Color ShadeWash { get; init; } = new(0.54f, 0.53f, 0.70f);

    /// <summary>Tint of the painted sky for the time of day.</summary>
    public Color SkyWash { get; init; } = Color.White;

    /// <summary>Colour and density of the shadows of passing clouds; transparent for dark places and indoor levels.</summary>
    public Color CloudShade { get; init; }

    /// <summary>The default material of floors, which determines the sound of footsteps.</summary>
    public SubstanceType Underfoot { get; init; } = SubstanceType.Cardboard;

    /// <summary>The particles that float in the air.</summary>
    public Air Air { get; init; }

    /// <summary>Colours of the hub, a town whose lamps have just been lit.</summary>
    public static Palette Dusk { get; } = new()
    {
        Ground = new(0.34f, 0.52f, 0.50f), Path = new(0.93f, 0.74f, 0.62f), PathAccent = new(0.78f, 0.50f, 0.50f),
        Stone = new(0.62f, 0.58f, 0.74f), Wood = new(0.66f, 0.42f, 0.32f),
        Leaves = new(0.16f, 0.46f, 0.47f), LeavesAccent = new(1f, 0.44f, 0.20f), Blossom = new(1f, 0.62f, 0.62f),
        Water = new(0.12f, 0.30f, 0.50f), Foam = new(0.42f, 0.74f, 0.78f), Cloth = new(0.80f, 0.13f, 0.16f),
        Gold = new(0.98f, 0.73f, 0.30f),
        Walls = [new(0.98f, 0.86f, 0.70f), new(0.96f, 0.68f, 0.40f), new(0.90f, 0.54f, 0.50f), new(0.55f, 0.68f, 0.80f)],
        Roofs = [new(0.80f, 0.25f, 0.25f), new(0.28f, 0.36f, 0.62f), new(0.46f, 0.28f, 0.52f), new(0.20f, 0.46f, 0.52f)],
        Lamp = new(1f, 0.66f, 0.30f), Window = new(1f, 0.80f, 0.42f),
        Sky = [new(1f, 0.72f, 0.46f), new(0.98f, 0.52f, 0.42f), new(0.68f, 0.34f, 0.52f), new(0.30f, 0.22f, 0.48f),
            new(0.16f, 0.15f, 0.38f)],
        Daylight = 0.80f, Air = Air.Sparks, Underfoot = SubstanceType.HardStone,
        LightWash = new(1.08f, 0.96f, 0.92f), MiddleWash = new(0.76f, 0.68f, 0.82f), ShadeWash = new(0.42f, 0.38f, 0.64f),
    };

    /// <summary>Colours of the first world: meadows, sand and red leaves in the morning.</summary>
    public static Palette Meadow { get; } = new()
    {
        Ground = new(0.56f, 0.68f, 0.38f), Path = new(0.95f, 0.82f, 0.58f), PathAccent = new(0.88f, 0.66f, 0.42f),
        Stone = new(0.78f, 0.74f, 0.66f), Wood = new(0.62f, 0.42f, 0.28f),
        Leaves = new(0.22f, 0.50f, 0.40f), LeavesAccent = new(0.86f, 0.36f, 0.22f), Blossom = new(0.98f, 0.80f, 0.36f),
        Water = new(0.20f, 0.52f, 0.62f), Foam = new(0.70f, 0.90f, 0.86f), Cloth = new(0.86f, 0.26f, 0.20f),
        Gold = new(0.96f, 0.76f, 0.32f),
        Walls = [new(0.97f, 0.90f, 0.74f), new(0.92f, 0.72f, 0.46f), new(0.72f, 0.78f, 0.60f)],
        Roofs = [new(0.82f, 0.34f, 0.24f), new(0.30f, 0.48f, 0.46f), new(0.72f, 0.52f, 0.28f)],
        Lamp = new(1f, 0.80f, 0.46f), Window = new(0.98f, 0.90f, 0.62f),
        Sky = [new(0.99f, 0.90f, 0.68f), new(0.94f, 0.80f, 0.62f), new(0.66f, 0.80f, 0.76f), new(0.44f, 0.68f, 0.74f)],
        CloudShade = new(0.66f, 0.74f, 0.88f, 0.6f), Air = Air.Pollen, Underfoot = SubstanceType.Grass,
    };

    /// <summary>Colours of the second world: brass, brick and steam at noon.</summary>
    public static Palette Clockwork { get; } = new()
    {
        Ground = new(0.70f, 0.60f, 0.47f), Path = new(0.90f, 0.72f, 0.54f), PathAccent = new(0.72f, 0.44f, 0.32f),
        Stone = new(0.50f, 0.56f, 0.62f), Wood = new(0.46f, 0.30f, 0.26f),
        Leaves = new(0.32f, 0.50f, 0.36f), LeavesAccent = new(0.74f, 0.62f, 0.28f), Blossom = new(0.92f, 0.52f, 0.30f),
        Water = new(0.22f, 0.36f, 0.38f), Foam = new(0.62f, 0.74f, 0.62f), Cloth = new(0.16f, 0.40f, 0.46f),
        Gold = new(0.92f, 0.66f, 0.26f),
        Walls = [new(0.80f, 0.46f, 0.34f), new(0.88f, 0.76f, 0.58f), new(0.58f, 0.60f, 0.62f)],
        Roofs = [new(0.24f, 0.36f, 0.42f), new(0.54f, 0.26f, 0.24f), new(0.40f, 0.42f, 0.36f)],
        Lamp = new(1f, 0.72f, 0.34f), Window = new(0.99f, 0.84f, 0.48f),
        Sky = [new(0.96f, 0.80f, 0.56f), new(0.84f, 0.64f, 0.48f), new(0.56f, 0.52f, 0.52f), new(0.34f, 0.38f, 0.46f)],
        Daylight = 0.9f,
        CloudShade = new(0.74f, 0.72f, 0.80f, 0.5f), Air = Air.Filings, Underfoot = SubstanceType.HardStone,
        ShadeWash = new(0.52f, 0.48f, 0.58f),
    };

    /// <summary>Colours of the third world: night blue, violet and poison green.</summary>
    public static Palette Hollow { get; } = new()
    {
        Ground = new(0.34f, 0.34f, 0.50f), Path = new(0.64f, 0.56f, 0.74f), PathAccent = new(0.50f, 0.38f, 0.62f),
        Stone = new(0.46f, 0.46f, 0.66f), Wood = new(0.44f, 0.30f, 0.40f),
        Leaves = new(0.18f, 0.42f, 0.44f), LeavesAccent = new(0.50f, 0.88f, 0.50f), Blossom = new(0.92f, 0.50f, 0.86f),
        Water = new(0.12f, 0.20f, 0.40f), Foam = new(0.36f, 0.90f, 0.68f), Cloth = new(0.62f, 0.22f, 0.52f),
        Gold = new(0.90f, 0.82f, 0.42f),
        Walls = [new(0.68f, 0.60f, 0.78f), new(0.46f, 0.56f, 0.70f), new(0.74f, 0.48f, 0.64f)],
        Roofs = [new(0.32f, 0.24f, 0.54f), new(0.18f, 0.40f, 0.48f), new(0.52f, 0.20f, 0.42f)],
        Lamp = new(0.42f, 0.98f, 0.40f), Window = new(0.42f, 0.78f, 0.26f),
        Sky = [new(0.32f, 0.62f, 0.56f), new(0.24f, 0.38f, 0.56f), new(0.20f, 0.18f, 0.42f), new(0.10f, 0.08f, 0.24f)],
        Daylight = 0.68f, Air = Air.Glimmer,
        LightWash = new(1.02f, 0.98f, 1.04f), MiddleWash = new(0.70f, 0.66f, 0.86f), ShadeWash = new(0.38f, 0.34f, 0.62f),
    };
}
