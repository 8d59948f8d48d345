using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Adds a washing line over two wheels, which a gear of the street moves on with each quarter turn.</summary>
internal static class Washing
{
    /// <summary>Distance between two pieces of washing, and their length, in metres.</summary>
    private const float Apart = 1.15f, Long = 1f;

    private static readonly Color[] Dyes = [new(0.96f, 0.94f, 0.90f), new(0.86f, 0.30f, 0.26f), new(0.32f, 0.50f, 0.72f),
        new(0.95f, 0.74f, 0.34f), new(0.36f, 0.58f, 0.50f)];

    /// <param name="from">Position of the left wheel.</param>
    /// <param name="length">Distance between the wheels in metres.</param>
    public static void WashingLine(this Scenery street, Vector3 from, float length, Transform gear)
    {
        var p = street.Palette;
        var frame = new Card { Fineness = 0.6f };
        foreach (var x in (float[])[0f, length])
            frame.Paint(p.Wood).Block(x, -from.y - 1f, 0.12f, 0.14f, from.y + 1.2f, 0.14f)
                .At(new Vector3(x, 0f, 0f), Views.Rotation * Quaternion.Euler(-90f, 0f, 0f))
                .Gear(p.Gold, p.Wood, 10, 0.2f, 0.05f, 0.08f).At(0f, 0f, 0f);
        frame.Paint(TownPaint.Cream).Beam(new Vector3(0f, 0.18f, 0f), new Vector3(length, 0.18f, 0f), 0.03f);
        street.Place("Washing frame", frame, from);

        var pieces = (int)(length / Apart);
        var line = new SceneObject("Washing") { Transform = { Position = from + new Vector3(0f, 0.18f, -0.06f) } };
        line.Add<MeshFilter>().SharedMesh = new Mesh("Washing")
        {
            Vertices = [new(0f, -Long), new(0f, 0f), new(length, 0f), new(length, -Long)],
            Uvs = [new(0f, 0.01f), new(0f, 0.99f), new(1f, 0.99f), new(1f, 0.01f)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        line.Add<MeshRenderer>().SharedMaterial = new Material("Level/SeeThrough") { Name = "Washing", MainTexture = Paint(pieces) };
        var blows = line.Add<Swaying>();
        (blows.degrees, blows.seconds) = (new Vector3(7f, 0f, 0f), 3.1f);

        // The washing line moves by three pieces of washing with each quarter turn of the gear.
        var drives = gear.Object.Add<RotationsToShader>();
        (drives.objectWithMat, drives.shaderSpeed) = (line.Transform, 90f * pieces / 3f);
    }

    private static Texture2D Paint(int pieces)
    {
        const int wide = 96, high = 84;
        var washing = PaintedTexture.Make("Washing", wide * pieces, high);
        washing.Wrap = TextureWrap.Repeat;
        for (var x = 0; x < wide * pieces; x++)
        {
            for (var y = 0; y < high; y++)
            {
                var piece = x / wide;
                float aside = (x % wide + 0.5f) / wide * 2f - 1f, down = 1f - (y + 0.5f) / high;
                var inside = Cut(piece % 5, MathF.Abs(aside), down);
                // Each piece of washing has a lighter edge, and folds that start at the pegs.
                var tone = inside < 0.05f ? 1.1f : 0.92f + 0.08f * MathF.Sin(aside * 11f + piece);
                washing.SetPixel(x, y, (Dyes[piece * 3 % 5] * tone).WithAlpha(Math.Clamp(inside * 30f, 0f, 1f)));
            }
        }

        return washing;
    }

    /// <summary>Returns a value above 0 inside the shape of a piece of clothing: a shirt, a sheet, trousers, a dress, or socks.</summary>
    private static float Cut(int kind, float aside, float down) => kind switch
    {
        0 => MathF.Max(MathF.Min(0.44f - aside, 0.86f - down),
            MathF.Min(0.86f - aside, 0.34f - MathF.Abs(down - 0.1f - aside * 0.3f) * 2.2f)),
        1 => MathF.Min(0.88f - aside, 0.70f - down),
        2 => MathF.Min(0.46f - aside, MathF.Min(0.95f - down, MathF.Max(0.28f - down, aside - 0.08f))),
        3 => MathF.Min(0.22f + 0.45f * down - aside, 0.90f - down),
        _ => MathF.Min(0.14f - MathF.Abs(aside - 0.34f), 0.52f - down),
    };
}
