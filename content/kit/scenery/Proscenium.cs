using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds the frame of a theatre stage: curtain, footlights, and names in paper letters.</summary>
public static class Proscenium
{
    /// <summary>Adds the front edge of the stage with a row of lights.</summary>
    public static Transform Footlights(this Scenery scenery, Vector3 middle, float width)
    {
        var palette = scenery.Palette;
        float half = width / 2f;
        var lip = new Card { Fineness = 0.5f }.Paint(palette.Gold).Box(new Vector3(-half, -0.14f, -0.10f), new Vector3(half, 0.05f, 0.04f));
        for (var x = -half; x < half; x++)
            lip.Paint((int)MathF.Floor(x) % 2 == 0 ? palette.Cloth : Color.Lerp(palette.Cloth, Color.Black, 0.3f))
                .Box(new Vector3(x, -3f, -0.07f), new Vector3(x + 1f, -0.14f, 0.02f));
        // There is no light in the middle, because characters take their bows there.
        var outermost = MathF.Floor((half - 1f) / 2f) * 2f + 1f;
        for (var x = -outermost; x <= outermost; x += 2f)
        {
            // Adds a shell to each light, which reflects the light onto the stage.
            lip.At(x, 0.04f, 0f).Paint(palette.Gold)
                .Cutout(0.05f, new(-0.26f, 0f), new(-0.2f, 0.2f), new(0f, 0.3f), new(0.2f, 0.2f), new(0.26f, 0f));
            lip.Shine(palette.Window).At(x, 0.05f, 0.18f).Cone(6, 0.13f, 0.16f, 0.1f, 0.34f).At(0f, 0f, 0f);
            scenery.Light.Lamp(middle + new Vector3(x, 0.5f, 0.4f), 1.8f, palette.Lamp, 0.9f);
        }

        return scenery.Place("Footlights", lip, middle).Transform;
    }

    /// <summary>Adds one half of the curtain in zigzag folds, on the left (-1) or right (1). Its origin is at the outer edge.</summary>
    public static Transform Curtain(this Scenery scenery, Vector3 outerEdge, float side, float width)
    {
        const int pleats = 15;
        const float high = 25f, deep = 0.34f;
        var wide = width / pleats;
        var palette = scenery.Palette;
        var card = new Card { Fineness = 2f };
        for (var i = 0; i < pleats * 2; i++)
        {
            float a = -side * i * wide / 2f, b = -side * (i + 1) * wide / 2f, za = i % 2 == 0 ? 0f : -deep, zb = i % 2 == 0 ? -deep : 0f;
            if (side > 0f) (a, b, za, zb) = (b, a, zb, za);
            void Band(Color color, float low, float top) =>
                card.Paint(color).Side(new(a, low, za), new(a, top, za), new(b, top, zb), new(b, low, zb));
            Band(palette.Gold, 0.05f, 0.22f);
            Band(palette.Cloth, 0.22f, 0.42f);
            Band(palette.Gold, 0.42f, 0.52f);
            Band(palette.Cloth, 0.52f, high);
        }

        return scenery.Place("Curtain", card, outerEdge).Transform;
    }

    /// <summary>Adds a name in letters that swing on strings. The letters lean back by the given angle in degrees.</summary>
    public static Transform Name(this Scenery scenery, string name, Vector3 at, float size, float lean)
    {
        var palette = scenery.Palette;
        var title = new SceneObject("Name").Transform;
        title.SetPlacement(at, Quaternion.Euler(lean, 0f, 0f));

        var gap = size * 0.156f;
        var width = -gap;
        foreach (var letter in name) width += Letters.Width(letter) * size + gap;
        var x = -width / 2f;
        for (var i = 0; i < name.Length; i++)
        {
            var wide = Letters.Width(name[i]) * size;
            var card = new Card { Fineness = 1f };
            card.Paint(new Color(1f, 0.90f, 0.66f)).At(-wide / 2f, -size, 0f).Letter(name[i], size, 0.12f);
            card.Paint(palette.Roofs[1]).At(-wide / 2f + 0.09f, -size - 0.10f, 0.2f).Letter(name[i], size, 0.1f);
            // Adds two strings to each letter. They are vertical, although the letters lean back.
            foreach (var side in name[i] == 'L' ? (float[])[-0.40f, -0.18f] : [-0.28f, 0.28f])
                card.Paint(palette.Gold).At(new Vector3(side * wide, 0f, 0.06f), Quaternion.Euler(-lean, 0f, 0f))
                    .Cutout(0f, new(-0.015f, -0.05f), new(-0.015f, 14f), new(0.015f, 14f), new(0.015f, -0.05f));
            var sway = scenery.Place($"Letter {name[i]}", card, new Vector3(x + wide / 2f, 0f, 0f), 0f, title).Add<Swaying>();
            sway.degrees = new Vector3(0f, 0f, 1.6f);
            sway.way = new Vector3(0f, 0.05f, 0f);
            sway.seconds = 3f;
            sway.phase = i * 0.14f;
            x += wide + gap;
        }

        return title;
    }
}
