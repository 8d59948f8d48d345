namespace Vimbrel.Content;

/// <summary>Random numbers that are the same in every build. Also the source of noise for all rustling and hitting sounds.</summary>
internal sealed class Chance
{
    private uint state;

    public Chance(int seed) => state = (uint)seed * 2654435761u | 1u;

    /// <summary>Returns a random number from -1 to 1.</summary>
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }

    public float Between(float least, float most) => least + (Next() * 0.5f + 0.5f) * (most - least);

    /// <summary>Returns a random factor around 1 that deviates by at most the given amount.</summary>
    public float About(float stray) => 1f + Next() * stray;
}
