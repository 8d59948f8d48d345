using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>What only gear street has.</summary>
public static class StreetParts
{
    /// <summary>The tower without a front, and in it the whole street once more, small.</summary>
    public static void StreetTower(this Scenery street, Vector3 at)
    {
        var p = street.Palette;
        var tower = new Card { Fineness = 0.6f }.Paint(p.Walls[0]).Block(-1.7f, -1f, 0f, 0.5f, 4.6f, 0.8f)
            .Block(1.7f, -1f, 0f, 0.5f, 4.6f, 0.8f).Paint(TownParts.Soot).Block(0f, -1f, 0.4f, 3.2f, 4.4f, 0.1f)
            .Paint(p.Roofs[1]).Side(new(-2.3f, 3.4f, -0.6f), new(0f, 4.5f, 0f), new(2.3f, 3.4f, -0.6f));
        // Wheels lean back towards the eye, like everything round.
        var face = Views.Rotation * Quaternion.Euler(-90f, 0f, 0f);
        Card Wheel(float x, float y, float near) =>
            tower.At(new Vector3(0f, 1.75f, -0.75f) + Views.Rotation * new Vector3(x, y, -near), face);
        Wheel(0f, 0f, 0f).Gear(p.Gold, p.Wood, 30, 1.32f, 0.15f, 0.1f);
        Wheel(0f, 0f, 0.02f).Paint(TownParts.Soot).Ring(0f, 1.08f, 30);
        foreach (var a in (float[])[0f, 120f, 240f])
            Wheel(MathF.Sin(Angles.ToRadians(a)) * 0.70f, MathF.Cos(Angles.ToRadians(a)) * 0.70f, 0.06f)
                .Gear(p.Blossom, p.Wood, 10, 0.33f, 0.09f, 0.04f);
        Wheel(0f, 0f, 0.06f).Gear(TownParts.Cream, p.Wood, 10, 0.33f, 0.09f, 0.04f);
        tower.At(new Vector3(0f, 1.75f, -0.75f) + Views.Rotation * Vector3.Back * 0.12f,
            Views.Rotation * Quaternion.AngleAxis(45f, Vector3.Back)).Paint(TownParts.Signal)
                .Cutout(0.02f, new(-0.1f, -0.2f), new(-0.05f, 1.0f), new(0f, 1.25f), new(0.05f, 1.0f), new(0.1f, -0.2f));
        tower.At(0f, 0f, 0f);
        street.Place("Tower", tower, at);
    }

    /// <summary>A signal on its mast: down, it lets somebody come.</summary>
    public static Moving Signal(this Scenery street, string name, Vector3 at)
    {
        var mast = street.Place(name + " mast", new Card { Fineness = 0.5f }.Paint(street.Palette.Wood).Block(0f, 0f, 0f, 0.12f, 2f, 0.12f),
            at);
        var arm = new Card { Fineness = 0.5f }.Paint(TownParts.Signal).Box(new Vector3(0f, -0.08f, -0.05f), new Vector3(0.9f, 0.08f, 0.05f))
            .Paint(TownParts.Cream).Box(new Vector3(0.62f, -0.09f, -0.06f), new Vector3(0.72f, 0.09f, 0.06f));
        return new Moving(street.Place(name, arm, new Vector3(0f, 1.85f, -0.08f), 0f, mast.Transform), default, new Vector3(0f, 0f, -42f),
            0.4f);
    }
}
