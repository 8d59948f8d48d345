namespace Vimbrel.Content;

/// <summary>Chance that falls the same way in every build; also the noise that all rustling and striking is made of.</summary>
internal sealed class Chance
{
    private uint state;

    public Chance(int seed) => state = (uint)seed * 2654435761u | 1u;

    /// <summary>-1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }

    public float Between(float least, float most) => least + (Next() * 0.5f + 0.5f) * (most - least);

    /// <summary>About 1: how far a hand strays from what it means to do.</summary>
    public float About(float stray) => 1f + Next() * stray;
}
