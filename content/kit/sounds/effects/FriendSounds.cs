namespace Vimbrel.Content;

/// <summary>
/// Synthesizes the voices of the companions: the lamp, whose words all end with a rising pitch, and the wind-up man, who speaks one
/// syllable per second.
/// </summary>
internal static class FriendSounds
{
    private static readonly Voice Lamp = new() { Pitch = 430, Smallness = 1.5, Roughness = 0.04 };
    private static readonly Voice Man = new() { Pitch = 62, Smallness = 0.6, Roughness = 0.45 };

    public static float[] LampTalk(Chance chance)
    {
        var words = Muttering.Babble(chance, (int)chance.Between(2f, 5.9f));
        return Lamp.Mutter(chance, words + '?');
    }

    public static float[] LampLaugh(Chance chance)
    {
        var sound = Sounding.Stretch(0.6);
        var height = chance.Between(1.25f, 1.5f);
        for (var i = 0; i < 3; i++) sound.Add(Lamp.Say(chance, 0.09, height - 0.08 * i, height - 0.35, 'a', 'e'), i * 0.13);
        return sound;
    }

    public static float[] LampFright(Chance chance) => Lamp.Say(chance, chance.Between(0.2f, 0.28f), 1.5, 1.9, 'i', 'u');

    public static float[] ManTalk(Chance chance)
    {
        var sound = Sounding.Stretch(2.4);
        for (var i = 0; i < 2; i++)
        {
            var height = chance.Between(0.95f, 1.3f) - 0.2 * i;
            sound.Add(Man.Say(chance, chance.Between(0.5f, 0.75f), height, height * 0.88, Vowel(chance), 'u'), i);
        }

        return sound;
    }

    public static float[] ManAsk(Chance chance) =>
        Man.Say(chance, 0.9, chance.Between(0.85f, 1.05f), chance.Between(1.25f, 1.45f), Vowel(chance), 'o');

    private static char Vowel(Chance chance) => "oaue"[(int)chance.Between(0f, 3.99f)];
}
