using System;

namespace Engine;

/// <summary>Smooth random values over a plane, which are the same in every run.</summary>
public static class PerlinNoise
{
    private static readonly byte[] Shuffled = Shuffle();

    /// <summary>Returns the noise value at a point, about 0 to 1; always 0.5 at whole-number coordinates.</summary>
    public static float At(float x, float y)
    {
        float left = MathF.Floor(x), bottom = MathF.Floor(y);
        int column = (int)left & 255, row = (int)bottom & 255;
        x -= left;
        y -= bottom;
        var low = Between(Slope(column, row, x, y), Slope(column + 1, row, x - 1f, y), x);
        var high = Between(Slope(column, row + 1, x, y - 1f), Slope(column + 1, row + 1, x - 1f, y - 1f), x);
        return 0.5f + 0.5f * Between(low, high, y);
    }

    private static float Between(float a, float b, float t) => a + (b - a) * (t * t * t * (t * (t * 6f - 15f) + 10f));

    // Each corner of the grid has a gradient in one of eight directions.
    private static float Slope(int column, int row, float x, float y) => (Shuffled[(Shuffled[column & 255] + row) & 255] & 7) switch
    {
        0 => x + y,
        1 => x - y,
        2 => -x + y,
        3 => -x - y,
        4 => x * 1.414214f,
        5 => x * -1.414214f,
        6 => y * 1.414214f,
        _ => y * -1.414214f,
    };

    private static byte[] Shuffle()
    {
        var numbers = new byte[256];
        for (var i = 0; i < numbers.Length; i++) numbers[i] = (byte)i;
        var random = new RandomSource(1);
        for (var i = numbers.Length - 1; i > 0; i--)
        {
            var other = random.Range(0, i + 1);
            (numbers[i], numbers[other]) = (numbers[other], numbers[i]);
        }

        return numbers;
    }
}
