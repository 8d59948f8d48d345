namespace Vimbrel.Content;

/// <summary>The melodic instruments of the band, except for the toy piano.</summary>
internal static class Instruments
{
    /// <summary>A bass made of a broom handle, a gut string and a chest.</summary>
    public static readonly PluckedString Bass = new()
    {
        Ringing = 1.6, Dullness = 0.5, Softness = 0.0016, Place = 0.28, Body = [(98, 4), (210, 3), (2400, -8)], Wood = [53, 89],
    };

    /// <summary>A small guitar with gut strings, plucked with the thumb.</summary>
    public static readonly PluckedString Guitar = new()
    {
        Ringing = 1.9, Dullness = 0.3, Softness = 0.00038, Place = 0.22, Body = [(235, 4), (480, 3), (3200, -2)], Wood = [31, 47, 73],
    };

    /// <summary>A mandolin with pairs of steel strings, plucked with a quill.</summary>
    public static readonly PluckedString Mandolin = new()
    {
        Ringing = 1.7, Dullness = 0.2, Softness = 0.00028, Place = 0.14, Pair = 0.0022, Body = [(380, 4), (900, 3), (5200, -4)],
        Wood = [17, 29, 43],
    };

    /// <summary>A wooden pipe. Low notes consist mainly of odd partials; high notes are rounder.</summary>
    public static readonly Reed Pipe = new()
    {
        Low = [1f, 0.03f, 0.62f, 0.05f, 0.36f, 0.08f, 0.2f, 0.09f, 0.13f, 0.07f, 0.07f, 0.05f, 0.04f, 0.02f],
        High = [1f, 0.27f, 0.42f, 0.17f, 0.16f, 0.1f, 0.07f, 0.04f, 0.03f, 0.02f, 0.01f, 0f, 0f, 0f],
        Vibrato = 0.0035, Puff = 0.3f,
    };

    /// <summary>An accordion with paper bellows and two rows of tin reeds that are slightly out of tune.</summary>
    public static readonly Reed SqueezeBox = new()
    {
        Low = [0.5f, 0.42f, 0.36f, 0.3f, 0.24f, 0.2f, 0.17f, 0.14f, 0.11f, 0.09f, 0.07f, 0.05f, 0.04f, 0.03f],
        High = [0.6f, 0.4f, 0.3f, 0.2f, 0.14f, 0.1f, 0.07f, 0.05f, 0.03f, 0.02f, 0f, 0f, 0f, 0f],
        Pair = 0.0052, Air = 0.02f,
    };
}
