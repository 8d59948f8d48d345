namespace Vimbrel.Content;

/// <summary>Synthesizes the humming of the album's pictures.</summary>
internal static class Humming
{
    private static readonly Voice Mum = new() { Pitch = 230, Smallness = 1.02, Roughness = 0.05 };
    private static readonly Voice Maker = new() { Pitch = 150, Smallness = 0.9, Roughness = 0.1 };

    /// <summary>Synthesizes a hummed note. The voice of the theatre's maker is an octave lower than Mum's.</summary>
    public static float[] Hum(string note, bool isMum, Chance chance)
    {
        var voice = isMum ? Mum : Maker;
        var height = Tune.Frequency(Tune.Key(note)) / (isMum ? 1 : 2) / voice.Pitch;
        return voice.Say(chance, 1.1, height * 0.985, height, 'u', 'u');
    }
}
