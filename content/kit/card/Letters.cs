using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>Builds letters of card from straight strokes, one unit high. Only the letters that the game's signs need are defined.</summary>
public static class Letters
{
    private const float Stroke = 0.25f;

    private static readonly Dictionary<char, (float Width, Vector2[][] Strokes)> Shapes = new()
    {
        ['V'] = (0.86f, [Slant(0f, 1f, 0.30f, 0f, 0.28f), Slant(0.58f, 1f, 0.28f, 0f, 0.28f)]),
        ['I'] = (0.27f, [Bar(0f, 0f, 0.27f, 1f)]),
        ['M'] = (0.98f, [Bar(0f, 0f, Stroke, 1f), Bar(0.73f, 0f, 0.98f, 1f), Slant(0.12f, 1f, 0.37f, 0.28f, 0.24f),
            Slant(0.62f, 1f, 0.37f, 0.28f, 0.24f)]),
        ['B'] = (0.76f, [Bar(0f, 0f, Stroke, 1f), .. Bow(0.46f, 1f, 0.68f), .. Bow(0f, 0.56f, 0.76f)]),
        ['R'] = (0.76f, [Bar(0f, 0f, Stroke, 1f), .. Bow(0.36f, 1f, 0.72f), Slant(0.24f, 0.42f, 0.48f, 0f, 0.28f)]),
        ['E'] = (0.64f, [Bar(0f, 0f, Stroke, 1f), Bar(Stroke, 0f, 0.64f, 0.22f), Bar(Stroke, 0.39f, 0.56f, 0.61f),
            Bar(Stroke, 0.78f, 0.64f, 1f)]),
        ['L'] = (0.62f, [Bar(0f, 0f, Stroke, 1f), Bar(Stroke, 0f, 0.62f, 0.23f)]),
    };

    public static float Width(char letter) => Shape(letter).Width;

    /// <summary>Adds a letter. Its lower left corner is at the card's current position.</summary>
    public static Card Letter(this Card card, char letter, float size, float thick)
    {
        foreach (var stroke in Shape(letter).Strokes) card.Cutout(thick, Array.ConvertAll(stroke, corner => corner * size));
        return card;
    }

    private static (float Width, Vector2[][] Strokes) Shape(char letter) =>
        Shapes.TryGetValue(letter, out var shape)
            ? shape : throw new ArgumentException($"Letters.cs defines no shape for the letter '{letter}'.", nameof(letter));

    private static Vector2[] Bar(float left, float low, float right, float high) =>
        [new(left, low), new(left, high), new(right, high), new(right, low)];

    private static Vector2[] Slant(float topX, float topY, float lowX, float lowY, float wide) =>
        [new(lowX, lowY), new(topX, topY), new(topX + wide, topY), new(lowX + wide, lowY)];

    /// <summary>Returns the bow of a letter such as B or R, with bevelled corners.</summary>
    private static Vector2[][] Bow(float low, float high, float right)
    {
        const float thin = 0.19f, corner = 0.14f;
        Vector2[] outside = [new(Stroke, high), new(right - corner, high), new(right, high - corner), new(right, low + corner),
            new(right - corner, low), new(Stroke, low)];
        float inner = right - Stroke, cut = corner * 0.3f;
        Vector2[] inside = [new(Stroke, high - thin), new(inner - cut, high - thin), new(inner, high - thin - cut),
            new(inner, low + thin + cut), new(inner - cut, low + thin), new(Stroke, low + thin)];
        var strokes = new Vector2[5][];
        for (var i = 0; i < 5; i++) strokes[i] = [inside[i], outside[i], outside[i + 1], inside[i + 1]];
        return strokes;
    }
}
