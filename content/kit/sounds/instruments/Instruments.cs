namespace Vimbrel.Content;

/// <summary>The strings of the little band.</summary>
internal static class Instruments
{
    /// <summary>A broom handle and one gut string on a chest.</summary>
    public static readonly PluckedString Bass = new()
    {
        Ringing = 1.6, Dullness = 0.5, Softness = 0.0016, Place = 0.28, Body = [(98, 4), (210, 3), (2400, -8)], Wood = [53, 89],
    };

    /// <summary>A small guitar with gut strings, plucked with the thumb.</summary>
    public static readonly PluckedString Guitar = new()
    {
        Ringing = 1.9, Dullness = 0.42, Softness = 0.0006, Place = 0.22, Body = [(235, 4), (480, 3), (3200, -3)], Wood = [31, 47, 73],
    };

    /// <summary>Pairs of steel strings, plucked with a quill.</summary>
    public static readonly PluckedString Mandolin = new()
    {
        Ringing = 1.7, Dullness = 0.2, Softness = 0.00028, Place = 0.14, Pair = 0.0022, Body = [(380, 4), (900, 3), (5200, -4)], Wood = [17, 29, 43],
    };
}
